import { expect, test, vi } from 'vitest'
import { getLocation } from './location'

test('gives the place as Chinese maps count it, and nothing when the user refuses', async () => {
  const getCurrentPosition = vi.fn<Geolocation['getCurrentPosition']>()
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition } })
  getCurrentPosition.mockImplementationOnce(found =>
    found({ coords: { latitude: 39.90734, longitude: 116.39089 } } as GeolocationPosition),
  )
  const place = await getLocation()
  expect(place?.latitude).toBeCloseTo(39.90874, 3)
  expect(place?.longitude).toBeCloseTo(116.39713, 3)

  getCurrentPosition.mockImplementationOnce((_, refused) =>
    refused?.({ code: 1 } as GeolocationPositionError),
  )
  expect(await getLocation()).toBeNull()
})
