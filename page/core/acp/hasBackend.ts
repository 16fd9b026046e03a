/** The quick launcher and the calendar are windows without a backend. */
export const hasBackend = async (): Promise<boolean> => Boolean(await hostBridge.getAcpUrl())
