/*
 * Holds the react-intl texts for a project group's title, menu, hints and deal status. Texts
 * without placeholders are declared together; each text with placeholders is declared alone, with
 * a type that names the values it needs.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * react-intl looks translations up by `id`, so a changed id falls back to the English default
 * until the translations follow. The names in braces must match the declared type: order 2, total
 * 5 and percent 40 give "Stage 2 of 5 (40%)".
 */
export const colabMessages = {
  ...defineMessages({
    emptyHint: {
      id: 'colab.emptyHint',
      defaultMessage:
        'One group per deal. Once a deal is approved, its group and stakeholders are set up automatically.',
    },
    groupMenuTip: { id: 'colab.groupMenuTip', defaultMessage: 'Group info and actions' },
    menuCalendar: { id: 'colab.menuCalendar', defaultMessage: 'Collaboration calendar' },
    nextStep: { id: 'colab.nextStep', defaultMessage: 'Next' },
    notSignedIn: {
      id: 'colab.notSignedIn',
      defaultMessage:
        'AQO not signed in — sign in from Settings → Account to see your project groups.',
    },
    title: { id: 'colab.title', defaultMessage: 'Project group' },
    writeFollow: { id: 'colab.writeFollow', defaultMessage: 'Log follow-up' },
  }),
  funnelTooltip: defineMessage<{ order: MessageValue; total: MessageValue; percent: MessageValue }>(
    { id: 'colab.funnelTooltip', defaultMessage: 'Stage {order} of {total} ({percent}%)' },
  ),
  idleDays: defineMessage<{ days: MessageValue }>({
    id: 'colab.idleDays',
    defaultMessage: 'Idle {days} d',
  }),
  lastFollowTooltip: defineMessage<{ value: MessageValue }>({
    id: 'colab.lastFollowTooltip',
    defaultMessage: 'Last follow-up: {value}',
  }),
  stalledDays: defineMessage<{ days: MessageValue }>({
    id: 'colab.stalledDays',
    defaultMessage: 'Stalled {days} d',
  }),
}
