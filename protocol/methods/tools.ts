/*
 * Lists and calls tools, sets their permissions, reads resources and manages apps, which are
 * imported and exported as HTML. A tool call and a resource read both name the session and the
 * extension. Exporting or deleting an app takes just its name.
 */
import { z } from 'zod'
import { jsonMap, tolerantList } from '../kinds'
import { method } from '../method'
import { mcpAppRecord } from '../records/apps'
import { resourceReadResult, toolCallResult, toolInfo, toolPermission } from '../records/tools'

/** A result whose members no caller reads. */
const unread = z.object({})

/**
 * The app list skips an entry that `mcpAppRecord` refuses, while the tool list fails as a whole on
 * one that `toolInfo` refuses. `unread` still demands an object, so an answer of null fails.
 */
export const toolMethods = {
  toolsList: method(
    'tools/list',
    z.object({ sessionId: z.string(), extensionName: z.string().nullish() }),
    z.object({ tools: z.array(toolInfo) }),
  ),
  toolsPermissionsSet: method(
    'tools/permissions/set',
    z.object({ toolPermissions: z.array(toolPermission) }),
    unread,
  ),
  toolsCall: method(
    'tools/call',
    z.object({
      sessionId: z.string(),
      extensionName: z.string(),
      name: z.string(),
      arguments: jsonMap,
    }),
    toolCallResult,
  ),
  resourcesRead: method(
    'resources/read',
    z.object({ sessionId: z.string(), uri: z.string(), extensionName: z.string() }),
    z.object({ result: resourceReadResult }),
  ),
  /** Without a session: the apps that the backend has stored. */
  appsList: method(
    'apps/list',
    z.object({ sessionId: z.string().optional() }),
    z.object({ apps: tolerantList(mcpAppRecord) }),
  ),
  appsExport: method('apps/export', z.object({ name: z.string() }), z.object({ html: z.string() })),
  appsImport: method('apps/import', z.object({ html: z.string() }), unread),
  appsDelete: method('apps/delete', z.object({ name: z.string() }), unread),
}
