import type {
  SessionExtensionEntry,
  WireExtensionConfig,
} from '../../../protocol/records/extensions'
import { configuredExtensions } from '../extensions/configured'
import { extensionKey, extensionName, toFileExtension } from '../extensions/entries'
import { changeSession, readSession } from '../sessions/sessions'
import { configuration } from '../state/configuration'
import type { Answers } from './answers'

type Names =
  | 'sessionExtensionsAdd'
  | 'sessionExtensionsRemove'
  | 'sessionExtensionsList'
  | 'configExtensionsList'
  | 'configExtensionsAdd'
  | 'configExtensionsRemove'
  | 'configExtensionsSetEnabled'

const keyOf = (extension: WireExtensionConfig) => extensionKey(extensionName(extension))

export const extensionAnswers: Pick<Answers, Names> = {
  sessionExtensionsAdd: ({ sessionId, extension }) => {
    changeSession(sessionId, (session) => {
      const others = session.extensions.filter((other) => keyOf(other) !== keyOf(extension))
      session.extensions = [...others, extension]
    })
  },
  sessionExtensionsRemove: ({ sessionId, extensionKey }) => {
    changeSession(sessionId, (session) => {
      session.extensions = session.extensions.filter((other) => keyOf(other) !== extensionKey)
    })
  },
  sessionExtensionsList: ({ sessionId }) => ({
    extensions: readSession(sessionId).extensions.map(
      (extension): SessionExtensionEntry => ({ extension, extensionKey: keyOf(extension) }),
    ),
  }),
  configExtensionsList: () => configuredExtensions(),
  configExtensionsAdd: ({ extension, enabled }) => {
    const entry = { enabled, ...toFileExtension(extension) }
    configuration.change(({ extensions }) => {
      extensions[keyOf(extension)] = entry
    })
  },
  configExtensionsRemove: ({ configKey }) => {
    configuration.change(({ extensions }) => {
      delete extensions[configKey]
    })
  },
  configExtensionsSetEnabled: ({ configKey, enabled }) => {
    configuration.change(({ extensions }) => {
      const entry = extensions[configKey]
      if (!entry) throw new Error(`There is no extension "${configKey}"`)
      entry.enabled = enabled
    })
  },
}
