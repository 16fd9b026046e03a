import { gzipSync } from 'node:zlib'

const programSize = 3_000_000

/** A program that tells its version and is as large as a small download. */
export function releasedProgram(version: string): Buffer {
  const program = Buffer.alloc(programSize, '#')
  program.write(`#!/bin/sh\necho "qem ${version}"\nexit\n`)
  return program
}

/** The archive of the command-line tool: one executable file. */
export const toolArchive = (version: string): Buffer =>
  gzipSync(tar('qem', releasedProgram(version)))

function tar(name: string, content: Buffer): Buffer {
  const header = Buffer.alloc(512)
  const write = (text: string, position: number) => header.write(text, position, 'latin1')
  write(name, 0)
  write('0000755\0', 100)
  write(`${content.length.toString(8).padStart(11, '0')}\0`, 124)
  write('ustar\u000000', 257)
  // The checksum counts itself as blanks.
  write(' '.repeat(8), 148)
  const checksum = header.reduce((sum, byte) => sum + byte, 0)
  write(`${checksum.toString(8).padStart(6, '0')}\0`, 148)
  return Buffer.concat([header, content, Buffer.alloc(-content.length & 511), Buffer.alloc(1024)])
}
