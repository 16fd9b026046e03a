type TextDirection = 'rtl' | 'ltr'

const rightToLeft =
  '0590-05FF 061B-061C 061F-064A 066E-066F 0671-06D3 06E5-06E6 06FA-06FC 06FF-06FF 0700-082F ' +
  '0840-085F 0870-08FF FB1D-FDFF FE70-FEFF'
const leftToRight =
  '0041-005A 0061-007A 00C0-024F 0370-058F 0900-0EFF 10A0-10FF 1E00-1FFF 3040-30FF 3400-4DBF ' +
  '4E00-9FFF AC00-D7AF F900-FAFF'

/** Direction of each UTF-16 code unit: 1 for ltr, 2 for rtl, 0 for neither. */
const directions = new Uint8Array(0x10000)

function setDirection(ranges: string, direction: number) {
  for (const range of ranges.split(' ')) {
    const [first = 0, last = 0] = range.split('-').map((unit) => Number.parseInt(unit, 16))
    directions.fill(direction, first, last + 1)
  }
}
setDirection(leftToRight, 1)
setDirection(rightToLeft, 2)

/** Direction of most letters in a text. Undefined if it has no letters with a direction. */
export function detectTextDirection(text = ''): TextDirection | undefined {
  let left = 0
  let right = 0
  for (let index = 0; index < text.length; index++) {
    const direction = directions[text.charCodeAt(index)]
    if (direction === 1) left++
    else if (direction === 2) right++
  }
  if (left === 0 && right === 0) return undefined
  return right > left ? 'rtl' : 'ltr'
}
