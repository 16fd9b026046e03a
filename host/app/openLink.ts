import { errorText } from '../errors'
import { log } from '../log'
import { bringChatWindowForward } from '../windows/bringForward'
import { createMainWindow } from '../windows/createMainWindow'
import { sendWhenReady } from '../windows/sendWhenReady'
import {
  parseConversationId,
  parseHoxDeepLink,
  parseRecipeDeeplink,
  parseResumeSessionId,
} from './parseLinks'

/** Opens a `qem:` link. False when the link is unusable. */
export async function openLink(link: string): Promise<boolean> {
  const url = parseLink(link)
  if (!url) return false
  try {
    return await routeProtocolUrl(link, url)
  } catch (error) {
    log.error('[Main] Failed to handle startup protocol URL:', errorText(error))
    return false
  }
}

function parseLink(link: string): URL | undefined {
  try {
    return new URL(link)
  } catch (error) {
    log.warn('[Main] Ignoring invalid startup protocol URL:', errorText(error))
    return undefined
  }
}

async function routeProtocolUrl(link: string, url: URL): Promise<boolean> {
  switch (url.host) {
    case 'recipe':
    case 'bot':
      return openRecipeLink(link, url)
    case 'new-session': {
      const prompt = url.searchParams.get('prompt') || undefined
      await createMainWindow({
        initialMessage: prompt,
        initialMessageNoAutoSubmit: prompt !== undefined,
      })
      return true
    }
    case 'resume':
      return resumeSessionFromLink(url)
    case 'hox':
      return openHoxSiteLink(link)
    case 'aqo': {
      const window = await bringChatWindowForward()
      const conversation = parseConversationId(url)
      if (window && conversation) {
        sendWhenReady(window, 'set-view', `colab?conv=${encodeURIComponent(conversation)}`)
      }
      return true
    }
    default: {
      const window = await bringChatWindowForward()
      if (window && url.host === 'extension') sendWhenReady(window, 'add-extension', link)
      return true
    }
  }
}

async function openRecipeLink(link: string, url: URL): Promise<boolean> {
  const recipe = parseRecipeDeeplink(link)
  await createMainWindow({
    recipeDeeplink: recipe?.config,
    recipeParameters: recipe?.parameters,
    scheduledJobId: url.searchParams.get('scheduledJob') || undefined,
  })
  return true
}

async function resumeSessionFromLink(url: URL): Promise<boolean> {
  const resumeSessionId = parseResumeSessionId(url)
  if (!resumeSessionId) {
    log.warn('[Main] Ignoring qem://resume URL without a session id')
    return false
  }
  await createMainWindow({ resumeSessionId })
  return true
}

async function openHoxSiteLink(link: string): Promise<boolean> {
  const site = parseHoxDeepLink(link)
  if (!site) {
    log.warn('[Main] Ignoring qem://hox without a usable site url')
    return false
  }
  const window = await bringChatWindowForward()
  const query = new URLSearchParams({ section: 'hox', site: site.siteUrl })
  if (window) sendWhenReady(window, 'set-view', `settings?${query}`)
  return true
}
