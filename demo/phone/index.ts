// The demo phone: stands in for the native shell while the app is developed and tested.
export {}
