// The carousel's library, loaded when a screen shows one.
export { Swiper } from 'swiper'
export { Autoplay, Pagination } from 'swiper/modules'
