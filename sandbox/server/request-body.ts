/**
 * A request's body as the app sent it. This is the stand-in's one open type: like the real backend, a route picks out
 * the fields it knows and refuses what is wrong. What the stand-in keeps has types of its own.
 */
export type RequestBody = Record<string, any>;
