/** Paths of the screens that can be opened by name. */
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

/** Unknown names, such as one from an extension, lead to the home screen. */
export const findViewPath = (name: string): string => (isView(name) ? viewPaths[name] : '/')
