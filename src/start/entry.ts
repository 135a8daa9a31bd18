/**
 * The page's first script. It detects the platform, sends early requests, shows the spinner and loads the start bundle.
 */
import './buildInfo';
import '~/ui/theme/base.css';
import { detectPlatform } from './detectPlatform';
import { sendStartRequests } from './earlyRequests/sendStartRequests';
import { preloadHeader } from './preloadHeader';
import { preloadTexts } from './preloadTexts';
import { retryLostBundles } from './retryBundles';
import { showStartFailure } from './startFailure';
import { showStartSpinner } from './startSpinner';
import { takeParameters } from './takeParameters';

takeParameters();
retryLostBundles();

if (detectPlatform()) {
  sendStartRequests();
  preloadTexts();
  preloadHeader();
  const boot = import(/* webpackChunkName: 'start' */ './boot');
  const whenLoaded = () => {
    showStartSpinner();
    boot.then(({ start }) => start()).catch(showStartFailure);
  };
  if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', whenLoaded);
  else whenLoaded();
}
