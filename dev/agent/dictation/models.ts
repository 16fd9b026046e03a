import { join } from 'node:path'
import { z } from 'zod'
import type { DownloadProgress, LocalWhisperModel } from '../../../protocol/records/dictation'
import { dataFolder } from '../state/folders'
import { recordFile } from '../state/recordFile'

// Simulates downloads: a model "arrives" after some seconds, and only its name is stored.

const downloadMs = 4000
const megabyte = 1024 * 1024

const models = [
  { id: 'tiny', label: 'Tiny', description: 'Fastest, for short notes', sizeMb: 75 },
  { id: 'base', label: 'Base', description: 'Good for everyday dictation', sizeMb: 142 },
  { id: 'small', label: 'Small', description: 'More exact, slower', sizeMb: 466 },
]

const downloaded = recordFile(join(dataFolder, 'voice_models.json'), z.array(z.string()), [])
const downloads = new Map<string, { started: number; timer: NodeJS.Timeout }>()

function findModel(id: string) {
  const model = models.find((candidate) => candidate.id === id)
  if (!model) throw new Error(`There is no voice model "${id}"`)
  return model
}

export function listVoiceModels(): LocalWhisperModel[] {
  const present = downloaded.read()
  return models.map((model) => ({
    ...model,
    downloaded: present.includes(model.id),
    downloadInProgress: downloads.has(model.id),
    recommended: model.id === 'base',
  }))
}

export function startDownload(id: string): void {
  findModel(id)
  if (downloads.has(id)) return
  const timer = setTimeout(() => {
    downloads.delete(id)
    downloaded.change((present) => {
      if (!present.includes(id)) present.push(id)
    })
  }, downloadMs)
  downloads.set(id, { started: Date.now(), timer })
}

export function downloadProgress(id: string): DownloadProgress | null {
  const totalBytes = findModel(id).sizeMb * megabyte
  const download = downloads.get(id)
  if (!download && !downloaded.read().includes(id)) return null
  const share = download ? Math.min((Date.now() - download.started) / downloadMs, 1) : 1
  return {
    bytesDownloaded: Math.floor(totalBytes * share),
    totalBytes,
    progressPercent: share * 100,
    status: download ? 'downloading' : 'completed',
  }
}

export function cancelDownload(id: string): void {
  clearTimeout(downloads.get(id)?.timer)
  downloads.delete(id)
}

export function deleteModel(id: string): void {
  downloaded.change((present) => {
    const position = present.indexOf(id)
    if (position < 0) throw new Error(`The voice model "${id}" is not here`)
    present.splice(position, 1)
  })
}
