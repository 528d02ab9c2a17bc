/** The referral that every shared link carries as its `scene`, however often it was encoded; nothing for a scanned code. */
export const referralOf = (scene?: unknown) => /^s(?:=|%(?:25)*3D)(.+)$/i.exec(String(scene ?? ''))?.[1]
