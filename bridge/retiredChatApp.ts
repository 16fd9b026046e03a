import type { AppWindowRequest } from './records/system'

/** A chat app that came with earlier versions. Stored lists of apps may still contain it. */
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
