import { ofUser } from '@/store/stored'

/** The query of an address is its signature, which changes. */
const transcriptOf = (address: string) => ofUser.transcript(address.split('?')[0])

export function getCachedVoiceText(address: string): string {
  return (address && transcriptOf(address).read()) || ''
}

/** A transcript that can't be stored is asked for again. */
export function cacheVoiceText(address: string, text: string) {
  transcriptOf(address).tryWrite(text)
}
