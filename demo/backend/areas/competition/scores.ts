/** What somebody has given for a work in one stage, in hundredths of a point. */
export type WorkScore = { memberId: string; processWorksId: string; score: number }

export const createJuryScores = (): WorkScore[] => []
export const createAudienceScores = (): WorkScore[] => []
