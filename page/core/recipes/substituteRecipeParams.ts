/** Replaces `{{ name }}` by its value. Placeholders within a value stay as they are. */
export const substituteRecipeParams = (text: string, values: Record<string, string>): string =>
  text.replace(/\{\{\s*([^{}]+?)\s*\}\}/g, (placeholder, name: string) =>
    Object.hasOwn(values, name) ? (values[name] ?? placeholder) : placeholder,
  )
