/*
 * Keeps notifications in memory, newest first. `add` builds one from a URL's query, with defaults
 * for a missing title or scene; the tools filter the same list or set its `read` flags, and
 * marking returns how many remain unread.
 */
import { randomUUID } from 'node:crypto'

type Arguments = Record<string, unknown>

/** The platform's notifications for its user, and the tools that read them. */
export function createNotices() {
  const notices: { id: string; title: string; scene: string; read: boolean; created_at: string }[] =
    []
  const count = () => notices.filter(({ read }) => !read).length

  return {
    add({ searchParams }: URL) {
      const notice = {
        id: randomUUID(),
        title: searchParams.get('title') ?? 'A task waits for you',
        scene: searchParams.get('scene') ?? 'task_todo',
        read: false,
        created_at: new Date().toISOString(),
      }
      notices.unshift(notice)
      return notice
    },
    tools: {
      // Only the string '1' restricts the list to unread entries; a number 1 or no value returns
      // everything.
      notify_list: ({ unread }: Arguments) => ({
        notifications: notices.filter(({ read }) => unread !== '1' || !read),
      }),
      'notify.mark_read': ({ id }: Arguments) => {
        for (const notice of notices) if (notice.id === id) notice.read = true
        return { unread: count() }
      },
      'notify.mark_all_read': () => {
        for (const notice of notices) notice.read = true
        return { unread: 0 }
      },
    },
  }
}
