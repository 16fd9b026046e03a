/** The user has this chat before him, unless another program covers the window. */
export const isOnScreen = (sessionId: string): boolean =>
  document.visibilityState === 'visible' &&
  new URLSearchParams(window.location.hash.split('?')[1]).get('resumeSessionId') === sessionId
