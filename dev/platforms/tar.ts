interface File {
  name: string
  content: Buffer
}

/** Creates a tar archive of executable files. */
export const tar = (files: File[]): Buffer =>
  Buffer.concat([...files.flatMap(toMember), Buffer.alloc(1024)])

function toMember({ name, content }: File): Buffer[] {
  const header = Buffer.alloc(512)
  const write = (text: string, position: number) => header.write(text, position, 'latin1')
  write(name, 0)
  write('0000755\0', 100)
  write(`${content.length.toString(8).padStart(11, '0')}\0`, 124)
  write('ustar\u000000', 257)
  // The checksum is computed with blanks in its own field.
  write(' '.repeat(8), 148)
  const checksum = header.reduce((sum, byte) => sum + byte, 0)
  write(`${checksum.toString(8).padStart(6, '0')}\0`, 148)
  return [header, content, Buffer.alloc(-content.length & 511)]
}
