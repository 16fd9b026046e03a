const section = (number: number) => `## Step ${number}: move the session records

The **service layer** still reads the old records, so \`readSession(${number})\` has to go through the *new* store first. See [the guide](https://example.com/guide/${number}) for the order of the steps, and keep in mind that a record without an owner belongs to nobody.

Every caller gets the same answer as before. What changes is where the answer comes from, and how long it takes until the first one is there:

- Records of today are read from memory
- Older ones come from \`archive/${number}.json\`, which is **compressed**
  - a missing file is no error
  - a broken one is reported once
- Whatever is deleted stays deleted

\`\`\`typescript
/** Reads a session, from memory if it is there. */
export async function readSession(id: number): Promise<Session | undefined> {
  const known = sessions.get(id)
  if (known) return known
  const text = await readFile(\`archive/\${id}.json\`, 'utf8') // may fail
  const session = parseSession(JSON.parse(text), { strict: true, version: ${number} })
  sessions.set(id, session)
  return session
}
\`\`\`

| Module | Owner | Status | Notes |
|---|---|---:|---|
| \`session\` | Ann | 100 % | Nothing left to do here |
| \`composer\` | Bo | ${number} % | Waits for the *new* queue |
| \`voice\` | Cy | 0 % | Starts when both are done |

1. Run the tests of the store
2. Compare the counts: before and after they must be **equal**
3. Remove the old reader

`

const length = 100_000

export const reply = Array.from({ length: 100 }, (_, index) => section(index + 1))
  .join('')
  .slice(0, length)
