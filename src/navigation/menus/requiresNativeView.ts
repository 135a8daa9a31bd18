/** Whether the plugin only works in a native view of the phone shell. */
export const requiresNativeView = (pluginID?: string | null): boolean =>
  !!pluginID &&
  !!we.native &&
  !!we.authMgr.getPlugin(pluginID)?.nativeViewTargets?.includes(we.native as 'ios' | 'android');
