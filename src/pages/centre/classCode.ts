/** What the QR code of a class says: whoever scans it comes to the class, in the app or on its web page. */
export function classCodeOf(classId: string, firm: string): string {
  const [platform] = window._domain_.split('/app/')
  const query = new URLSearchParams({ businessId: classId, businessType: '6', organization: firm })
  return `${platform}/app/wechat/#/qrScan?${query.toString()}`
}
