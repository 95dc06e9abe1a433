import type { Root } from './root'

export function getSchemeURL(): void {}

export function clearSchemeURL(): void {}

export function listenCaptureHandle(): void {}

export function checkConnectNetwork(_target: Pick<Root, 'isConnectNetwork' | 'isWifiNetwork'>): void {}
