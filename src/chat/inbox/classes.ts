/** Inheritance for widgets that are written as constructor functions; classes use `extends`. */
import { zura } from '~/foundation/app/zura';

interface Constructor {
  prototype: object;
}

export const classes = {
  /** Keeps the derived constructor and its own members. It has to call the base constructor itself. */
  extendClass(base: Constructor, derived: Constructor) {
    Object.setPrototypeOf(derived.prototype, base.prototype);
  },
};

zura.deploy('trovane.util.classes', () => classes);
