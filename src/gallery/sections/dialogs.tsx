/** The gallery's dialogs, messages and loading indicators, in all their states. */

import { type ReactNode, useEffect, useRef, useState } from 'react';
import { styled } from 'styled-components';
import type { GrowlMessage, GrowlOptions } from '~/foundation/app/growlStore';
import { escapeText, markup, setMarkup } from '~/foundation/app/markup';
import { createTextEl } from '~/ui/util/elements';
import { setBtnLoading } from '~/ui/util/ui/feedback';
import Dialog, { type DialogOptions } from '~/ui/widgets/dialog/Dialog';
import { FullScreenOverlay } from '~/ui/widgets/dialog/FullScreenOverlay';
import { ModalHost } from '~/ui/widgets/dialog/ModalHost';
import { Growl } from '~/ui/widgets/growl/Growl';
import { PullToRefresh } from '~/ui/widgets/pullToRefresh/PullToRefresh';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { LoadingIndicator } from '~/ui/widgets/spinner/LoadingIndicator';
import { Spinner, type SpinOptions } from '~/ui/widgets/spinner/Spinner';
import type { GallerySection } from '../GallerySection';

/**
 * The index becomes the id as a string, so 'Plant Nord' gets '1'. The Select dialog and the
 * paragraphs of Pull both read this list, so a change here shows in two places.
 */
const channels = ['Company news', 'Plant Nord', 'People and moments'].map((text, at) => ({
  id: `${at}`,
  text: escapeText(text),
}));

/**
 * Returns a detached element, since the content of a dialog can be an element as well as markup.
 * It runs again on each click, so the field starts with 'Early shift' each time, whatever was
 * typed before.
 */
function createForm() {
  const form = document.createElement('div');
  setMarkup(
    form,
    markup`<label>Name of the group<br><input type="text" value="Early shift" style="width: 100%; padding: 10px 12px; border: 1px solid var(--border); border-radius: 8px"></label>`,
  );
  return form;
}

const createLongText = () => {
  const text = document.createElement('div');
  for (let line = 0; line < 40; line += 1)
    text.append(createTextEl('p', '', 'Shuttle buses leave every ten minutes.'));
  return text;
};

/**
 * Each value is a function, so a click makes fresh options. That matters where the content is an
 * element: a DOM node has one parent only, and a shared one would be pulled out of a dialog that
 * is still open. The keys serve as button text and as React keys, and their order here is the
 * order of the buttons.
 */
const examples: Record<string, () => DialogOptions> = {
  Confirm: () => ({
    type: 'confirm',
    headline: markup`Discard changes?`,
    content: markup`You have changed this post. If you leave now, your changes are lost.`,
    okButtonText: markup`Discard`,
    okButtonClass: 'negative',
    cancelButtonText: markup`Keep writing`,
  }),
  Alert: () => ({
    type: 'alert',
    headline: markup`Your session has ended`,
    content: markup`Please sign in again.`,
  }),
  // The items are the list of the module itself, not a copy, so each opening gets the same array.
  Select: () => ({ type: 'select', headline: markup`Choose a channel`, items: channels }),
  'With a field': () => ({
    type: 'confirm',
    headline: markup`Rename group`,
    content: createForm(),
    okButtonText: markup`Save`,
  }),
  'Long and wide': () => ({
    type: 'confirm',
    headline: markup`Terms of use`,
    content: createLongText(),
    cssClass: 'wide',
    okButtonText: markup`Accept`,
  }),
  // The buttons open these examples with options alone and pass no callbacks, so the target of the
  // OK button has to come from the options.
  Link: () => ({
    type: 'confirm',
    headline: markup`You are about to open an external link`,
    content: markup`Please note that intranet pages might not work.`,
    okButtonText: markup`Proceed`,
    okButtonLink: 'https://www.example.org/',
  }),
  'At the bottom': () => ({
    type: 'confirm',
    headline: markup`Notify all readers?`,
    content: markup`They get a message on their phones.`,
    cssClass: 'bottom-dialog',
  }),
  'Covers all': () => ({
    type: 'confirm',
    headline: markup`Please confirm our terms`,
    content: markup`They have changed since your last visit.`,
    fullCoverWithLogo: true,
  }),
};

/**
 * With autoHide off, both callbacks call hide themselves: the first after two seconds, the second
 * at once. They use the constant that the constructor's result is assigned to, so they must not
 * run before the constructor has returned.
 */
function openBusyDialog() {
  const dialog = new Dialog(
    {
      type: 'confirm',
      headline: markup`Delete post?`,
      okButtonText: markup`Delete`,
      okButtonClass: 'negative',
      autoHide: false,
    },
    event => {
      setBtnLoading(event?.target as HTMLElement, true, 'Deleting ...', true);
      // The timer takes the place of a request. The button gets its loading state before the timer
      // starts, so the state can be seen for the whole 2000 ms.
      setTimeout(() => dialog.hide(), 2000);
    },
    () => dialog.hide(),
  );
}

/**
 * Each entry holds the arguments for a Growl: the message, then the options if there are any.
 * These are plain values without DOM nodes, so unlike the dialog examples they need no function
 * and are used again on each click.
 */
const growls: Record<string, [GrowlMessage, GrowlOptions?]> = {
  Success: [markup`Your post has been published.`, { type: 'success' }],
  Error: [{ type: 'req-abort-bad-connection' }],
  Warning: [markup`This file is large. Uploading it may take a while.`, { type: 'warning' }],
  Sticky: [markup`Saving ...`, { type: 'light with-loader', sticky: true, hideOnClick: false }],
};

