/** Sends the app's timings to the performance service, for users and branches that take part. */
import { nanoid } from 'nanoid';
import { App } from '../../app/App';
import { FeatureFlag } from '../../app/FeatureFlag';
import { FlagMgr } from '../../app/FlagMgr';
import type { PerfEvent } from '../../server/records';
import { LocalStore } from '../storage/LocalStore';
import { finishMeasure, type Properties, startMeasure, watchPage } from './webMetrics';

export enum PerfMeasure {
  APP_INIT = 'app_init',
}

const clientIdKey = 'merla_ID';
const pageMetrics = ['fp', 'fcp', 'fid', 'lcp'];
const builtIn: string[] = Object.values(PerfMeasure);
const waiting: Omit<PerfEvent, 'uuid'>[] = [];

const isOn = () => FlagMgr.has(FeatureFlag.MERLA, true) && !!App.system.webURLs.merla;

function clientId(): string {
  const known = LocalStore.getItem<string>(clientIdKey);
  if (known) return known;
  const id = nanoid(42);
  LocalStore.setItem(clientIdKey, id);
  return id;
}

/** Sends the oldest queued event; after each response, the next one is sent. */
function sendNext() {
  if (!isOn()) return;
  const event = waiting.shift();
  if (!event) return;
  try {
    fetch(`${App.system.webURLs.merla}/event`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      referrerPolicy: 'no-referrer',
      mode: 'cors',
      cache: 'no-cache',
      body: JSON.stringify({ ...event, uuid: clientId() } satisfies PerfEvent),
    }).then(sendNext, () => undefined);
  } catch {
    sendNext();
  }
}

function report(name: string, duration: number, context: Properties) {
  const [type, instance] = name.split('#');
  if (instance === undefined && !pageMetrics.includes(type)) return;
  const { browser = '', os, isNative: native, version } = App;
  waiting.push({ duration, type, context, environment: { browser, os, native, version } });
  sendNext();
}

watchPage(report);

export const PerfTracker = {
  /** Whether measurements are sent. */
  get isOn() {
    return isOn();
  },

  /** Starts a measurement. Pass the returned key to `finish`. */
  start(name: string, id = nanoid(10)): string {
    const key = `${name}#${id}`;
    if (isOn() || builtIn.includes(name)) startMeasure(key);
    return key;
  },

  finish(key: string, properties: Properties = {}) {
    if (isOn()) finishMeasure(key, properties, report);
  },

  /** Like `finish`, but includes the next paint. */
  finishPaint(key: string, properties: Properties = {}) {
    if (isOn()) setTimeout(() => finishMeasure(key, properties, report), 0);
  },
};
