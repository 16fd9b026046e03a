export const getDefaultWorkingDir = (): string => appConfig.get('QEM_WORKING_DIR') ?? ''

const withoutEndSlashes = (url: string) => url.trim().replace(/\/+$/, '')

/** The working directory of new chats. For an external backend, the settings can name one. */
export async function getNewChatWorkingDir(): Promise<string> {
  const ownDir = getDefaultWorkingDir()
  const backendUrl = appConfig.get('QEM_EXTERNAL_BACKEND_URL')
  if (appConfig.get('QEM_EXTERNAL_BACKEND') !== true || !backendUrl) return ownDir
  try {
    const { enabled, url, workingDir } = await hostBridge.getSetting('externalQemd')
    const isThisBackend =
      appConfig.get('QEM_EXTERNAL_BACKEND_SOURCE') === 'env' ||
      (enabled && url !== '' && withoutEndSlashes(url) === withoutEndSlashes(backendUrl))
    return (isThisBackend && workingDir?.trim()) || ownDir
  } catch {
    return ownDir
  }
}
