import { companyName } from './grantText'

const red = '#E60012'
const face = 'Songti SC, STSong, serif'
const centre = 100

/** Letters along the upper arc of a circle, each rotated to stand on it. */
function certificateArcText(text: string, radius: number, fontSize: number, colour: string) {
  const letters = [...text]
  const span = Math.min(200, 16 * letters.length)
  return letters
    .map((letter, index) => {
      const angle = -span / 2 + ((index + 0.5) * span) / letters.length
      const turn = (angle * Math.PI) / 180
      const x = (centre + radius * Math.sin(turn)).toFixed(2)
      const y = (centre - radius * Math.cos(turn)).toFixed(2)
      const place = `x="${x}" y="${y}" transform="rotate(${angle.toFixed(2)} ${x} ${y})"`
      return `<text ${place} font-size="${fontSize}" font-weight="600" fill="${colour}">${letter}</text>`
    })
    .join('')
}

function certificateStarPath(cx: number, cy: number, radius: number): string {
  const points = Array.from({ length: 10 }, (_, index) => {
    const turn = (index * 36 * Math.PI) / 180
    const reach = index % 2 === 0 ? radius : radius * 0.382
    return `${(cx + reach * Math.sin(turn)).toFixed(2)} ${(cy - reach * Math.cos(turn)).toFixed(2)}`
  })
  return `M${points.join('L')}Z`
}

/** The company's seal as an SVG. `label` names the seal's purpose. */
export const certificateSeal = (label: string): string =>
  `<svg class="seal" viewBox="0 0 200 200" font-family="${face}" text-anchor="middle" dominant-baseline="central">
  <circle cx="${centre}" cy="${centre}" r="94" fill="none" stroke="${red}" stroke-width="5.5"/>
  ${certificateArcText(companyName, 69, 21, red)}
  <path d="${certificateStarPath(centre, 94, 36)}" fill="${red}"/>
  <text x="${centre}" y="153" font-size="19" font-weight="700" letter-spacing="4" fill="${red}">${label}</text>
</svg>`
