/** Hands a number to the phone's dialer. */
export function dial(number: string) {
  const digits = number.replace(/[^\d+*#]/g, '')
  if (digits) window.location.href = `tel:${encodeURIComponent(digits)}`
}
