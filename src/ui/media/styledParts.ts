/** The parts of a media viewer. Each has its own class name for use in style sheets. */
import { styled } from 'styled-components';
import { commonClassPrefix } from '../theme/StyleHelpers';

const toKebabCase = (name: string) => name.replace(/\B[A-Z]/g, '-$&').toLowerCase();

/** A styled `div` for the part, with a class named after it. */
export const stylePart = (viewer: string, part: string) =>
  styled.div
    .withConfig({ displayName: `${viewer}style__${part}` })
    .attrs({ className: `${commonClassPrefix}${viewer}__${toKebabCase(part)}` });
