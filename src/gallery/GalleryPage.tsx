/** The gallery's page: a table of contents, a select for the branch's colour, and all sections. */
import { useState } from 'react';
import styled from 'styled-components';
import { AppProviders } from '~/ui/AppProviders';
import '~/foundation/server/api';
import '~/foundation/server/session/authMgr';
import '~/foundation/state/cache/cacheMgr';
import '~/foundation/state/i18n';
import { growlStore } from '~/foundation/app/growlStore';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { initializeRuntime } from '~/foundation/runtime/initializeRuntime';
import { mount } from '~/foundation/state/dom/mount';
import { injectIconFont } from '~/ui/icons/iconFont';
import { syncBranchTheme } from '~/ui/theme/syncBranchTheme';
import '~/ui/util/ui';
import { Growl } from '~/ui/widgets/growl/Growl';
import type { GallerySection } from './GallerySection';
import { administration } from './sections/administration';
import { cropping } from './sections/cropping';
import { dialogs } from './sections/dialogs';
import { look } from './sections/look';
import { media } from './sections/media';
import { people } from './sections/people';
import { pictures } from './sections/pictures';
import { trails } from './sections/trails';
import { widgetEditor } from './sections/widgetEditor';

/**
 * The order here is the order in the navigation and on the page. Titles have to differ, since they
 * serve as React keys and are the source of the IDs.
 */
const sections: GallerySection[] = [
  look,
  dialogs,
  people,
  pictures,
  cropping,
  media,
  trails,
  administration,
  widgetEditor,
];

const branchColors = { 'K-VOR': '#0b6b61', Light: '#ffe14d', Dark: '#101820', Red: '#b3202c' };

/**
 * Turns each run of other characters into one hyphen, so "Post administration" becomes
 * `post-administration`. The same value is the section's element ID and what `?section=` is
 * compared with.
 */
const idOf = ({ title }: GallerySection) => title.toLowerCase().replaceAll(/\W+/g, '-');

/**
 * Kept outside React because `keepColor` is an event listener and needs the latest choice. The
 * page's own `color` state only drives the select.
 */
let backgroundColor = branchColors['K-VOR'];

/**
 * The variable has to be set before the event is emitted: `keepColor` copies it into the branch,
 * and the theme's listener comes after that.
 */
function applyColor(color: string) {
  backgroundColor = color;
  we.authMgr.emit('branchChanged');
}

/** Keeps the chosen colour when a section signs a user in. Must be registered before the theme's own listener. */
function keepColor() {
  // Without a branch there is nothing to colour. The choice stays in the variable and is applied
  // at the next `branchChanged` that finds one.
  const branch = we.authMgr.getBranch();
  if (branch) branch.colors = { backgroundColor };
}

function GalleryPage() {
  const [color, setColor] = useState(backgroundColor);
  // The address is read once, for the first render. Later clicks change the state but not the
  // address, so a reload returns to the section that the address names.
  const [only, setOnly] = useState(new URLSearchParams(location.search).get('section'));
  // Null shows everything. An ID that no section has leaves the page with its navigation and
  // heading only.
  const shown = sections.filter(section => !only || idOf(section) === only);
  return (
    <Layout>
      <nav aria-label="Sections">
        <button type="button" className="no-styles" aria-current={!only} onClick={() => setOnly(null)}>
          Everything
        </button>
        {sections.map(section => (
          <button
            type="button"
            className="no-styles"
            key={section.title}
            aria-current={only === idOf(section)}
            onClick={() => setOnly(idOf(section))}
          >
            {section.title}
          </button>
        ))}
        <label>
          Branch colour{' '}
          <select
            value={color}
            onChange={({ target }) => {
              setColor(target.value);
              applyColor(target.value);
            }}
          >
            {Object.entries(branchColors).map(([name, value]) => (
              <option key={name} value={value}>
                {name}
              </option>
            ))}
          </select>
        </label>
      </nav>
      <main>
        <h1>Gallery</h1>
        {shown.map(section => (
          <section key={section.title} id={idOf(section)} aria-label={section.title}>
            <h2>{section.title}</h2>
            {section.render()}
          </section>
        ))}
      </main>
    </Layout>
  );
}

/**
 * Prepares the surroundings before React draws anything: the runtime first, then messages, theme
 * and icons, and the page itself near the end.
 */
async function showGallery() {
  await initializeRuntime();
  // Code that reports through `growlStore` gets its messages shown from here on, so this comes
  // before the sections are mounted.
  growlStore.set({ show: (message, options) => new Growl(message, options) });
  we.authMgr.on('branchChanged', keepColor);
  syncBranchTheme();
  injectIconFont(document);
  document.documentElement.classList.add('without-sidebar');
  // Emits the event once by hand, so that the first colour goes the same way as a later choice in
  // the select.
  applyColor(backgroundColor);
  const wrapper = document.getElementById('wrapper') as HTMLElement;
  mount(
    wrapper,
    <AppProviders>
      <GalleryPage />
    </AppProviders>,
  );
  Accessibility.setupGlobalListeners();
  // Marks the end of the setup. If an earlier step throws, the attribute is never set. Sections
  // that load code or data of their own may still be busy at this point.
  wrapper.dataset.ready = 'true';
}

const Layout = styled.div`
  max-width: 1080px;
  margin: 0 auto;
  padding: 0 16px 64px;

  nav {
    position: sticky;
    top: 0;
    z-index: 10;
    display: flex;
    flex-wrap: wrap;
    gap: 4px;
    align-items: center;
    padding: 8px 0;
    background: var(--ground);
  }

  nav button {
    padding: 8px 12px;
    border-radius: 8px;
    cursor: pointer;
  }

  nav button[aria-current='true'] {
    background: var(--branch-tint);
    font-weight: 600;
  }

  main > h1 {
    margin-top: 16px;
    font: var(--font-post-title);
  }

  main > section {
    margin-top: 40px;
  }

  main > section > h2 {
    margin-bottom: 12px;
    font: var(--font-first-card-title);
  }
`;

// Called when the texts have been loaded.
zura.initialize(showGallery, true);
