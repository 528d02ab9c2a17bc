/** In GCJ-02, the system of Chinese maps. */
export interface Coordinates {
  latitude: number
  longitude: number
}

declare global {
  /** Given by a packaged app. */
  var qarvelLocation: { locate(): Promise<Coordinates | null> } | undefined
}

const LIMIT = 10_000

async function fromBrowser({ coords }: GeolocationPosition): Promise<Coordinates> {
  const { default: gcoord } = await import('gcoord')
  const [longitude, latitude] = gcoord.transform(
    [coords.longitude, coords.latitude],
    gcoord.WGS84,
    gcoord.GCJ02,
  )
  return { latitude, longitude }
}

/** Where the phone is. Resolves with null when the user refuses or it cannot be found out. */
export async function getLocation(): Promise<Coordinates | null> {
  if (globalThis.qarvelLocation) return globalThis.qarvelLocation.locate().catch(() => null)
  const { geolocation } = navigator
  if (!geolocation) return null
  return new Promise(resolve =>
    geolocation.getCurrentPosition(
      position => resolve(fromBrowser(position)),
      () => resolve(null),
      { timeout: LIMIT, maximumAge: 60_000 },
    ),
  )
}
