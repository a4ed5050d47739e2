/** Asks or orders the stand-in server. */
export async function ask<T>(path: string, body?: object): Promise<T> {
  const reply = await fetch(`/sandbox/${path}`, body && { method: 'POST', body: JSON.stringify(body) })
  return reply.json() as Promise<T>
}
