import type { Code } from '../common/codes'

/** A newer version of the app. */
export interface OfferedVersion {
  versionName?: string | null
  upgradeTips?: string | null
  downloadUrl?: string | null
  /** When set, the user can't postpone the update. */
  upgradeInstall?: Code | boolean | null
}

export function isForced({ upgradeInstall }: OfferedVersion): boolean {
  return Boolean(upgradeInstall) && upgradeInstall !== '0'
}

/** On iOS the app can install a package of resources only; a whole app comes from the store. */
export function comesFromStore({ downloadUrl }: OfferedVersion, system: string): boolean {
  return system === 'ios' && !downloadUrl?.includes('.wgt')
}

/** A package runs as the app once it is installed, so nobody must be able to change it during the download. */
export function isTrustedPackage(address: string, backendHost: string): boolean {
  const origin = /^https?:\/\/[^/]+/i.exec(backendHost)?.[0]
  return /^https:\/\//i.test(address) || (origin !== undefined && address.startsWith(`${origin}/`))
}
