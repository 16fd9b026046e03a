/** Page on which the user drags a rectangle. Its global `selection` resolves to that or null. */
const html = `<!doctype html>
<meta charset="utf-8">
<style>
  html, body { height: 100%; margin: 0; overflow: hidden; background: transparent; cursor: crosshair; user-select: none }
  #hint { position: fixed; top: 18px; left: 50%; transform: translateX(-50%); padding: 6px 12px; border-radius: 8px;
    background: rgb(0 0 0 / 72%); color: #fff; font: 12px system-ui, sans-serif; pointer-events: none }
  #frame { position: fixed; box-sizing: border-box; border: 1px solid #4c9ffe; box-shadow: 0 0 0 100vmax rgb(0 0 0 / 34%);
    pointer-events: none }
</style>
<div id="hint">拖动选择截图区域 · Esc 取消 (drag to select · Esc to cancel)</div>
<div id="frame" hidden></div>
<script>
  function showPicture(address) {
    document.body.style.background = '#000 url(' + address + ') center / contain no-repeat'
  }
  var selection = new Promise((select) => {
    const smallest = 4
    const frame = document.getElementById('frame')
    let start
    const regionTo = ({ clientX, clientY }) => ({
      x: Math.min(start.x, clientX),
      y: Math.min(start.y, clientY),
      width: Math.abs(clientX - start.x),
      height: Math.abs(clientY - start.y),
    })
    addEventListener('mousedown', (event) => {
      if (event.button !== 0) return select(null)
      start = { x: event.clientX, y: event.clientY }
    })
    addEventListener('mousemove', (event) => {
      if (!start) return
      for (const [side, length] of Object.entries(regionTo(event))) {
        frame.style[{ x: 'left', y: 'top' }[side] ?? side] = length + 'px'
      }
      frame.hidden = false
    })
    addEventListener('mouseup', (event) => {
      if (!start || event.button !== 0) return
      const region = regionTo(event)
      select(Math.min(region.width, region.height) < smallest ? null : region)
    })
    addEventListener('keydown', ({ key }) => key === 'Escape' && select(null))
    addEventListener('contextmenu', (event) => {
      event.preventDefault()
      select(null)
    })
  })
</script>`

/**
 * The markup has to be encoded, since a bare `#`, as in its colours and ids, would start the
 * address's fragment and cut the page off. Scripts run in the page can reach `selection` and
 * `showPicture` because both are globals. The promise keeps its first result, so later clicks or
 * keys change nothing. Regions are in CSS pixels from the page's top left corner, and dragging
 * backwards works: from (50, 80) to (20, 100) gives x 20, y 80, width 30, height 20. A drag less
 * than 4 pixels wide or high counts as cancelled.
 */
export const overlayPage = `data:text/html;charset=utf-8,${encodeURIComponent(html)}`
