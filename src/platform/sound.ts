/** Gives a function that plays a sound for a second. Some browsers stay silent until the person has touched the page. */
export function sound(address: string) {
  const player = new Audio(address)
  return () => {
    player.currentTime = 0
    player.play().catch(() => {})
    setTimeout(() => player.pause(), 1000)
  }
}
