import type { Component } from 'vue'

/** Stands in a route table for a screen that is still to come. */
export const notBuilt = (): Promise<Component> => import('./NotBuilt.vue')
