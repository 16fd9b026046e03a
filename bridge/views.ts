/** The screens that can be opened by name, and where the page shows them. */
const viewPaths = {
  chat: '/',
  pair: '/pair',
  settings: '/settings',
  sessions: '/sessions',
  colab: '/colab',
  schedules: '/schedules',
  recipes: '/recipes',
  skills: '/skills',
  permission: '/permission',
  ConfigureProviders: '/configure-providers',
  extensions: '/extensions',
}

export type ViewName = keyof typeof viewPaths

const isView = (name: string): name is ViewName => Object.hasOwn(viewPaths, name)

/** A name that is no view, such as one from an extension, leads home. */
export const findViewPath = (name: string): string => (isView(name) ? viewPaths[name] : '/')
