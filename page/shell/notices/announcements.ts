export interface Announcement {
  /** Stored when the user has closed the announcement, so that it doesn't show again. */
  id: string
  title: string
  /** Markdown. */
  text: string
}

/** Announcements of this build, shown once to each user. */
export const announcements: readonly Announcement[] = []
