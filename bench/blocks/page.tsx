import '../../page/ui/styles.css'
import { createRoot, type Root } from 'react-dom/client'
import { IntlProvider } from 'react-intl'
import { MarkdownContent } from '../../page/chat/markdown/MarkdownContent'
import { ThrottledMarkdown } from '../../page/chat/messages/assistant/ThrottledMarkdown'
import { applyThemeTokens } from '../../page/ui/theme/applyThemeTokens'
import { blocks } from './blocks'

const chunkLength = 200
const chunksInASecond = 50

const container = document.getElementById('root')
if (!container) throw new Error('The page has no element to mount in')
let root: Root
let text = ''

const nextFrame = () => new Promise(requestAnimationFrame)
const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

function show(length: number, isStreaming?: boolean) {
  const content = text.slice(0, length)
  root.render(
    <IntlProvider locale="en-US" defaultLocale="en-US">
      {isStreaming === undefined ? (
        <MarkdownContent content={content} isGrowing={length < text.length} />
      ) : (
        <ThrottledMarkdown ref={null} content={content} isStreaming={isStreaming} />
      )}
    </IntlProvider>,
  )
}

const bench = {
  mount(name: keyof typeof blocks, length: number) {
    text = blocks[name](length)
    root = createRoot(container)
  },

  /** Draws one chunk a frame and scrolls along with the reply's end. */
  async draw(from: number, to: number) {
    for (let length = from + chunkLength; length <= to; length += chunkLength) {
      show(length)
      await nextFrame()
      container.scrollTop = container.scrollHeight
      await nextFrame()
    }
  },

  /** Streams the reply as fast as a fast model would; the page decides when it draws. */
  async receive(from: number, seconds: number) {
    const start = performance.now()
    let length = from
    while (performance.now() - start < seconds * 1000) {
      const chunks = Math.floor(((performance.now() - start) / 1000) * chunksInASecond)
      length = from + chunks * chunkLength
      show(length, true)
      await pause(1000 / chunksInASecond)
    }
    return length
  },

  /** Ends the reply. Throws unless all of its text shows at once. */
  async finish(length: number, isThrottled: boolean) {
    show(length, isThrottled ? false : undefined)
    await nextFrame()
    await nextFrame()
    const letters = (value: string) => value.replace(/[^\p{L}\p{N}]/gu, '')
    const isComplete = letters(container.textContent).endsWith(
      letters(text.slice(0, length)).slice(-20),
    )
    root.unmount()
    if (!isComplete) throw new Error('The end of the reply does not show')
  },
}
Object.assign(window, { bench })
applyThemeTokens('light')
