export interface SessionActivity {
  lastMessageAt?: string
  updatedAt: string
}

export const lastActivityOf = ({ lastMessageAt, updatedAt }: SessionActivity): string =>
  lastMessageAt ?? updatedAt

const timeOf = (session: SessionActivity) => Date.parse(lastActivityOf(session)) || 0

/** Sorts the most recently active sessions first. */
export const compareActivity = (a: SessionActivity, b: SessionActivity): number =>
  timeOf(b) - timeOf(a)
