/** "POST /path", which also tells the type checker what the call answers. A call gets its type when it is first used. */
export type Endpoint<Payload = unknown> = string & { readonly answers?: Payload }

export const get = <Payload>(path: string): Endpoint<Payload> => `GET ${path}`
export const post = <Payload>(path: string): Endpoint<Payload> => `POST ${path}`
export const del = <Payload>(path: string): Endpoint<Payload> => `DELETE ${path}`
