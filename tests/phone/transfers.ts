import type { Device, Listener, Phone } from './shell'
import { Buffer } from 'node:buffer'
import { readFileSync, statSync } from 'node:fs'
import { basename, resolve } from 'node:path'
import { APP, device, lenient } from './device'

type Completed = (task: object, status: number) => void
interface Options { timeout?: number, filename?: string, method?: string, data?: string }

const absolute = device(resolve(APP)).io.convertLocalFileSystemURL

/** The status of a transfer that has broken or got no answer in time. */
const FAILED = 0

/** Uploads, downloads, the album and the camera, whose pictures are files of this machine. */
export class Transfers implements Device {
  /** What the user picks in the album; the first of them is also what the camera takes. */
  pictures = [`file://${resolve(APP)}/static/app/icons/192.png`]
  /** The files that the app has loaded into its own folder, by path. */
  private readonly files = new Map<string, Buffer>()

  readonly plus = {
    uploader: { createUpload: (url: string, options: Options, completed: Completed) => this.upload(url, options, completed) },
    downloader: { createDownload: (url: string, options: Options, completed: Completed) => this.download(url, options, completed) },
    gallery: { pick: (picked: Listener, _failed: Listener) => this.phone.answer(picked, { files: this.pictures }) },
    camera: { getCamera: () => ({ captureImage: (taken: Listener) => this.phone.answer(taken, this.pictures[0]) }) },
    io: {
      convertAbsoluteFileSystem: (path: string) => path,
      getFileInfo: ({ filePath, success, fail }: { filePath: string, success: Listener, fail: Listener }) => this.find(filePath, ({ length: size }) => this.phone.answer(success, { size, digest: '0'.repeat(32) }), fail),
      resolveLocalFileSystemURL: (path: string, found: Listener, failed?: Listener) => this.find(path, ({ length: size }) => found(lenient({ getMetadata: (done: Listener) => this.phone.answer(done, { size }) })), failed),
    },
  }

  constructor(private readonly phone: Phone) {}

  private upload(url: string, options: Options, completed: Completed) {
    const body = new FormData()
    const { task, send } = this.task(url, options, completed)
    return Object.assign(task, {
      addData: (name: string, value: string) => body.append(name, value),
      addFile: (path: string, { key }: { key: string }) => {
        const file = this.read(path)
        if (file)
          body.append(key, new Blob([Uint8Array.from(file)]), basename(path))
        return Boolean(file)
      },
      start: () => send({ method: 'POST', body }, async reply => task.responseText = await reply.text()),
    })
  }

  private download(url: string, options: Options, completed: Completed) {
    const { filename = '_downloads/', method, data: body } = options
    const { task, send } = this.task(url, options, completed)
    return Object.assign(task, {
      start: () => send({ method, body }, async (reply) => {
        task.filename = filename.replace(/\/$/, `/${basename(new URL(url).pathname)}`)
        this.files.set(absolute(task.filename), Buffer.from(await reply.arrayBuffer()))
      }),
    })
  }

  /** A task ends once: with the server's status, or as failed when that is silent for the given seconds. */
  private task(url: string, { timeout = 120 }: Options, completed: Completed) {
    const headers: Record<string, string> = {}
    let answered = new Headers()
    const ending = new AbortController()
    const task = {
      responseText: '',
      filename: '',
      addEventListener() {},
      setRequestHeader: (name: string, value: string) => headers[name] = value,
      getResponseHeader: (name: string) => answered.get(name) ?? '',
      abort: () => ending.abort(),
    }
    const send = async (request: RequestInit, take: (reply: Response) => Promise<unknown>) => {
      const signal = AbortSignal.any([ending.signal, AbortSignal.timeout(timeout * 1000)])
      const status = await fetch(this.phone.reachable(url), { ...request, headers, signal }).then(async (reply) => {
        answered = reply.headers
        await take(reply)
        return reply.status
      }).catch(() => FAILED)
      if (!ending.signal.aborted)
        this.phone.answer(() => completed(task, status))
    }
    return { task, send }
  }

  private find(path: string, found: (file: Buffer) => void, failed: Listener = () => {}) {
    const file = this.read(path)
    return file ? found(file) : this.phone.answer(failed, { code: -4, message: 'not found' })
  }

  private read(path: string) {
    const local = absolute(path.replace('file://', ''))
    return this.files.get(local) ?? (statSync(local, { throwIfNoEntry: false })?.isFile() ? readFileSync(local) : undefined)
  }
}
