import type { ServerResponse } from 'node:http'
import type { World } from './world'
import { createReadStream, existsSync, readFileSync, statSync } from 'node:fs'
import { extname, join, normalize } from 'node:path'
import { drawArtwork } from './artwork'
import { withZone } from './clock'
import { webPage } from './webPages'

const TYPES: Record<string, string> = { '.html': 'text/html', '.js': 'text/javascript', '.css': 'text/css', '.svg': 'image/svg+xml', '.png': 'image/png', '.jpg': 'image/jpeg', '.ttf': 'font/ttf', '.json': 'application/json' }

/** Read before the first call: that takes seconds on a busy machine, in which no answer would come. */
const { icons }: { icons: Record<string, { body: string }> } = JSON.parse(readFileSync('node_modules/@iconify-json/noto/icons.json', 'utf8'))

/** Serves uploads, the demo's pictures (/pictures/NAME.svg), its web pages and the built app. */
export function sendFile(path: string, { files }: World, app: string | undefined, response: ServerResponse) {
  if (path === '/demo/blank')
    return response.writeHead(200, { 'Content-Type': TYPES['.html'] }).end()
  const upload = files.get(path)
  if (upload)
    return response.writeHead(200, { 'Content-Type': upload.type, 'Content-Length': upload.bytes.length }).end(upload.bytes)
  const drawn = path.startsWith('/pictures/') && picture(path.slice(10, -4))
  if (drawn)
    return response.writeHead(200, { 'Content-Type': TYPES['.svg'], 'Cache-Control': 'max-age=3600' }).end(drawn)
  const page = webPage(path)
  if (page)
    return response.writeHead(200, { 'Content-Type': TYPES['.html'] }).end(page)
  const name = app && join(app, normalize(path === '/' ? '/index.html' : path))
  if (!name || !existsSync(name) || !statSync(name).isFile())
    return response.writeHead(404, { 'Content-Type': TYPES['.json'] }).end(JSON.stringify({ path }))
  response.setHeader('Content-Type', TYPES[extname(name)] ?? 'application/octet-stream')
  if (extname(name) === '.html')
    return response.end(withZone(readFileSync(name, 'utf8')))
  createReadStream(name).pipe(response)
}

/** `air` is the space around the icon, which itself is 128 wide. */
function picture(name: string, air = 32): string | undefined {
  const icon = icons[name]
  return icon ? `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${-air} ${-air} ${128 + 2 * air} ${128 + 2 * air}">${icon.body}</svg>` : drawArtwork(name, icon => picture(icon, 0))
}
