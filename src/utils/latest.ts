/**
 * Keeps a late answer from taking the place of a newer one:
 *
 *     const searches = latestOnly()
 *
 *     const isLatest = searches.begin()
 *     const reply = await api.clanMember.find(family, name)
 *     if (!isLatest()) return
 */
export function latestOnly() {
  let latest = 0
  return {
    /** Gives what tells whether nothing else has begun since. */
    begin() {
      const own = ++latest
      return () => own === latest
    },
    /** Whatever is still on its way no longer counts. */
    drop() {
      latest++
    },
  }
}
