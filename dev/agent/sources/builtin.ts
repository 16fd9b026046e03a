import type { Source } from '../../../protocol/records/sources'

export const builtinSkills: Source[] = [
  {
    type: 'builtinSkill',
    name: 'qem-help',
    description: 'Answers questions about Qem itself',
    content: 'Answer from the documentation. Say so when it does not tell.',
    path: 'builtin:qem-help',
    global: true,
    writable: false,
  },
]
