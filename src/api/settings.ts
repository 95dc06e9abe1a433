import { decrypt } from '@/commons/session/crypto'
import { request } from '@/commons/request'

export const settingsPath = 'api/v1/system/setting/config'

export type Organization = { id: string; name: string }

/** A member of the firm, as the platform describes the one who is signed in. */
export type Member = {
  id: string
  /** Account name. */
  name: string
  fullName: string
  headPortraitPath?: string
  rootOrganization: Organization
  organization: Organization
  companyOrganization?: Organization
  /** 0 while the profile check of the first sign-in is pending. */
  initSetting?: 0 | 1
}

/** A server that holds files: a file's address is one of these, "/" and the file's path. */
export type ResourceConfig = {
  id: string
  name: string
  viewUrl: string
  cdnViewUrl: string
  courseScormFileUrl: string
  courseScormWebUrl: string
}

export type SettingsRecord = {
  /** Missing while nobody is signed in. */
  currentUser?: Member
  organization: Organization & { path: string; shortName: string }
  resourceConfigs: ResourceConfig[]
  websiteTitle: string
  selectedOrganization?: string
  cdnPreviewAddress: string
  cloudCdnPreviewAddress?: string
  cloudPreviewAddress?: string
  /** Number of the built-in skin. */
  skin?: number
}

/** Who is signed in, at which firm, and where its files lie. */
export async function fetchSettings(): Promise<SettingsRecord> {
  const answer = await request.record<SettingsRecord>(settingsPath)
  const { organization } = answer
  return {
    ...answer,
    organization: {
      id: decrypt(organization.id),
      name: decrypt(organization.name),
      path: decrypt(organization.path),
      shortName: readable(organization.shortName),
    },
    resourceConfigs: (answer.resourceConfigs ?? []).map((config) => ({
      id: config.id,
      name: decrypt(config.name),
      viewUrl: decrypt(config.viewUrl),
      cdnViewUrl: decrypt(config.cdnViewUrl),
      courseScormFileUrl: decrypt(config.courseScormFileUrl),
      courseScormWebUrl: decrypt(config.courseScormWebUrl),
    })),
    cloudCdnPreviewAddress: decrypt(answer.cloudCdnPreviewAddress),
    cloudPreviewAddress: decrypt(answer.cloudPreviewAddress),
  }
}

/** Some firms' short names were stored in the clear. */
function readable(shortName: string): string {
  try {
    return decrypt(shortName) || shortName
  } catch {
    return shortName
  }
}
