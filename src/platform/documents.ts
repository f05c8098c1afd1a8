import type { Native } from './native'
import { ifDeclined } from './failure'
import { android, ios } from './native'
import { onPhone, systemName } from './runtime'

export interface ChosenDocument {
  path: string
  name: string
}

const ANDROID_REQUEST = 1001
const ANDROID_TYPES = ['application/pdf', 'application/msword', 'application/vnd.openxmlformats-officedocument.wordprocessingml.document', 'text/plain']
const IOS_TYPES = [
  'com.adobe.pdf',
  'public.plain-text',
  'com.microsoft.word.doc',
  'com.microsoft.powerpoint.ppt',
  'com.microsoft.excel.xls',
  'org.openxmlformats.wordprocessingml.document',
  'org.openxmlformats.presentationml.presentation',
  'org.openxmlformats.spreadsheetml.sheet',
]

/** Lets the user pick one document; undefined when they pick none. The endings are for the browser's chooser. */
export function chooseDocument(endings: string[]): Promise<ChosenDocument | undefined> {
  if (!onPhone)
    return chooseInBrowser(endings).catch(ifDeclined(undefined))
  return systemName() === 'ios' ? chooseOnIos() : chooseOnAndroid()
}

async function chooseInBrowser(extension: string[]): Promise<ChosenDocument> {
  const { tempFiles } = await uni.chooseFile({ count: 1, type: 'all', extension })
  const [{ path, name }] = tempFiles as unknown as ChosenDocument[]
  return { path, name }
}

async function chooseOnAndroid(): Promise<ChosenDocument | undefined> {
  const { invoke, newObject, runtimeMainActivity } = android()
  const activity = runtimeMainActivity()
  const intent = newObject('android.content.Intent', 'android.intent.action.GET_CONTENT')
  invoke(intent, 'setType', '*/*')
  invoke(intent, 'putExtra', 'android.intent.extra.MIME_TYPES', ANDROID_TYPES)
  invoke(intent, 'addCategory', 'android.intent.category.OPENABLE')
  const result = await new Promise<Native>((resolve) => {
    activity.onActivityResult = (request: number, _: number, data: Native) => request === ANDROID_REQUEST && resolve(data)
    invoke(activity, 'startActivityForResult', intent, ANDROID_REQUEST)
  })
  const address = result && invoke(result, 'getData')
  return address ? copyOfContent(activity, address) : undefined
}

/** What Android hands over is another app's content: only a copy of it can be uploaded. */
function copyOfContent(activity: Native, address: Native): ChosenDocument {
  const { invoke, newObject } = android()
  const resolver = invoke(activity, 'getContentResolver')
  const cursor = invoke(resolver, 'query', address, null, null, null, null)
  const name: string = (invoke(cursor, 'moveToFirst') && invoke(cursor, 'getString', invoke(cursor, 'getColumnIndex', '_display_name'))) || 'selected_file'
  const path = `${invoke(invoke(activity, 'getExternalCacheDir'), 'getPath')}/${name.replace(/\//g, '_')}`
  const source = invoke(invoke(resolver, 'openInputStream', address), 'getChannel')
  const copy = invoke(newObject('java.io.FileOutputStream', path), 'getChannel')
  invoke(copy, 'transferFrom', source, 0, invoke(source, 'size'))
  for (const open of [cursor, source, copy])
    invoke(open, 'close')
  return { path: `file://${path}`, name }
}

function chooseOnIos(): Promise<ChosenDocument | undefined> {
  const { invoke } = ios()
  const COPY_INTO_APP = 0
  return new Promise((resolve) => {
    const picker = invoke(invoke('UIDocumentPickerViewController', 'alloc'), 'initWithDocumentTypes:inMode:', IOS_TYPES, COPY_INTO_APP)
    invoke(picker, 'setDelegate:', ios().implements('UIDocumentPickerDelegate', {
      'documentPicker:didPickDocumentAtURL:': (_: Native, file: Native) => resolve({
        path: `file://${invoke(file, 'path')}`,
        name: invoke(file, 'lastPathComponent'),
      }),
      'documentPickerWasCancelled:': () => resolve(undefined),
    }))
    const window = invoke(invoke('UIApplication', 'sharedApplication'), 'keyWindow')
    invoke(invoke(window, 'rootViewController'), 'presentViewController:animated:completion:', picker, true, null)
  })
}
