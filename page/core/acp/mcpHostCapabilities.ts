/** Features of the window that MCP apps may use. */
export const mcpHostCapabilities = {
  openLinks: {},
  serverTools: {},
  serverResources: {},
  logging: {},
  message: { text: {} },
}
