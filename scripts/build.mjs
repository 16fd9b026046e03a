// Bundles the application into out/<hash of the sources>/. What is already there is used as it is,
// so a running window never loses the files it still loads from.
import { createHash } from 'node:crypto'
import {
  chmodSync,
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  realpathSync,
  renameSync,
  rmSync,
  statSync,
  utimesSync,
  writeFileSync,
} from 'node:fs'
import { join, relative } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const out = join(root, 'out')
const programSources = ['bridge', 'dev', 'host', 'protocol']
const pageSources = ['catalogues', 'page']
/** Made by the build out of the other sources. */
const compiledCatalogues = join(root, 'catalogues', 'compiled')
/** Windows of an earlier build may still be open. */
const buildsKept = 10

function sourceFiles(folder) {
  if (!existsSync(folder)) return []
  return readdirSync(folder, { withFileTypes: true, recursive: true })
    .filter((entry) => entry.isFile() && !/\.(test\.tsx?|md)$/.test(entry.name))
    .map((entry) => join(entry.parentPath, entry.name))
    .filter((file) => !file.startsWith(compiledCatalogues))
    .sort()
}

function hashSources(sources) {
  const hash = createHash('sha256')
  const files = sources.flatMap((folder) => sourceFiles(join(root, folder)))
  const settings = ['package.json', 'package-lock.json', 'scripts/build.mjs']
  for (const file of [...files, ...settings.map((name) => join(root, name))]) {
    hash.update(relative(root, file)).update('\0').update(readFileSync(file)).update('\0')
  }
  return hash.digest('hex').slice(0, 12)
}

async function bundleNodePrograms(folder) {
  const { build } = await import('rolldown')
  const program = (input, file, output = {}) => ({
    input: join(root, input),
    platform: 'node',
    external: ['electron', 'bufferutil', 'utf-8-validate'],
    output: { file: join(folder, file), format: 'cjs', sourcemap: true, ...output },
    logLevel: 'warn',
  })
  await build([
    program('host/main.ts', 'host/main.cjs'),
    program('bridge/preload.ts', 'host/preload.cjs'),
    program('dev/desktop/register.ts', 'dev/desktop.cjs'),
    program('dev/agent/main.ts', 'dev/qem', { banner: '#!/usr/bin/env node' }),
    program('dev/platforms/main.ts', 'dev/platforms.cjs'),
  ])
  chmodSync(join(folder, 'dev/qem'), 0o755)
}

async function bundlePage(folder) {
  const { build } = await import('vite')
  const { compileCatalogues } = await import('../catalogues/compile.mjs')
  compileCatalogues()
  await build({
    configFile: join(root, 'page/vite.config.ts'),
    logLevel: 'warn',
    build: { outDir: join(folder, 'page'), emptyOutDir: true },
  })
}

function writeManifest(folder) {
  const manifest = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'))
  const { name, productName, appId, version, description } = manifest
  const program = {
    name,
    productName,
    version,
    description,
    main: 'host/main.cjs',
    // By this name Linux desktops know whose windows, badges and global shortcuts these are.
    desktopName: `${appId}.desktop`,
  }
  writeFileSync(join(folder, 'package.json'), JSON.stringify(program, null, 2))
}

function removeOldBuilds() {
  const builds = readdirSync(out)
    .map((name) => join(out, name))
    // Another build may remove its unfinished folder at this moment.
    .map((path) => ({ path, used: statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0 }))
    .sort((a, b) => b.used - a.used)
  for (const { path } of builds.slice(buildsKept)) rmSync(path, { recursive: true, force: true })
}

async function buildFrom(sources, bundles) {
  const folder = join(out, hashSources(sources))
  if (!existsSync(folder)) {
    console.log('Building Qem…')
    const unfinished = `${folder}.${process.pid}`
    mkdirSync(unfinished, { recursive: true })
    try {
      await Promise.all(bundles.map((bundle) => bundle(unfinished)))
      cpSync(join(root, 'host/resources'), join(unfinished, 'host'), { recursive: true })
      writeManifest(unfinished)
      if (!existsSync(folder)) renameSync(unfinished, folder)
    } finally {
      rmSync(unfinished, { recursive: true, force: true })
    }
  }
  const now = new Date()
  utimesSync(folder, now, now)
  removeOldBuilds()
  return folder
}

/** Builds the application for production if its sources changed. Answers its folder. */
export const build = () =>
  buildFrom([...programSources, ...pageSources], [bundleNodePrograms, bundlePage])

/** The same without the page, which a development start serves from its sources. */
export const buildPrograms = () => buildFrom(programSources, [bundleNodePrograms])

const startedScript = process.argv[1] && realpathSync(process.argv[1])
if (startedScript === fileURLToPath(import.meta.url)) console.log(await build())
