import { gzipSync } from 'node:zlib'
import { adapterScript } from '../../../dev/platforms/aqo/adapters/adapterScript'

/** Member of an archive. Type "0" is a file, "2" a link, "L" the long name of the next member. */
export interface Member {
  name: string
  text?: string
  type?: string
  prefix?: string
}

export const tar = (members: Member[]): Buffer =>
  Buffer.concat([
    ...members.flatMap(({ name, text = '', type = '0', prefix = '' }) => {
      const data = Buffer.from(text)
      const header = Buffer.alloc(512)
      header.write(name, 0, 100)
      header.write(`${data.length.toString(8).padStart(11, '0')}\0`, 124)
      header.write(type, 156)
      header.write(prefix, 345)
      return [header, data, Buffer.alloc((512 - (data.length % 512)) % 512)]
    }),
    Buffer.alloc(1024),
  ])

export const tarball = (members: Member[]): Buffer => gzipSync(tar(members))

/** Smallest valid content of an adapter's package. */
export const adapterFiles = (name: string, version: string): Member[] => [
  { name: 'package/package.json', text: JSON.stringify({ name, version }) },
  { name: 'package/server.js', text: adapterScript({ name, version }) },
]
