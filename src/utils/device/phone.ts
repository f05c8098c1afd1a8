import { ifDeclined } from '@/platform/failure'
import { dial } from '@/platform/phone'
import { requestPermissions } from '@/store/permissions'

export async function call_phone(phoneNumber: string) {
  if (await requestPermissions('CALL_PHONE') === 1)
    await dial(phoneNumber).catch(ifDeclined(undefined))
}
