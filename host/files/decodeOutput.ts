import { decodeText } from './decodeText'

/** Older encodings in which Windows' own programs write, by the system's language. */
const encodings = { 'zh-TW': 'big5', zh: 'gbk', ja: 'shift_jis', ko: 'euc-kr' }

/** Encoding of programs that don't write UTF-8. Undefined for other languages and systems. */
export function systemEncoding(locale: string, platform = process.platform): string | undefined {
  const language = Object.keys(encodings).find((language) => locale.startsWith(language))
  return platform === 'win32' ? encodings[language as keyof typeof encodings] : undefined
}

/**
 * Splits what programs have printed into lines, and decodes each by itself, because several programs
 * may have written them. None of these encodings uses the line feed's byte within a character.
 */
export function decodeOutput(bytes: Buffer, encoding?: string): string[] {
  return bytes
    .toString('latin1')
    .split(/\r?\n/)
    .map((line) => decodeLine(Buffer.from(line, 'latin1'), encoding))
}

function decodeLine(line: Buffer, encoding?: string): string {
  try {
    return decodeText(line)
  } catch {
    return decodeBy(encoding, line)
  }
}

/** Electron may lack some of Node's encodings. The rest of the line is still useful then. */
function decodeBy(encoding: string | undefined, line: Buffer): string {
  try {
    return new TextDecoder(encoding).decode(line)
  } catch {
    return line.toString()
  }
}
