/**
 * Requests a mono stream from the preferred device and falls back to the default only if no device
 * matches. Other errors, such as a denied permission, reach the caller.
 */
const isMicrophoneMissing = (error: unknown) =>
  error instanceof Error && ['NotFoundError', 'OverconstrainedError'].includes(error.name)

/** Opens the preferred microphone, or the system's default if it is missing. */
export async function openMicrophone(preferredMic: string): Promise<MediaStream> {
  const audio = {
    channelCount: 1,
    echoCancellation: true,
    noiseSuppression: true,
    autoGainControl: true,
  }
  const { mediaDevices } = navigator
  if (!preferredMic) return mediaDevices.getUserMedia({ audio })
  try {
    // `exact` makes a missing device reject instead of silently yielding another.
    return await mediaDevices.getUserMedia({
      audio: { ...audio, deviceId: { exact: preferredMic } },
    })
  } catch (error) {
    if (isMicrophoneMissing(error)) return mediaDevices.getUserMedia({ audio })
    throw error
  }
}
