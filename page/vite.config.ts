import { fileURLToPath } from 'node:url'
import tailwindcss from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import { defineConfig, type Plugin } from 'vite'

/** Preloads the page's second script, which is otherwise only requested once the first one runs. */
const preloadAppRoot: Plugin = {
  name: 'preload-app-root',
  transformIndexHtml(_html, { bundle = {} }) {
    const [file] = Object.values(bundle).filter(({ name }) => name === 'AppRoot')
    if (!file) return []
    const attrs = { rel: 'modulepreload', crossorigin: true, href: `./${file.fileName}` }
    return [{ tag: 'link', attrs, injectTo: 'head' }]
  },
}

export default defineConfig(({ command }) => {
  // Vitest sets another value, but its tests through real windows need the production page.
  if (command === 'build') process.env.NODE_ENV = 'production'
  return {
    root: fileURLToPath(new URL('.', import.meta.url)),
    // Relative URLs, as windows load the page from a `file:` address.
    base: './',
    plugins: [react(), tailwindcss(), preloadAppRoot],
    build: { target: 'chrome140', chunkSizeWarningLimit: 2000 },
  }
})
