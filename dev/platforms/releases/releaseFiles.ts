import { gzipSync } from 'node:zlib'
import { tar } from '../tar'

const programSize = 3_000_000

/** A program that tells its version and is as large as a small download. */
export function releasedProgram(version: string): Buffer {
  const program = Buffer.alloc(programSize, '#')
  program.write(`#!/bin/sh\necho "qem ${version}"\nexit\n`)
  return program
}

/** The archive of the command-line tool: one executable file. */
export const toolArchive = (version: string): Buffer =>
  gzipSync(tar([{ name: 'qem', content: releasedProgram(version) }]))
