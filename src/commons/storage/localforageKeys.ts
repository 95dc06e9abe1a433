/**
 * Keys of stored data that several areas, or the native side, read.
 * The comment tells what a key is completed with, and where it lies if not in local storage.
 */
export const localforageKeys = {
  settings: {
    /** After the user's id and "_"; the values are JSON flags. */
    S_ALLOW_WIFI_PLAYTIPS: 'setting_allow_wifi_playTips',
    S_ALLOW_WIFI_DOWNLOAD: 'setting_allow_wifi_download',
    S_AllOW_VOICE_AWAKEN: 'setting_allow_voice_awaken',
    S_AllOW_DOCUMENT_PREVIEW: 'setting_allow_document_preview',
  },
  /** In the asynchronous store. */
  global: { INIT_GLOBAL_KEY: 'init_global_key' },
  login: { CACHE_LOGIN_KEY: 'cache_login_key' },
  /** What belongs to the user who signed in last. */
  user: { SETTINGS: 'localStorage_cache_user_data', STORES: 'app_store' },
  /** Their name across a document, and where they left a film. */
  traces: { WATERMARK: 'COURSE_WATERMAKING', FILM_PLACE: 'localCurrentTime' },
  /** In session storage. */
  register: { ROG_LIST: 'app.register.rog.list' },
  /** In the asynchronous store, and where that fails, in local storage. */
  ask: { CACHE_ASK_DATA: 'cache_ask_data' },
  activity: {
    FRIST_USER_TOKEN: 'app.activity.frist.user.token',
    RAS_USER_TOKEN: 'app.activity.ras.user.token',
    RAS_IS_REPLACED_TOKEN: 'app.activity.ras.isRepleacedToken',
  },
  exam: {
    answer_records: 'answer_records',
    increment_answers: 'increment_answers',
    /** Papers that still wait for something, by attempt. */
    OPEN_PAPERS: 'app.exam.openPapers',
    /** Before "-", the exam's id, "-" and the user's id. */
    IS_PAUSE_EXAM: 'app.exam.isPauseExam',
    /** Before "-", the record's id, "-" and the user's id. */
    EXAM_FACE_INDEX_LIST: 'app.exam.face.index.list',
    /** In session storage, before "-" and the exam's id. */
    EXAM_FACE_DATA: 'app.exam.face.data',
    /** In session storage, before "-", the exam's id, "-" and the user's id. */
    REVIEWING: 'app.exam.face.isReview',
    /** In session storage: the course section whose study log the answering page opens. */
    SECTION: '_exam_section_id',
  },
  /** In session storage. */
  rule: { FACE_CONFIG: 'app.rule.face.config' },
} as const
