/** Helpers for unit tests. They need a DOM: start the test file with `// @vitest-environment jsdom`. */
import './noNetwork';

export { fakeNavigation } from './fakeNavigation';
export * from './records';
export { render } from './render';
export { setUpApp } from './setUpApp';
