/*
 * Lists and changes extensions in two places: in one session, addressed by `sessionId` and
 * `extensionKey`, and in the config, addressed by `configKey`. Both add calls take the same
 * `wireExtensionConfig`. Calls that change something return nothing, so a caller has to list again
 * to see the new state.
 */
import { z } from 'zod'
import { method, noParams, nothing } from '../method'
import {
  configExtensionEntry,
  sessionExtensionEntry,
  wireExtensionConfig,
} from '../records/extensions'

/**
 * An extension added to the config without `enabled` counts as disabled. A config list without
 * `warnings` reads as having none, but one without `extensions` fails.
 */
export const extensionMethods = {
  sessionExtensionsAdd: method(
    'session/extensions/add',
    z.object({ sessionId: z.string(), extension: wireExtensionConfig }),
    nothing,
  ),
  sessionExtensionsRemove: method(
    'session/extensions/remove',
    z.object({ sessionId: z.string(), extensionKey: z.string() }),
    nothing,
  ),
  sessionExtensionsList: method(
    'session/extensions/list',
    z.object({ sessionId: z.string() }),
    z.object({ extensions: z.array(sessionExtensionEntry) }),
  ),
  configExtensionsList: method(
    'config/extensions/list',
    noParams,
    z.object({
      extensions: z.array(configExtensionEntry),
      warnings: z.array(z.string()).default([]),
    }),
  ),
  configExtensionsAdd: method(
    'config/extensions/add',
    z.object({ extension: wireExtensionConfig, enabled: z.boolean().default(false) }),
    nothing,
  ),
  configExtensionsRemove: method(
    'config/extensions/remove',
    z.object({ configKey: z.string() }),
    nothing,
  ),
  configExtensionsSetEnabled: method(
    'config/extensions/set-enabled',
    z.object({ configKey: z.string(), enabled: z.boolean() }),
    nothing,
  ),
}
