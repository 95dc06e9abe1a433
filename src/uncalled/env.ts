/*
 * Tells Edge from Chrome by the user agent, and https addresses from http ones.
 */
import { UA } from '@/commons/env'

export const isEdge = UA.indexOf('edge/') > 0
/**
 * Edge's user agent names Chrome, too.
 */
export const isChrome = /chrome\/\d/.test(UA) && !isEdge

export function isHttpsUrl(url?: string): boolean {
  return !!url && url.toLowerCase().startsWith('https://')
}

export function isHttpUrl(url?: string): boolean {
  return !!url && url.toLowerCase().startsWith('http://')
}
