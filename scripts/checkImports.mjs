// Checks that imports run one way: inside the page from `app` through the features, `shell` and
// `core` down to `ui`, and never between `host/` and `page/`.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative, resolve, sep } from 'node:path'

const layers = ['ui', 'core', 'shell', 'feature', 'app']

/**
 * Index of a page file's layer. Files directly in `page/` are the lowest: any layer may use them.
 */
function findLayer([folder, ...inner]) {
  if (inner.length === 0) return 0
  return layers.indexOf(layers.includes(folder) ? folder : 'feature')
}

function isAllowed(file, target) {
  const [from, ...source] = file.split(sep)
  const [to, ...goal] = target.split(sep)
  if (from === 'page' && to === 'page')
    return source.length === 1 || findLayer(goal) <= findLayer(source)
  return !(from === 'page' && to === 'host') && !(from === 'host' && to === 'page')
}

const importPattern = /(?:\bfrom|\bimport|\bimport\(|\bmock\()\s*['"](\.[^'"]+)['"]/g
const faults = ['host', 'page'].flatMap((top) =>
  readdirSync(top, { recursive: true })
    .filter((name) => /\.tsx?$/.test(name))
    .flatMap((name) => {
      const file = join(top, name)
      return [...readFileSync(file, 'utf8').matchAll(importPattern)]
        .map(([, path]) => relative('.', resolve(dirname(file), path)))
        .filter((target) => !isAllowed(file, target))
        .map((target) => `${file} must not import ${target}`)
    }),
)

for (const fault of faults) console.error(fault)
process.exit(faults.length > 0 ? 1 : 0)
