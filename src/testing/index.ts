/** The kit for unit tests. It needs a page: begin the test file with the jsdom environment comment. */
import './noNetwork';

export { fakeNavigation } from './fakeNavigation';
export * from './records';
export { render } from './render';
export { setUpApp } from './setUpApp';
