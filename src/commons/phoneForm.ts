/** What a phone number looks like on its way to the platform. The login page needs no other check. */
export const phoneForm = /^1\d{10}$/
