import { getImReady, initGlobalIM } from '../im'

/** Connects the assistant, whose chat is carried over messaging: its connection is the messaging log-in. */
export const connect = initGlobalIM

export async function checkConnection(): Promise<boolean> {
  return getImReady() || await initGlobalIM()
}
