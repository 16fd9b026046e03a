import type {
  Annotations,
  ToolCallContent,
  ToolCallLocation,
  ToolCallStatus,
  ToolKind,
} from '@agentclientprotocol/sdk/unstable'

export type Meta = Record<string, unknown>

export interface TextItem {
  type: 'text'
  text: string
  _meta?: Meta
  annotations?: Annotations
}

/** Base64 image data, without the prefix of a data URL. */
export interface ImageAttachment {
  data: string
  mimeType: string
  _meta?: Meta
  annotations?: Annotations
}

export interface ImageItem extends ImageAttachment {
  type: 'image'
}

export interface ThinkingItem {
  type: 'thinking'
  thinking: string
  signature: string
}

/** Other fields of a call, as the backend sent them. Screens don't show the `title` here. */
interface ToolCallMetadata {
  title?: string
  status?: ToolCallStatus
  extensionName?: string
  kind?: ToolKind
  locations?: ToolCallLocation[]
}

export interface ToolRequest {
  type: 'toolRequest'
  /** Id of the tool call. Its `ToolResponse` has the same one. */
  id: string
  toolCall: {
    status: 'success'
    value: {
      /** Full name such as `developer__shell`; the call's title if the backend names no tool. */
      name: string
      arguments: Record<string, unknown>
    }
  }
  metadata?: ToolCallMetadata
  _meta?: Meta
}

export interface ToolResponse {
  type: 'toolResponse'
  id: string
  toolResult: { status: 'success'; value: CallToolResult }
  metadata?: ToolCallMetadata & { rawOutput?: unknown; content?: ToolCallContent[] }
}

type McpResource = { uri: string; mimeType?: string; _meta?: Meta } & (
  | { text: string }
  | { blob: string }
)

export type McpContent = {
  /** The `audience` can limit content to the agent. */
  annotations?: Annotations
} & (
  | { type: 'text'; text: string; _meta?: Meta }
  | { type: 'image'; data: string; mimeType: string; _meta?: Meta }
  | { type: 'audio'; data: string; mimeType: string }
  | {
      type: 'resource_link'
      uri: string
      name: string
      description?: string
      mimeType?: string
      size?: number
      title?: string
      _meta?: Meta
    }
  | { type: 'resource'; resource: McpResource; _meta?: Meta }
)

/** Result of a tool call, in the format that MCP apps receive too. */
export interface CallToolResult {
  content: McpContent[]
  isError: boolean
  structuredContent?: unknown
  /** Describes the MCP app that shows the result. */
  _meta?: {
    ui: { resourceUri: string }
    extensionName?: string
    toolName?: string
    toolNameIsActual?: boolean
  }
}

export interface ToolConfirmation {
  /** Distinguishes repeated permission requests for the same tool call. */
  generation?: string
  id: string
  toolName: string
  arguments: Record<string, unknown>
  prompt?: string
  /** Whether the agent accepts "always allow" as an answer. */
  offersAlways?: boolean
}

export interface Elicitation {
  id: string
  message: string
  /** JSON Schema of the form. */
  requested_schema: Record<string, unknown>
  /** Time at which the agent stops waiting, in milliseconds since the epoch. */
  expiresAt: number
  isSubmitted?: boolean
  isCancelled?: boolean
  isExpired?: boolean
}

export interface ActionRequired {
  type: 'actionRequired'
  data:
    | ({ actionType: 'toolConfirmation' } & ToolConfirmation)
    | ({ actionType: 'elicitation' } & Elicitation)
}

/** Format of tool confirmations in older conversations. */
export interface ToolConfirmationRequest extends Omit<ToolConfirmation, 'generation'> {
  type: 'toolConfirmationRequest'
}

export interface SystemNotification {
  type: 'systemNotification'
  notificationType: 'inlineMessage' | 'creditsExhausted'
  msg: string
  data?: { top_up_url?: string }
}

export type MessageContent = Readonly<
  | TextItem
  | ImageItem
  | ThinkingItem
  | ToolRequest
  | ToolResponse
  | ActionRequired
  | ToolConfirmationRequest
  | SystemNotification
>
