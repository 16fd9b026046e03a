/*
 * Holds the texts of the rail: section titles, empty notes, tooltips, task states and the time
 * labels. The label functions choose among them and pass in whole numbers, so no rounding or unit
 * is decided here. The text for an expired file isn't among them: `fileExpiryLabel` takes it from
 * `colabFileMessages`. Tests compare several English defaults word for word, such as "Due in 7d"
 * and "15 min ago", so rewording one means changing its test.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * Texts without values share one `defineMessages` call; those with placeholders follow one by one,
 * each with a type that names its values. The names in braces must match what callers pass, such
 * as `days` or `count`. `overdueDays` expects a positive number, so `dueLabel` turns -1 into 1
 * first. `openInAqo` and `openInAqoArrow` read the same in English but have separate ids, so they
 * can be translated differently.
 */
export const colabRailMessages = {
  ...defineMessages({
    askQemAboutProjectTip: {
      id: 'colab.askQemAboutProjectTip',
      defaultMessage:
        'Start a new chat carrying the deal, customer and latest assignments of this group',
    },
    askQemShort: { id: 'colab.askQemShort', defaultMessage: 'Ask AI' },
    dueToday: { id: 'colab.dueToday', defaultMessage: 'Due today' },
    dueTomorrow: { id: 'colab.dueTomorrow', defaultMessage: 'Due tomorrow' },
    files: { id: 'colab.files', defaultMessage: 'Group files' },
    inviteMember: { id: 'colab.inviteMember', defaultMessage: 'Invite member' },
    noFiles: { id: 'colab.noFiles', defaultMessage: 'No files' },
    noMembers: { id: 'colab.noMembers', defaultMessage: 'No members yet' },
    noTodos: { id: 'colab.noTodos', defaultMessage: 'No assignments' },
    openDealInAqoTip: {
      id: 'colab.openDealInAqoTip',
      defaultMessage: 'Open this deal in AQO — follow-ups, review and dispatch live there',
    },
    openInAqo: { id: 'colab.openInAqo', defaultMessage: 'Open in AQO' },
    openInAqoArrow: { id: 'colab.openInAqoArrow', defaultMessage: 'Open in AQO' },
    qemBotTagTip: {
      id: 'colab.qemBotTagTip',
      defaultMessage: 'Group member powered by QEM — @ it and your own QEM answers',
    },
    qemOnline: { id: 'colab.qemOnline', defaultMessage: 'QEM online' },
    qemUnreported: { id: 'colab.qemUnreported', defaultMessage: 'No report yet' },
    railEmpty: {
      id: 'colab.railEmpty',
      defaultMessage: 'Pick a project group to see the deal details here',
    },
    retryDownload: { id: 'colab.retryDownload', defaultMessage: 'Retry' },
    roleOwner: { id: 'colab.roleOwner', defaultMessage: 'Group owner' },
    showInFolderShort: { id: 'colab.showInFolderShort', defaultMessage: 'Show in folder' },
    taskDoing: { id: 'colab.taskDoing', defaultMessage: 'in progress' },
    taskDone: { id: 'colab.taskDone', defaultMessage: 'done' },
    taskTodo: { id: 'colab.taskTodo', defaultMessage: 'to do' },
    todos: { id: 'colab.todos', defaultMessage: 'Current assignments' },
    todosDoneTip: { id: 'colab.todosDoneTip', defaultMessage: 'Open my assignments in AQO' },
  }),
  dueInDays: defineMessage<{ days: MessageValue }>({
    id: 'colab.dueInDays',
    defaultMessage: 'Due in {days}d',
  }),
  fileExpiresInDays: defineMessage<{ days: MessageValue }>({
    id: 'colab.fileExpiresInDays',
    defaultMessage: 'Expires in {days}d',
  }),
  hoursAgo: defineMessage<{ count: MessageValue }>({
    id: 'colab.hoursAgo',
    defaultMessage: '{count} h ago',
  }),
  minutesAgo: defineMessage<{ count: MessageValue }>({
    id: 'colab.minutesAgo',
    defaultMessage: '{count} min ago',
  }),
  overdueDays: defineMessage<{ days: MessageValue }>({
    id: 'colab.overdueDays',
    defaultMessage: 'Overdue {days}d',
  }),
  todosDoneCount: defineMessage<{ done: MessageValue; total: MessageValue }>({
    id: 'colab.todosDoneCount',
    defaultMessage: 'Done {done}/{total}',
  }),
}
