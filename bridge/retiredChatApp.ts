import type { AppWindowRequest } from './records/system'

/** The chat that used to come with the application; old lists of apps may still name it. */
const retiredChatApp = {
  uri: 'ui://apps/chat',
  name: 'chat',
  description: 'Simple Chat UI',
  width: 400,
  height: 500,
  resizable: true,
}

export const isRetiredChatApp = (app: AppWindowRequest): boolean =>
  !!app.mcpServers?.includes('apps') &&
  Object.entries(retiredChatApp).every(([name, value]) => app[name as keyof typeof app] === value)
