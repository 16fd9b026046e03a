import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const aqoBootstrapMessages = defineMessages({
  hoxInstalledBody: {
    id: 'aqoBootstrap.hoxInstalledBody',
    defaultMessage: 'The HOX toolkit was installed for your delivery role as well.',
  },
  installedBody: {
    id: 'aqoBootstrap.installedBody',
    defaultMessage:
      'aqo-mcp is installed and wired to your AQO login. Start a new chat to use whoami / skill_list / skill_run.',
  },
  installedTitle: { id: 'aqoBootstrap.installedTitle', defaultMessage: 'AQO extensions ready' },
  reconciledBody: {
    id: 'aqoBootstrap.reconciledBody',
    defaultMessage:
      'The MCP toolkits were re-pointed to the account you are signed in with. Start a new chat to use them.',
  },
  reconciledTitle: { id: 'aqoBootstrap.reconciledTitle', defaultMessage: 'AQO toolkits synced' },
})

export const adapterAutoUpdaterMessages = {
  ...defineMessages({
    updatedTitle: { id: 'adapterAutoUpdater.updatedTitle', defaultMessage: 'Toolkits updated' },
  }),
  updatedBody: defineMessage<{ count: MessageValue }>({
    id: 'adapterAutoUpdater.updatedBody',
    defaultMessage:
      'Updated {count} toolkit(s) to the latest version — start a new chat to use them.',
  }),
}
