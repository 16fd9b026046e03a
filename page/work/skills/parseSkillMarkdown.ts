export interface SkillTexts {
  name: string
  description: string
  content: string
}

/** Reads a SKILL.md file. One without a name is called like its file, or like the folder it is in. */
export function parseSkillMarkdown(text: string, path: string): SkillTexts {
  const [, header = '', body = text] =
    /^\uFEFF?---\r?\n([\s\S]*?)\r?\n---(?:\r?\n)?([\s\S]*)$/.exec(text) ?? []
  return {
    name: readValue(header, 'name') || nameAfterPath(path),
    description: readValue(header, 'description'),
    content: body,
  }
}

/** Not by a YAML parser, which would refuse the colons in many a description. */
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
