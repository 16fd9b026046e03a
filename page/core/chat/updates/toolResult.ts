/*
 * Converts the content of a finished tool call into an MCP result. Blocks are mapped one by one,
 * and fallbacks supply a text when none remain. The raw output goes along as `structuredContent`,
 * where `shareTexts` reuses the strings of the blocks.
 */
import type { ContentBlock, ToolCallUpdate } from '@agentclientprotocol/sdk/unstable'
import type { UpdateMeta } from '../../../../protocol/acpMeta'
import type { CallToolResult, McpContent } from '../chatMessage'
import { shareTexts } from './shareTexts'

/** Returns undefined for content types that MCP doesn't have. */
function toMcpContent(block: ContentBlock): McpContent | undefined {
  // Null becomes undefined, here and in the optional fields below.
  const _meta = block._meta ?? undefined
  const annotations = block.annotations ?? undefined
  switch (block.type) {
    case 'text':
      return { type: 'text', text: block.text, _meta, annotations }
    case 'image':
      return { type: 'image', data: block.data, mimeType: block.mimeType, _meta, annotations }
    case 'audio':
      return { type: 'audio', data: block.data, mimeType: block.mimeType, annotations }
    case 'resource_link':
      // An empty description, MIME type or title counts as absent, but a size of 0 is kept, hence
      // the `??`.
      return {
        type: 'resource_link',
        uri: block.uri,
        name: block.name,
        description: block.description || undefined,
        mimeType: block.mimeType || undefined,
        size: block.size ?? undefined,
        title: block.title || undefined,
        _meta,
        annotations,
      }
    case 'resource': {
      const { resource } = block
      const shared = {
        uri: resource.uri,
        mimeType: resource.mimeType ?? undefined,
        _meta: resource._meta ?? undefined,
      }
      return {
        type: 'resource',
        resource:
          'text' in resource
            ? { ...shared, text: resource.text }
            : { ...shared, blob: resource.blob },
        _meta,
        annotations,
      }
    }
    default:
      return undefined
  }
}

/** Builds the result of a finished tool call. A failure without any text gets the call's title. */
export function toToolResult(
  { content, rawOutput, status, title }: ToolCallUpdate,
  mcpApp: UpdateMeta['mcpApp'],
): CallToolResult {
  const isError = status === 'failed'
  // Entries such as diffs and terminals drop out, so a call that brought only a diff has no blocks
  // and reaches the fallbacks.
  const blocks = (content ?? [])
    .map((entry) => (entry.type === 'content' ? toMcpContent(entry.content) : undefined))
    .filter((block) => block !== undefined)
  // The order matters: a failed call without content but with the raw output 'exit 1' shows that
  // text, and the title is used only if there is no such string.
  if (blocks.length === 0 && typeof rawOutput === 'string')
    blocks.push({ type: 'text', text: rawOutput })
  if (blocks.length === 0 && isError)
    blocks.push({ type: 'text', text: title || 'Tool call failed' })
  const texts = blocks.flatMap((block) => (block.type === 'text' ? block.text : []))
  // `resourceUri` moves under `ui` while the other fields stay beside it. Without a `resourceUri`,
  // none of them are passed on.
  const { resourceUri, ...app } = mcpApp ?? {}
  return {
    content: blocks,
    isError,
    structuredContent: shareTexts(rawOutput, texts),
    _meta: resourceUri ? { ui: { resourceUri }, ...app } : undefined,
  }
}
