/** Why a link can't be installed, with a title for the notice. */
export class InstallLinkError extends Error {
  constructor(
    readonly title: string,
    reason: string,
  ) {
    super(`Failed to install extension: ${reason}`)
  }
}
