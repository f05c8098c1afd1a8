import { accountWorld } from './account'

/** Everything that the backend knows, made anew for each server. */
export function createWorld() {
  return { ...accountWorld() }
}

export type World = ReturnType<typeof createWorld>
