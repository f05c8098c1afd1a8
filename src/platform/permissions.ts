import { sleep } from '@/models/common/throttle'
import { ofPhone } from '@/store/stored'
import { choose } from './dialogs'
import { androidVersion, inDemo, onPhone } from './runtime'

/** 1 granted, 0 denied this time, -1 denied for ever; a record when the request itself failed. */
export type PermissionAnswer = 1 | 0 | -1 | { code: number, message: string }

/** Asks Android for "android.permission.NAME". */
export async function askPermission(name: string): Promise<PermissionAnswer> {
  if (onPhone)
    return askAndroid(namesOf(name))
  // A browser asks by itself, where it has to.
  return inDemo ? askInBrowser(name) : 1
}

/** Opens the system's screen on which the user changes the app's permissions. */
export function openPermissionSettings() {
  if (onPhone)
    uni.openAppAuthorizeSetting({})
  else
    ofPhone.permissionAnswers.remove()
}

/** Lays a text over the page that stays readable while the system asks; returns the function that removes it. */
export function explainPermission(title: string, text: string): () => void {
  return onPhone ? explainOnPhone(title, text) : explainInBrowser(title, text)
}

/** The permissions that this version of Android asks for instead of the named one; one of them is enough. */
function namesOf(name: string): string[] {
  // Since Android 13, the permission for all files is granted only to packages that were made for older versions, and the others only to newer ones.
  if (name.endsWith('_EXTERNAL_STORAGE') && androidVersion() >= 13)
    return [name, 'READ_MEDIA_IMAGES', 'READ_MEDIA_VIDEO']
  // Android may ignore a request for the precise position alone.
  return name === 'ACCESS_FINE_LOCATION' ? [name, 'ACCESS_COARSE_LOCATION'] : [name]
}

function askAndroid(names: string[]): Promise<PermissionAnswer> {
  return new Promise(resolve => plus.android.requestPermissions(
    names.map(name => `android.permission.${name}`),
    ({ granted, deniedPresent, deniedAlways }) => resolve(granted.length ? 1 : deniedPresent.length || !deniedAlways.length ? 0 : -1),
    ({ code, message }) => resolve({ code, message }),
  ))
}

async function askInBrowser(name: string): Promise<PermissionAnswer> {
  const answers = ofPhone.permissionAnswers.read() || {}
  if (answers[name])
    return answers[name]
  // The sheet of an earlier question may still be closing, and would close this one too.
  await sleep(20)
  const answer = ([1, 0, -1] as const)[await choose(['允许', '拒绝', '拒绝，不再询问']) ?? 1]
  ofPhone.permissionAnswers.write({ ...answers, [name]: answer })
  return answer
}

function explainOnPhone(title: string, text: string) {
  const View = plus.nativeObj.View!
  const top = plus.navigator.getStatusbarHeight() + 48
  const view = new View('permission', { top: '0px', left: '0px', width: '100%', height: '100%', backgroundColor: 'rgba(0,0,0,0.6)' })
  view.drawRect({ color: '#ffffff', radius: '5px' }, { top: `${top}px`, left: '5%', width: '90%', height: '100px' })
  view.drawText(title, { top: `${top + 5}px`, left: '8%', width: '84%', height: '30px' }, { align: 'left', color: '#000000' })
  view.drawText(text, { top: `${top + 35}px`, left: '8%', width: '84%', height: '60px' }, {
    align: 'left',
    color: '#646a73',
    size: '14px',
    whiteSpace: 'normal',
  })
  view.show()
  return () => view.close()
}

function explainInBrowser(title: string, text: string) {
  const box = document.createElement('div')
  box.style.cssText = 'position:fixed;z-index:1000;top:48px;right:5%;left:5%;padding:8px 3%;border-radius:5px;background:#fff;white-space:pre-line;font-size:14px'
  box.textContent = `${title}\n${text}`
  document.body.append(box)
  return () => box.remove()
}
