import { gzipSync } from 'node:zlib'
import { tar } from '../tar'

const programSize = 3_000_000

/** A program that prints its version, padded to the size of a small download. */
export function releasedProgram(version: string): Buffer {
  const program = Buffer.alloc(programSize, '#')
  program.write(`#!/bin/sh\necho "qem ${version}"\nexit\n`)
  return program
}

/** The archive of the command-line tool: one executable file. */
export const toolArchive = (version: string): Buffer =>
  gzipSync(tar([{ name: 'qem', content: releasedProgram(version) }]))
