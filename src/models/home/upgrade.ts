import type { Code } from '../common/codes'

/** A newer version of the app. */
export interface OfferedVersion {
  versionName?: string | null
  upgradeTips?: string | null
  downloadUrl?: string | null
  /** Set: the user can't put it off. */
  upgradeInstall?: Code | boolean | null
}

export function isForced({ upgradeInstall }: OfferedVersion): boolean {
  return Boolean(upgradeInstall) && upgradeInstall !== '0'
}

/** iOS takes a package of resources; a whole app comes from its store. */
export function comesFromStore({ downloadUrl }: OfferedVersion, system: string): boolean {
  return system === 'ios' && !downloadUrl?.includes('.wgt')
}

/** What is installed runs as the app: it must not have been changed on its way. */
export function isTrustedPackage(address: string, backendHost: string): boolean {
  const origin = /^https?:\/\/[^/]+/i.exec(backendHost)?.[0]
  return /^https:\/\//i.test(address) || (origin !== undefined && address.startsWith(`${origin}/`))
}
