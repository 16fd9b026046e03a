export interface Announcement {
  /** Remembered once its reader has closed it. */
  id: string
  title: string
  /** Markdown. */
  text: string
}

/** What this build has to tell its users. */
export const announcements: readonly Announcement[] = []
