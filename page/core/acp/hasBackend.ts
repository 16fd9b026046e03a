/** False in windows without a backend, such as the quick launcher and the calendar. */
export const hasBackend = async (): Promise<boolean> => Boolean(await hostBridge.getAcpUrl())
