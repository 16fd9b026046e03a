/** A page of a platform's web site, opened in the user's browser. */
export interface WorkbenchPage {
  id: string
  label: string
  /** An emoji. */
  icon: string
  /** On the platform's server. */
  path: string
  /** In place of the path, when the page stands elsewhere. */
  url?: string
}

export interface WorkbenchPageGroup {
  id: string
  title: string
  items: readonly WorkbenchPage[]
}
