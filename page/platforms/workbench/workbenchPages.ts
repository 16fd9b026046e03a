/** A page of a platform's web site, opened in the user's browser. */
export interface WorkbenchPage {
  id: string
  label: string
  /** An emoji. */
  icon: string
  /** Path on the platform's server. */
  path: string
  /** Full address of a page on another server, used instead of `path`. */
  url?: string
}

export interface WorkbenchPageGroup {
  id: string
  title: string
  items: readonly WorkbenchPage[]
}
