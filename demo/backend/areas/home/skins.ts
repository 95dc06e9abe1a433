import type { Skin } from '@/commons/look/skin'

const red: Partial<Skin> = {
  title: '门店红',
  themeColor: '#B23A3A',
  navBg: '#B23A3A',
  navIcon: '#FFFFFF',
  navFont: '#FFFFFF',
  navSearch: '#C25E5B',
  navSearchFont: '#FFFFFF',
  newsBg: '#FFFFFF',
  FooterNavBg: '#FFFFFF',
  FooterNavBtnBg: '#999999',
  FooterNavBtnOnBg: '#B23A3A',
  FooterNavFont: '#666666',
  FooterNavOnFont: '#B23A3A',
  channelColor: '#666666',
  personalTopColor: '#B23A3A',
}

/** A white header, and a colour that is too light for words. */
const white: Partial<Skin> = {
  title: '晨光白',
  themeColor: '#3FC6A4',
  navBg: '#FFFFFF',
  navIcon: '#333333',
  navFont: '#333333',
  navSearch: '#F2F3F5',
  navSearchFont: '#777777',
  newsBg: '#F56B6B',
  FooterNavBg: '#FFFFFF',
  FooterNavBtnBg: '#999999',
  FooterNavBtnOnBg: '#3FC6A4',
  FooterNavFont: '#666666',
  FooterNavOnFont: '#26806B',
  channelColor: '#666666',
  personalTopColor: '#FFFFFF',
}

/** The home pages with colours of their own. On all others, the firm's hold. */
export const skins: Partial<Record<string, Partial<Skin>>> = {
  'home-sales': red,
  'home-sales-en': red,
  'business-stores': white,
}
