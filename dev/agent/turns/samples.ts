/*
 * Holds ready-made content for scripted turns: a picture, a long Markdown reply and a
 * self-contained MCP app. The picture and the app already have the shape of the image and app
 * actions, so they fit into a step unchanged. The app's script sends ui/initialize first; when the
 * answer with the id "start" arrives, it adopts the host's theme, reports that it is initialized
 * and sends its size. Its second button posts the current count as a user message over the same
 * channel.
 */
import type { Actions } from './steps'

/**
 * The image action takes base64, so the SVG source is encoded here. The player spreads this object
 * into an image content block, which therefore gets exactly these two fields.
 */
export const sampleImage: Actions['image'] = {
  mimeType: 'image/svg+xml',
  data: Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="320" height="200">
  <rect width="320" height="200" fill="#1d4ed8"/>
  <circle cx="250" cy="55" r="28" fill="#fde047"/>
  <path d="M0 200 110 80l70 75 50-50 90 95z" fill="#0f766e"/>
</svg>`).toString('base64'),
}

/**
 * In this template literal, backticks, backslashes and the dollar sign of a literal placeholder
 * must be escaped, or the sample code and the formula would break. The expression at the end does
 * run: it appends six headed paragraphs, Part 1 to Part 6, which make the reply long enough to
 * scroll.
 */
export const longReply = `# A long answer

It has several parts, so that you can see how each of them looks.

## Lists

1. Numbered items come first.
2. They may have parts:
   - one,
   - *another one*,
   - and a [link](https://example.com).
3. Then they go on.

- [x] done
- [ ] to do

## Code

Call \`greet\` with a name:

\`\`\`ts
export function greet(name: string): string {
  return \`Hello, \${name}!\`
}
\`\`\`

## A table

| Month | Orders | Revenue |
|---|---:|---:|
| January | 120 | 4,300 € |
| February | 98 | 3,900 € |
| March | 143 | 5,120 € |

## Maths

The roots of $ax^2 + bx + c = 0$ are

$$x = \\frac{-b \\pm \\sqrt{b^2 - 4ac}}{2a}$$

> A quotation closes the tour.

${Array.from(
  { length: 6 },
  (_, part) => `### Part ${part + 1}

This paragraph is here to be scrolled past. It says nothing new, but it says it in whole sentences, as answers do when somebody has asked for all the details at once.
`,
).join('\n')}`

/** An MCP app that talks to its window over the MCP Apps protocol. */
export const sampleApp: Actions['app'] = {
  name: 'counter',
  html: `<!doctype html>
<html>
<head><meta charset="utf-8"><title>counter</title>
<meta name="description" content="Counts and tells the conversation">
<style>:root { color-scheme: light dark } body { display: flow-root; font: 16px system-ui; margin: 0; padding: 16px } button { font: inherit }</style></head>
<body>
<p>Count: <output id="count">0</output></p>
<button id="more">One more</button> <button id="tell">Tell the conversation</button>
<script>
  const count = document.getElementById('count')
  const send = (message) => parent.postMessage({ jsonrpc: '2.0', ...message }, '*')
  document.getElementById('more').onclick = () => { count.value = Number(count.value) + 1 }
  document.getElementById('tell').onclick = () => send({
    id: 'tell-' + Date.now(), method: 'ui/message',
    params: { role: 'user', content: [{ type: 'text', text: 'The count is ' + count.value }] },
  })
  const follow = ({ theme }) => { if (theme) document.documentElement.style.colorScheme = theme }
  addEventListener('message', ({ data }) => {
    if (data?.method === 'ui/notifications/host-context-changed') follow(data.params)
    if (data?.id !== 'start') return
    follow(data.result.hostContext)
    send({ method: 'ui/notifications/initialized', params: {} })
    const { width, height } = document.body.getBoundingClientRect()
    send({ method: 'ui/notifications/size-changed', params: { width, height } })
  })
  send({ id: 'start', method: 'ui/initialize', params: {
    protocolVersion: '2026-01-26', appInfo: { name: 'counter', version: '1.0.0' },
    appCapabilities: { availableDisplayModes: ['inline', 'fullscreen', 'pip'] },
  } })
</script>
</body>
</html>
`,
}
