/** A third-party content block with the next shuttles from a stop. They leave every ten minutes. */
(() => {
  // Minutes after each full ten at which a shuttle leaves the stop: 7 for Plant Nord means 6:07,
  // 6:17 and so on. The keys are also the values that the configuration form offers, so a stop
  // added here appears there too. Offsets have to stay between 0 and 9 for the calculation below.
  const STOPS = { 'Valley station': 0, 'Harbour gate': 4, 'Plant Nord': 7 };
  // Display names for the heading; the stop attribute itself keeps the English name in both
  // languages.
  const GERMAN = { 'Valley station': 'Talstation', 'Harbour gate': 'Hafentor', 'Plant Nord': 'Werk Nord' };
  // The block's own attributes, shared by the observed list of the class and the definition at the
  // end, so that the two cannot drift apart.
  const attributes = ['stop', 'departures', 'greet'];

  function getDepartures(stop, count) {
    const now = new Date();
    // Minutes until the next departure, from 1 to 10. At 6:23 from Plant Nord, (23 + 10 - 7) % 10
    // is 6, so the wait is 4 and the shuttle leaves at 6:27. At 6:27 itself the wait is 10, as
    // that one counts as gone. Adding 10 keeps the left side from going negative: at 6:03 the
    // result is 6 and not -4. An unknown stop counts as offset 0.
    const wait = 10 - ((now.getMinutes() + 10 - (STOPS[stop] ?? 0)) % 10);
    return Array.from(
      { length: count },
      (_, index) => new Date(now.getTime() + (wait + 10 * index) * 60_000),
    );
  }

  // Receives the base class and the api from its caller, so the block needs no imports. The base
  // class has to provide parseAttributes and a static list of observed attributes.
  const factory = (Base, api) =>
    class Departures extends Base {
      /**
       * Keeps the attributes of the base class; a list with just the new ones would hide them.
       */
      static observedAttributes = [...Base.observedAttributes, ...attributes];

      renderBlock(target) {
        const { stop = 'Valley station', departures = 3, greet } = this.parseAttributes();
        // Takes the language of the whole page, so "de-AT" counts as German and anything that does
        // not start with "de" gets English.
        const isGerman = document.documentElement.lang.startsWith('de');
        const [heading, times] = ['strong', 'div'].map(tag => target.ownerDocument.createElement(tag));
        const update = () => {
          // The limit of six also holds for markup that was written without the configuration
          // form. The British format gives 24-hour times such as 17:07 in both languages.
          times.textContent = getDepartures(stop, Math.min(departures, 6))
            .map(time => time.toLocaleTimeString('en-GB', { timeStyle: 'short' }))
            .join(' · ');
        };
        heading.textContent = isGerman ? `Ab ${GERMAN[stop] ?? stop}` : `From ${stop}`;
        // Replaces whatever the target held, so drawing the block again does not add a second
        // heading.
        target.replaceChildren(heading, times);
        // The interval first fires after 30 seconds, so the times are filled in once right away.
        update();
        this.timer = setInterval(update, 30_000);
        if (!greet) return;
        // The block is already visible without the name, which is added to the heading when it
        // arrives: "From Plant Nord, for you, Sam". If the request fails, the heading stays as it
        // is. The name is appended as text and not read as HTML.
        api.getUserInformation().then(
          ({ firstName }) => heading.append(`, ${isGerman ? 'für dich' : 'for you'}, ${firstName}`),
          () => undefined,
        );
      }

      unmountBlock() {
        // Without this, the interval would go on updating an element that is no longer shown.
        clearInterval(this.timer);
      }
    };

  // Hands the class factory and the form description to the platform. The name has to match the
  // tag that the pages write, valley-departures. The form allows 1 to 6 departures, in line with
  // the limit in renderBlock, and its default of 3 matches the one used when the attribute is
  // missing.
  defineBlock({
    author: 'Valley Transit',
    version: '1.0.0',
    blockDefinition: {
      name: 'valley-departures',
      label: 'Shuttle departures',
      attributes: [
        'on-card',
        'title-link',
        'widget-title',
        'device-visibility',
        'group-visibility-onlyif',
        'group-visibility-unless',
        ...attributes,
      ],
      factory,
      configurationSchema: {
        type: 'object',
        required: ['stop'],
        properties: {
          stop: { type: 'string', title: 'Stop', enum: Object.keys(STOPS) },
          departures: { type: 'integer', title: 'Number of departures', minimum: 1, maximum: 6, default: 3 },
          greet: { type: 'boolean', title: 'Greet the reader by name' },
        },
      },
      uiSchema: { departures: { 'ui:help': 'Between 1 and 6.' } },
    },
  });
})();
