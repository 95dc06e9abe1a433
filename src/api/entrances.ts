/** Where learners come to a course from, as the platform counts them. */
export const entrances = {
  /** From another course: that way isn't counted. */
  related: 0,
  hottest: 2,
  newest: 3,
  layout: 4,
  bigBanner: 5,
  smallBanner: 6,
  courseList: 9,
  subject: 10,
  ownCourses: 13,
  position: 14,
  ownTasks: 15,
  message: 16,
} as const
