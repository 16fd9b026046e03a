import { defineMessages } from 'react-intl'

export const todoDockMessages = defineMessages({
  allDone: { id: 'todoDock.allDone', defaultMessage: 'All done' },
  collapse: { id: 'todoDock.collapse', defaultMessage: 'Collapse plan' },
  expand: { id: 'todoDock.expand', defaultMessage: 'Show all steps' },
  hide: { id: 'todoDock.hide', defaultMessage: 'Hide plan bar' },
  jump: { id: 'todoDock.jump', defaultMessage: 'Jump to the plan in the conversation' },
  plan: { id: 'todoDock.plan', defaultMessage: 'Plan' },
})
