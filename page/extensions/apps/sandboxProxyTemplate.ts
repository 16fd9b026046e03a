/**
 * The sandbox page between a window and an MCP app. The host serves it with the app's content
 * security policy filled in. The page uploads the app's HTML to the host, loads it from there in an
 * inner iframe, and relays messages between that iframe and the window. Before each message of the
 * app it reports whether the user has just clicked or typed in it.
 */
export const sandboxProxyTemplate = `<!doctype html>
<html>
<head>
<meta charset="utf-8">
<meta name="referrer" content="no-referrer">
<meta name="color-scheme" content="light dark">
<meta http-equiv="Content-Security-Policy" content="{{OUTER_CSP}}">
<title>MCP App Sandbox</title>
<style>
  html, body { margin: 0; padding: 0; width: 100%; height: 100%; overflow: hidden }
  iframe { width: 100%; height: 100%; border: 0; background: transparent }
</style>
</head>
<body>
<script>
  const permissions = {
    camera: 'camera', microphone: 'microphone', geolocation: 'geolocation',
    clipboardWrite: 'clipboard-write',
  }
  const base = location.origin + location.pathname.split('/mcp-app-proxy').slice(0, -1).join('/mcp-app-proxy')
  let scheme = 'light dark'
  let guest

  function paint() {
    for (const element of [document.documentElement, document.body, guest]) {
      if (element) element.style.colorScheme = scheme
    }
  }

  async function store(html) {
    const answer = await fetch(base + '/mcp-app-guest', {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({
        secret: new URLSearchParams(location.search).get('secret') ?? '',
        html,
        csp: document.querySelector('meta[http-equiv]')?.content ?? '',
      }),
    })
    if (!answer.ok) throw new Error('Failed to store guest HTML: ' + answer.status)
    const { guestUrl } = await answer.json()
    if (typeof guestUrl !== 'string') throw new Error('Guest URL missing from store response')
    return guestUrl
  }

  async function show({ html = '', permissions: asked = {} } = {}) {
    guest?.remove()
    const frame = guest = document.createElement('iframe')
    frame.sandbox = 'allow-scripts allow-same-origin allow-forms'
    frame.referrerPolicy = 'no-referrer'
    const allowed = Object.keys(permissions).filter((name) => asked?.[name])
    if (allowed.length > 0) frame.allow = allowed.map((name) => permissions[name]).join('; ')
    paint()
    try {
      const url = await store(html)
      // Another page has arrived during the upload and replaces this one.
      if (frame !== guest) return
      frame.src = url
      document.body.replaceChildren(frame)
    } catch (error) {
      if (frame !== guest) return
      guest = undefined
      console.error('Failed to store MCP app guest HTML:', error)
      const notice = document.createElement('div')
      notice.role = 'alert'
      notice.style.font = 'menu'
      notice.textContent = 'Unable to load MCP app sandbox.'
      document.body.replaceChildren(notice)
    }
  }

  // An app whose height follows its width can keep a needless scroll bar: it reports the height for
  // the width beside the bar, which is too low without the bar. So once the frame has the reported
  // height, the bar goes for a moment, and the app reports the height for its full width.
  let appHeight
  let fitted
  let timer
  function dropScrollBar() {
    const frame = guest
    const fit = innerWidth + 'x' + appHeight
    if (!frame || innerHeight !== appHeight || fit === fitted) return
    fitted = fit
    frame.scrolling = 'no'
    clearTimeout(timer)
    timer = setTimeout(() => { frame.scrolling = 'auto' }, 300)
  }
  addEventListener('resize', dropScrollBar)

  addEventListener('message', ({ source, data }) => {
    if (typeof data !== 'object' || data === null) return
    if (guest && source === guest.contentWindow) {
      if (data.method === 'ui/notifications/size-changed') {
        appHeight = data.params?.height
        dropScrollBar()
      }
      parent.postMessage(navigator.userActivation.isActive, '*')
      parent.postMessage(data, '*')
    }
    if (source !== parent) return
    if (data.method === 'ui/notifications/sandbox-resource-ready') {
      show(data.params)
      return
    }
    // The answer to the app's 'ui/initialize' holds the first theme, notifications the later ones.
    const isChange = data.method === 'ui/notifications/host-context-changed'
    const theme = (isChange ? data.params : data.result?.hostContext)?.theme
    if (/^(light|dark)$/.test(theme)) {
      scheme = theme
      paint()
    }
    guest?.contentWindow?.postMessage(data, '*')
  })

  paint()
  parent.postMessage(
    { jsonrpc: '2.0', method: 'ui/notifications/sandbox-proxy-ready', params: {} }, '*')
</script>
</body>
</html>
`
