// The carousel's library, loaded when a screen shows one.
export { Swiper } from 'swiper'
export { Pagination } from 'swiper/modules'
