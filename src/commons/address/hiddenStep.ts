/**
 * An encoded step to another folder. The platform may follow it, out of the one that the session's cookie is for: a picture
 * would spend the points of whoever sees it.
 */
export const hiddenStep = /(\/|%2f|%5c)(\.|%2e){2}(\/|;|%2f|%5c|\?|$)/i
