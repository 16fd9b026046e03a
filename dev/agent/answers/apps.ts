import { deleteApp, importApp, listApps, readApp } from '../extensions/apps'
import { extensionName } from '../extensions/entries'
import { readSession } from '../sessions/sessions'
import type { Answers } from './answers'

type Names = 'appsList' | 'appsExport' | 'appsImport' | 'appsDelete'

export const appAnswers: Pick<Answers, Names> = {
  appsList: ({ sessionId }) => {
    const offered =
      sessionId === undefined ||
      readSession(sessionId).extensions.some((extension) => extensionName(extension) === 'apps')
    return { apps: offered ? listApps() : [] }
  },
  appsExport: ({ name }) => ({ html: readApp(name) }),
  appsImport: ({ html }) => {
    importApp(html)
    return {}
  },
  appsDelete: ({ name }) => {
    deleteApp(name)
    return {}
  },
}
