import { onPhone } from './runtime'

export interface FileRequest {
  url: string
  /** The ending of the file's name: systems choose the viewer by it. */
  type: 'xls' | 'pdf' | 'jpg'
  header?: Record<string, string>
  /** Sent as JSON by POST. */
  body?: object
}

/** The browser's saved files. */
const saved: string[] = []

/** Downloads a file and keeps it until the user clears the saved files; fails when the server answers with a message instead. */
export function download(request: FileRequest): Promise<string> {
  return onPhone ? downloadOnPhone(request) : downloadInBrowser(request)
}

/** Shows a saved file in the system's viewer. */
export async function openFile(filePath: string) {
  if (onPhone)
    await uni.openDocument({ filePath, showMenu: true })
  else
    handOver(filePath)
}

/** Removes all saved files; returns how many there were. */
export async function clearSavedFiles(): Promise<number> {
  if (!onPhone)
    return saved.splice(0).map(URL.revokeObjectURL).length
  const { fileList } = await uni.getSavedFileList()
  await Promise.allSettled(fileList.map(({ filePath }) => uni.removeSavedFile({ filePath })))
  return fileList.length
}

/** Hands a file to the browser's downloads. A picture from a canvas has no name of its own. */
export function handOver(path: string) {
  const link = document.createElement('a')
  link.href = path
  link.download = path.startsWith('data:') ? `${Date.now()}.jpg` : path.split('/').pop()!
  link.click()
}

function downloadOnPhone({ url, type, header, body }: FileRequest): Promise<string> {
  return new Promise((resolve, reject) => {
    // The folder that the runtime lists as saved files.
    const filename = `_doc/uniapp_save/${Date.now()}.${type}`
    const task = plus.downloader.createDownload(url, { filename, retry: 0, ...(body && { method: 'POST', data: JSON.stringify(body) }) }, (file, status) => {
      if (status === 200 && !isMessage(file.getResponseHeader('Content-Type')))
        resolve(file.filename!)
      else
        reject(new Error(`download:fail ${status}`))
    })
    Object.entries(headers(header, body)).forEach(([name, value]) => task.setRequestHeader(name, value))
    task.start()
  })
}

async function downloadInBrowser({ url, type, header, body }: FileRequest): Promise<string> {
  const reply = await fetch(url, { headers: headers(header, body), ...(body && { method: 'POST', body: JSON.stringify(body) }) })
    .catch(error => Promise.reject(new Error(`download:fail ${error}`)))
  if (reply.status !== 200 || isMessage(reply.headers.get('Content-Type')))
    throw new Error(`download:fail ${reply.status}`)
  // The part after "#" names the file, and the address works as before.
  const path = `${URL.createObjectURL(await reply.blob())}#/${Date.now()}.${type}`
  saved.push(path)
  return path
}

function headers(header?: Record<string, string>, body?: object): Record<string, string> {
  return { ...header, ...(body && { 'Content-Type': 'application/json' }) }
}

function isMessage(contentType?: string | null): boolean {
  return contentType?.includes('json') ?? false
}

/** A local file's content in Base64, and its size in bytes. */
export async function readBase64(path: string): Promise<{ base64: string, size: number }> {
  const file = onPhone ? await phoneFile(path) : await (await fetch(path)).blob()
  const reader = onPhone ? new (plus.io.FileReader as unknown as typeof FileReader)() : new FileReader()
  const address = await new Promise<string>((resolve, reject) => {
    reader.onload = ({ target }) => resolve(String(target!.result))
    reader.onerror = reject
    reader.readAsDataURL(file)
  })
  return { base64: address.slice(address.indexOf(',') + 1), size: file.size }
}

/** The phone's files and file reader have the same interface as the browser's. */
function phoneFile(path: string): Promise<Blob> {
  return new Promise((resolve, reject) => plus.io.resolveLocalFileSystemURL(
    path,
    entry => (entry as unknown as FileSystemFileEntry).file(resolve, reject),
    reject,
  ))
}
