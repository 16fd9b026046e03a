/** What a window offers to the MCP apps it shows. */
export const mcpHostCapabilities = {
  openLinks: {},
  serverTools: {},
  serverResources: {},
  logging: {},
  message: { text: {} },
}
