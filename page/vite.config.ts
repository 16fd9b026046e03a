import { fileURLToPath } from 'node:url'
import tailwindcss from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'

export default defineConfig(() => {
  // Tests build the application too, and then get the one that users get.
  process.env.NODE_ENV = 'production'
  return {
    root: fileURLToPath(new URL('.', import.meta.url)),
    // Windows load the page from a file: address.
    base: './',
    plugins: [react(), tailwindcss()],
    build: { target: 'chrome140', chunkSizeWarningLimit: 2000 },
  }
})
