/**
 * `we.util.ui`: the helpers that every screen calls, one module per concern. Members are also passed on as plain
 * callbacks, so none of them relies on `this`.
 */
import { zura } from '../../../foundation/app/zura';

const ui = {};

declare global {
  interface WeUtil {
    ui: typeof ui;
  }
}
export default zura.deploy('we.util.ui', () => ui);