function showGrowl([message, options]: [GrowlMessage, GrowlOptions?]) {
  const element = new Growl(message, options);
  // The spinner goes into the first child of the growl in the same step, so that child has to
  // exist as soon as the constructor returns. Error has no options at all, which is why the flag
  // is read with optional chaining.
  if (options?.sticky) new Spinner({ parent: element.firstElementChild as Element });
}

/**
 * Dialogs turns each entry into a React key with JSON.stringify, so two equal entries would clash.
 * The objects live outside the component and stay the same between renders, so the effect in Spin
 * does not run again without need.
 */
const spinners: SpinOptions[] = [
  {},
  { width: 1, radius: 3, length: 2, lines: 9 },
  { radius: 3, lines: 10 },
  { radius: 12, length: 10, width: 3, color: 'var(--branch-mark)' },
];

/**
 * Ties a widget that builds its own elements to React's life cycle. React renders just the empty
 * div and fills the ref before effects run, so the parent is there when the spinner is made.
 */
function Spin({ options }: { options: SpinOptions }) {
  const parent = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const spinner = new Spinner({ parent: parent.current as Element }, options);
    // Takes the old spinner away on unmount and before the effect runs with other options;
    // otherwise both would stand in the div.
    return () => spinner.wrapper.remove();
  }, [options]);
  return <div ref={parent} />;
}

/**
 * The button calls load on the widget kept in the ref, and the widget's callback reports the end
 * with afterLoad. The ref is filled in the effect, so before that a click does nothing.
 */
function Pull() {
  const scroller = useRef<HTMLDivElement>(null);
  const widget = useRef<PullToRefresh>(null);
  useEffect(() => {
    const pull = new PullToRefresh(scroller.current as HTMLElement, {
      // Ends the refresh after 1.5 seconds, as if data had arrived. The void drops the timer's id,
      // so the callback returns nothing.
      callback: () => void setTimeout(() => pull.afterLoad(), 1500),
    });
    widget.current = pull;
    // React gets the function itself and calls it without its object, so dispose has to work
    // without being called on the widget.
    return pull.dispose;
  }, []);
  return (
    <>
      <button type="button" className="light" onClick={() => widget.current?.load()}>
        Refresh
      </button>
      <Page ref={scroller} tabIndex={0} role="region" aria-label="Page">
        {channels.map(({ id, text }) => (
          <p key={id}>{text}</p>
        ))}
      </Page>
    </>
  );
}

const Group = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card>
    <h3>{title}</h3>
    <Row>{children}</Row>
  </Card>
);

/**
 * The button passes its click event on, although the type of onClick doesn't mention it. A
 * function with an optional first parameter would receive that event, so wrap such a function
 * before handing it over.
 */
const Choice = ({ text, onClick }: { text: string; onClick: () => void }) => (
  <button type="button" className="light" onClick={onClick}>
    {text}
  </button>
);

function Dialogs() {
  // One value for both modals, so they can't be open together; undefined means that neither is
  // mounted.
  const [modal, setModal] = useState<'host' | 'overlay'>();
  const drop = () => setModal(undefined);
  // Both modals call this with a close function of their own, one as a render prop and the other
  // as its child. The button uses that function and not drop, which is wired separately to the
  // modal's closing event.
  const renderModal = (close: () => void) => (
    <>
      <h3>Settings</h3>
      <p>Whatever a screen wants to show.</p>
      <Choice text="Close" onClick={close} />
    </>
  );
  return (
    <>
      <Group title="Dialogs">
        {Object.entries(examples).map(([name, create]) => (
          <Choice key={name} text={name} onClick={() => void new Dialog(create())} />
        ))}
        <Choice text="Busy" onClick={openBusyDialog} />
        <Choice text="Modal" onClick={() => setModal('host')} />
        <Choice text="Full-screen overlay" onClick={() => setModal('overlay')} />
        {modal === 'host' && <ModalHost render={renderModal} onAfterClose={drop} />}
        {modal === 'overlay' && <FullScreenOverlay onClose={drop}>{renderModal}</FullScreenOverlay>}
      </Group>
      <Group title="Messages">
        {Object.entries(growls).map(([name, growl]) => (
          <Choice key={name} text={name} onClick={() => showGrowl(growl)} />
        ))}
      </Group>
      <Group title="Busy">
        {spinners.map(options => (
          <Spin key={JSON.stringify(options)} options={options} />
        ))}
        <Loader asRelative />
        <Sized>
          <LoadingIndicator />
        </Sized>
      </Group>
      <Group title="Pull to refresh">
        <Pull />
      </Group>
    </>
  );
}

const Card = styled.section`
  margin-bottom: 12px;
  padding: 18px;
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow);
`;

const Row = styled.div`
  display: flex;
  flex-wrap: wrap;
  gap: 12px;
  align-items: center;
  margin-top: 12px;
`;

const Sized = styled.div`
  width: 50px;
  height: 50px;
`;

/**
 * The fixed height and the overflow make this box scroll by itself. Pull hands it to the widget as
 * the scroller, and the tabIndex there lets the keyboard reach it.
 */
const Page = styled.div`
  width: 100%;
  height: 160px;
  overflow: auto;
  border: 1px solid var(--hairline);
  border-radius: var(--radius-field);

  p {
    padding: 14px 16px;
    border-bottom: 1px solid var(--hairline);
  }
`;

export const dialogs: GallerySection = {
  title: 'Dialogs, messages, busy states',
  render: () => <Dialogs />,
};
