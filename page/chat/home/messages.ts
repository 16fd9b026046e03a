import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const hubMessages = defineMessages({
  goodAfternoon: { id: 'hub.goodAfternoon', defaultMessage: 'Good afternoon' },
  goodEvening: { id: 'hub.goodEvening', defaultMessage: 'Good evening' },
  goodMorning: { id: 'hub.goodMorning', defaultMessage: 'Good morning' },
})

export const hubIdentityMessages = {
  ...defineMessages({
    aqoNeedRelogin: {
      id: 'hubIdentity.aqoNeedRelogin',
      defaultMessage: 'Your sign-in expired. Sign in again — nothing here was lost.',
    },
    hoxNotConnected: {
      id: 'hubIdentity.hoxNotConnected',
      defaultMessage: 'The HOX site is configured. One sign-in to go — Account → HOX Account.',
    },
    lateNightNotLoggedIn: {
      id: 'hubIdentity.lateNightNotLoggedIn',
      defaultMessage: 'Still up. Take your time — I am here.',
    },
    notLoggedIn: {
      id: 'hubIdentity.notLoggedIn',
      defaultMessage: 'Not signed in — you can still work. Just say what you need.',
    },
  }),
  aqo: defineMessage<{ who: MessageValue }>({
    id: 'hubIdentity.aqo',
    defaultMessage: '{who}, what are we getting done today?',
  }),
  aqoLateNight: defineMessage<{ who: MessageValue }>({
    id: 'hubIdentity.aqoLateNight',
    defaultMessage: '{who}, it is late. I am still here.',
  }),
  aqoRestricted: defineMessage<{ who: MessageValue }>({
    id: 'hubIdentity.aqoRestricted',
    defaultMessage:
      '{who} — your review is still in progress. Sit tight; you will hear from me first.',
  }),
  hox: defineMessage<{ site: MessageValue }>({
    id: 'hubIdentity.hox',
    defaultMessage: 'Connected to {site} — everything here runs on your own workbench.',
  }),
  hoxLateNight: defineMessage<{ site: MessageValue }>({
    id: 'hubIdentity.hoxLateNight',
    defaultMessage: '{site} is still up. So am I.',
  }),
}

export const onboardingCardMessages = defineMessages({
  dismiss: { id: 'onboardingCard.dismiss', defaultMessage: 'Dismiss' },
  stepAccount: { id: 'onboardingCard.stepAccount', defaultMessage: 'AQO / HOX account (optional)' },
  stepConnectModel: { id: 'onboardingCard.stepConnectModel', defaultMessage: 'Connect a model' },
  stepStartUsing: { id: 'onboardingCard.stepStartUsing', defaultMessage: 'Start using' },
  stepWatch: {
    id: 'onboardingCard.stepWatch',
    defaultMessage: 'Turn on stage watch (recommended)',
  },
  title: { id: 'onboardingCard.title', defaultMessage: 'Get started' },
})
