/**
 * Who has a course before them. A reviewer decides about it: every section opens, and nothing is recorded. A visitor
 * came by a link of another system: they study like every learner, without what belongs to the firm's own people.
 */
export type Audience = 'learner' | 'reviewer' | 'visitor'
