import { HubConnectionBuilder, LogLevel, type HubConnection } from '@microsoft/signalr'
import { BuildConfig, NETWORK_TIMEOUT } from '@/config'
import { waitLogin } from './sign-in'

/**
 * Opens a connection to one of the server's hubs, for whoever is signed in now. It connects again by itself for a while.
 * The caller stops it.
 */
export async function connect(path: string): Promise<HubConnection> {
  const token = (await waitLogin())?.token ?? ''
  const connection = new HubConnectionBuilder()
    .withUrl(`${BuildConfig.baseUrl}/app/api${path}`, { accessTokenFactory: () => token })
    .withAutomaticReconnect()
    .withServerTimeout(NETWORK_TIMEOUT)
    // Its log would hold the token, which rides in the socket's address.
    .configureLogging(LogLevel.None)
    .build()
  await connection.start()
  return connection
}
