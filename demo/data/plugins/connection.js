/** The plugin's part of the message protocol: window messages in a frame, and a queue that the app polls in a tab. */
const isFramed = window.parent !== window;
const pending = new Map();
const queue = [];
const textListeners = new Map();
let lastId = 0;

function receive([status, id, value]) {
  pending.get(id)?.[status === 'SUCCESS' ? 'resolve' : 'reject'](value);
  pending.delete(id);
}

function request(type, ...rest) {
  const message = [type, ++lastId, ...rest];
  if (isFramed) window.parent.postMessage(message, '*');
  else queue.push(message);
  return new Promise((resolve, reject) => pending.set(lastId, { resolve, reject }));
}

export const hello = () => request('HELLO', []);
export const invoke = (name, ...args) => request('INVOCATION', name, args);

/** Sends a message of the older text protocol, which only works in frames. */
export const sendText = text => isFramed && window.parent.postMessage(text, '*');
/** `name` is the `state` of a response, or a text message from the app. */
export const onText = (name, listener) => textListeners.set(name, listener);

if (isFramed) {
  window.addEventListener('message', ({ source, data }) => {
    if (source !== window.parent) return;
    if (Array.isArray(data)) receive(data);
    else textListeners.get(data?.state ?? data)?.(data);
  });
} else window.Trovane = { plugins: { getMessages: () => queue.splice(0), putMessage: receive } };
