import { ref } from 'vue'

/** Who looks for what runs now wants the same of the next list: exams, surveys and classes begin with this tab. */
export const savedTab = ref(0)
