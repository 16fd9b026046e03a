import * as buildSettings from '../../bridge/buildSettings'

/** Opens a page of the Aqo platform in the system's browser. */
export const openAqoPage = (path: string) =>
  void hostBridge.openExternal(buildSettings.platformUrl + path).catch(() => {})
