export interface SkillTexts {
  name: string
  description: string
  content: string
}

/** Parses a SKILL.md file. Skills without a name are named after their file or folder. */
export function parseSkillMarkdown(text: string, path: string): SkillTexts {
  const [, header = '', body = text] =
    /^\uFEFF?---\r?\n([\s\S]*?)\r?\n---(?:\r?\n)?([\s\S]*)$/.exec(text) ?? []
  return {
    name: readValue(header, 'name') || nameAfterPath(path),
    description: readValue(header, 'description'),
    content: body,
  }
}

/** Reads a header field without a YAML parser, which would reject descriptions with colons. */
function readValue(header: string, key: string): string {
  const [, first = '', indented = ''] =
    new RegExp(`^${key}:(.*)((?:\\r?\\n(?:[ \\t].*)?)*)`, 'm').exec(header) ?? []
  const blockMark = /^\s*[|>][-+\d]*\s*$/
  const lines = [first.replace(blockMark, ''), ...indented.split('\n')]
  const value = lines.map((line) => line.trim()).filter(Boolean)
  return value.join(' ').replace(/^["']|["']$/g, '')
}

function nameAfterPath(path: string): string {
  const [folder = '', file = ''] = ['', ...path.split(/[\\/]/).filter(Boolean)].slice(-2)
  const name = file.replace(/\.md$/i, '')
  return name.toLowerCase() === 'skill' ? folder : name
}
