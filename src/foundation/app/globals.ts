/**
 * The global namespaces through which the older screens find each other. Each module adds its own member to
 * the matching interface from its own file, so that `we.util.text` is typed wherever it is used. Most members have no
 * caller in this repository: they are the interface for the platform's plugins and its administration, and stay.
 */
declare global {
  /** The app's root namespace: build values, platform flags and everything below `we.`. */
  interface We {
    buildHash: string;
    version: string;
    commitHash: string;
    util: WeUtil;
    ui: WeUi;
  }
  interface WeUtil {}
  interface WeUi {
    widget: WeUiWidget;
    nav: WeUiNav;
  }
  interface WeUiWidget {}
  interface WeUiNav {}

  /** The second root namespace: the newer managers and the content runtime. */
  interface Trovane {
    ui: TrovaneUi;
    editor: TrovaneEditor;
    content: TrovaneContent;
  }
  interface TrovaneUi {}
  interface TrovaneEditor {}
  interface TrovaneContent {}

  var we: We;
  var trovane: Trovane;
}

export {};
