/** The parts of a media viewer. Each carries a class name of its own, so that style sheets can address it. */
import { styled } from 'styled-components';
import { commonClassPrefix } from '../theme/StyleHelpers';

const toKebabCase = (name: string) => name.replace(/\B[A-Z]/g, '-$&').toLowerCase();

/** A styled division for the part, which is named like its component. */
export const stylePart = (viewer: string, part: string) =>
  styled.div
    .withConfig({ displayName: `${viewer}style__${part}` })
    .attrs({ className: `${commonClassPrefix}${viewer}__${toKebabCase(part)}` });
