/** Fills in `{{ name }}`. Values are put in as they are, whatever they contain. */
export const substituteRecipeParams = (text: string, values: Record<string, string>): string =>
  text.replace(/\{\{\s*([^{}]+?)\s*\}\}/g, (placeholder, name: string) =>
    Object.hasOwn(values, name) ? (values[name] ?? placeholder) : placeholder,
  )
