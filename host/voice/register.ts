/** The client of the voice gateway. */
export function registerVoice(): void {}
