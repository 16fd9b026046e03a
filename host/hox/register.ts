/** The client of the Hox platform. */
export function registerHox(): void {}
