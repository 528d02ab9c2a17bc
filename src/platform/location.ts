/** In GCJ-02, the system of Chinese maps. */
export interface Coordinates {
  latitude: number
  longitude: number
}

declare global {
  /** Given by a packaged app. */
  var qarvelLocation:
    | {
        locate(): Promise<Coordinates | null>
        /** Lets the user choose a place on the phone's map; gives its name, or null when she chose none. */
        pick?(): Promise<string | null>
      }
    | undefined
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

/** Opens the phone's own map of places. False when it has none: then a place's name has to be typed. */
export async function pickPlace(): Promise<string | null | false> {
  const pick = globalThis.qarvelLocation?.pick
  return pick ? pick().catch(() => null) : false
}
