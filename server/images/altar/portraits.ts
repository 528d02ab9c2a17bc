/** Portraits for memorials, further worked out than the app's usual ones. */

const picture = (body: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="8 24 184 262" width="184" height="262" preserveAspectRatio="xMidYMin slice">${body}</svg>`

/**
 * Painted from back to front in a space of 200 × 286: backdrop, coat, neck, collar, ears, face,
 * shading, hair and features. The outline of the face is written twice, once as the clip `pface`
 * and once as the filled shape; change both together, or the blurred shading spills over the cheek
 * or stops short of it. Light falls from the upper left, so the gradients darken to the right, the
 * right ear has a deeper tone, and the glint in each eye sits 1.3 up and left of its pupil. The
 * shadow on the neck comes before the face, which covers its upper part.
 */
const grandfather = `
<defs>
<radialGradient id="pbg" cx=".34" cy=".3" r=".95"><stop stop-color="#eadfca"/><stop offset=".5" stop-color="#cdbb9e"/><stop offset="1" stop-color="#937e64"/></radialGradient>
<linearGradient id="pskin" x2="1" y2=".3"><stop stop-color="#f4d3b0"/><stop offset=".55" stop-color="#eabf98"/><stop offset="1" stop-color="#cd9a73"/></linearGradient>
<linearGradient id="pcoat" x2="1" y2=".5"><stop stop-color="#6c7880"/><stop offset=".5" stop-color="#515d66"/><stop offset="1" stop-color="#39444c"/></linearGradient>
<linearGradient id="phair" x2="1" y2=".6"><stop stop-color="#e2ded7"/><stop offset=".5" stop-color="#bcb7af"/><stop offset="1" stop-color="#8d877f"/></linearGradient>
<clipPath id="pface"><path d="M54 122C54 84 72 66 100 66s46 18 46 56c0 24-6 42-18 54-9 8-18 12-28 12s-19-4-28-12c-12-12-18-30-18-54Z"/></clipPath>
<filter id="pb"><feGaussianBlur stdDeviation="3"/></filter>
</defs>
<rect width="200" height="286" fill="url(#pbg)"/>
<path d="M-14 286C-12 240 22 226 68 214l32 10 32-10c46 12 80 26 82 72Z" fill="url(#pcoat)"/>
<path d="M78 170h44v40q-8 16-22 20-14-4-22-20Z" fill="#d6a57d"/>
<path d="M78 176q22 18 44 0v18q-20 16-44 0Z" fill="#7d452a" opacity=".34" filter="url(#pb)"/>
<path d="M74 200q-9 4-14 13l26 34 14-17q-17-10-26-30Z" fill="#66727b"/><path d="M126 200q9 4 14 13l-26 34-14-17q17-10 26-30Z" fill="#56626b"/>
<path d="M60 213l26 34 14-17 14 17 26-34" fill="none" stroke="#2c363d" stroke-width="1.5" opacity=".65" stroke-linejoin="round"/>
<path d="M100 231v55" stroke="#2c363d" stroke-width="1.6" opacity=".7"/><circle cx="106" cy="252" r="3.2" fill="#2c363d"/><circle cx="105.4" cy="251" r="1.1" fill="#95a2a9"/><circle cx="106" cy="278" r="3.2" fill="#2c363d"/>
<path d="M134 270h38l-2 5-17 7-17-7Z" fill="#3e4951"/><path d="M134 270h38" stroke="#2c363d" stroke-width="1.2"/>
<ellipse cx="53" cy="128" rx="8.5" ry="14" fill="#efc8a3"/><path d="M50 120q7 5 3 16" stroke="#a8694a" stroke-width="1.6" fill="none" opacity=".5" stroke-linecap="round"/>
<ellipse cx="147" cy="128" rx="8.5" ry="14" fill="#cb9871"/><path d="M150 120q-7 5-3 16" stroke="#8a5030" stroke-width="1.6" fill="none" opacity=".5" stroke-linecap="round"/>
<path d="M54 122C54 84 72 66 100 66s46 18 46 56c0 24-6 42-18 54-9 8-18 12-28 12s-19-4-28-12c-12-12-18-30-18-54Z" fill="url(#pskin)"/>
<g clip-path="url(#pface)">
<path d="M152 60v140H104q30-14 33-48 3-40-4-92Z" fill="#8a4a2a" opacity=".2" filter="url(#pb)"/><path d="M50 66h100v26q-50-18-100 6Z" fill="#8a4a2a" opacity=".22" filter="url(#pb)"/>
<ellipse cx="72" cy="147" rx="12" ry="8" fill="#dd8262" opacity=".15" filter="url(#pb)"/><ellipse cx="128" cy="147" rx="11" ry="8" fill="#c0623f" opacity=".13" filter="url(#pb)"/>
<path d="M101 118l8 28q-4 5-10 3Z" fill="#8a4a2a" opacity=".17" filter="url(#pb)"/>
</g>
<path d="M52 124c-9-32-2-58 20-68 12-10 44-12 60 0 20 12 25 38 16 68-2-12-5-21-10-28-5-8-9-13-17-15-14-3-28 3-42-1-7 5-13 10-17 17-5 7-8 15-10 27Z" fill="url(#phair)"/>
<path d="M74 92c4-14 22-24 52-24M66 98c4-20 22-34 52-36M60 106c0-24 16-42 44-48M112 80c10-4 18-2 24 4M134 74c6 8 10 18 9 32" stroke="#f8f5ef" stroke-width="1.5" fill="none" opacity=".42" stroke-linecap="round"/><path d="M80 88c10-10 24-14 44-13M142 84c4 8 5 16 4 26" stroke="#6f6962" stroke-width="1.2" fill="none" opacity=".28" stroke-linecap="round"/>
<path d="M68 113q11-7 23-2.500M109 110.500q12-4.5 23 2.5" stroke="#96908a" stroke-width="4" fill="none" stroke-linecap="round"/>
<path d="M71 132q9-7 18 .5-8 5.5-18-.500ZM111 132.500q9-7.5 18-.5-10 6-18 .500Z" fill="#f3e2d0"/>
<circle cx="80.3" cy="131.6" r="4" fill="#38261c"/><circle cx="119.7" cy="131.6" r="4" fill="#38261c"/><circle cx="79" cy="130.3" r="1.2" fill="#fff"/><circle cx="118.4" cy="130.3" r="1.2" fill="#fff"/>
<path d="M69.5 131.500q10-8.5 20.5 .500M110 132q10.5-9 20.5-.5" stroke="#6a3f2a" stroke-width="2.3" fill="none" stroke-linecap="round"/>
<path d="M72 141q8 4.5 16 .500M112 141.500q8 4 16-.500M63 128l-4-3M63 133h-4.500M137 128l4-3M137 133h4.5" stroke="#a8694a" stroke-width="1.3" fill="none" opacity=".5" stroke-linecap="round"/>
<path d="M93.5 150q2.5 3 6.5 2.6 4 .4 6.5-2.6" stroke="#a15f41" stroke-width="1.9" fill="none" opacity=".6" stroke-linecap="round"/>
<path d="M82 153q-5 5-5.5 11M118 153q5 5 5.5 11M84 95q16-3 32 0M88 101q12-2 24 0" stroke="#a8694a" stroke-width="1.3" fill="none" opacity=".3" stroke-linecap="round"/>
<path d="M86.5 167q13.5 6.5 27 0" stroke="#9a5843" stroke-width="2.4" fill="none" stroke-linecap="round"/><path d="M93 175q7 2.5 14 0" stroke="#a8694a" stroke-width="1.5" fill="none" opacity=".5" stroke-linecap="round"/>`

/**
 * Works in the same space and light as the grandfather, but the hair comes in two parts: a dark
 * mass before the coat and neck, and the combed front after the face, so that the head sits
 * between them. The clip `gface` repeats the outline of the face and has to change with it. The
 * edging of the coat is a wide dark stroke under a narrow light one, moved by 2 units, and runs
 * past the bottom to be cut there. Ids begin with g here and with p above, so both portraits can
 * stand in one document without taking each other's colours.
 */
const grandmother = `
<defs>
<radialGradient id="gbg" cx=".36" cy=".3" r=".95"><stop stop-color="#e9e4d3"/><stop offset=".5" stop-color="#c6c6b2"/><stop offset="1" stop-color="#8b917f"/></radialGradient>
<linearGradient id="gskin" x2="1" y2=".3"><stop stop-color="#f7dabb"/><stop offset=".55" stop-color="#edc6a2"/><stop offset="1" stop-color="#d1a17c"/></linearGradient>
<linearGradient id="gcoat" x2="1" y2=".5"><stop stop-color="#7f6670"/><stop offset=".5" stop-color="#634c57"/><stop offset="1" stop-color="#45343e"/></linearGradient>
<linearGradient id="ghair" x2="1" y2=".6"><stop stop-color="#efece6"/><stop offset=".5" stop-color="#cfcbc4"/><stop offset="1" stop-color="#9c9791"/></linearGradient>
<clipPath id="gface"><path d="M56 122C56 86 74 66 100 66s44 20 44 56c0 24-6 40-18 51-8 8-17 12-26 12s-18-4-26-12C62 162 56 146 56 122Z"/></clipPath>
<filter id="gb"><feGaussianBlur stdDeviation="3"/></filter>
</defs>
<rect width="200" height="286" fill="url(#gbg)"/>
<path d="M49 124C40 84 58 40 100 40s60 44 51 84c-2 14-6 24-12 30H61c-6-6-10-16-12-30Z" fill="#aaa59e"/>
<path d="M-10 286C-8 244 24 230 68 216l32 8 32-8c44 14 78 28 80 70Z" fill="url(#gcoat)"/>
<path d="M80 166h40v42q-8 14-20 16-12-2-20-16Z" fill="#d9ab85"/><path d="M80 174q20 17 40 0v18q-20 15-40 0Z" fill="#7d452a" opacity=".32" filter="url(#gb)"/>
<path d="M75 195q25 24 50 0l7 21q-14 14-32 17-18-3-32-17Z" fill="#755c67"/><path d="M75 195q25 24 50 0" stroke="#c8a98f" stroke-width="2" fill="none"/><path d="M100 213v20" stroke="#3c2c35" stroke-width="1.4" opacity=".8"/>
<path d="M100 233C94 250 70 256 8 304" stroke="#3c2c35" stroke-width="4" fill="none" opacity=".5"/><path d="M100 232C94 248 70 254 7 302" stroke="#c8a98f" stroke-width="2" fill="none"/>
<g stroke="#dcc0a4" stroke-width="2.6" stroke-linecap="round"><path d="M94 222h12M88 243l9 7M60 259l8 8"/></g><g fill="#dcc0a4"><circle cx="100" cy="222" r="2.6"/><circle cx="92.5" cy="246.5" r="2.6"/><circle cx="64" cy="263" r="2.6"/></g>
<ellipse cx="55" cy="130" rx="7" ry="12" fill="#efc9a6"/><ellipse cx="145" cy="130" rx="7" ry="12" fill="#cd9b75"/><path d="M53 123q6 5 3 13" stroke="#a8694a" stroke-width="1.4" fill="none" opacity=".5"/><path d="M147 123q-6 5-3 13" stroke="#8a5030" stroke-width="1.4" fill="none" opacity=".5"/>
<circle cx="54" cy="146" r="3.2" fill="#7fa58c"/><circle cx="53" cy="145" r="1.1" fill="#e2f0e2"/><circle cx="146" cy="146" r="3.2" fill="#6a9078"/><path d="M54 141v3M146 141v3" stroke="#d8b060" stroke-width="1.4"/>
<path d="M56 122C56 86 74 66 100 66s44 20 44 56c0 24-6 40-18 51-8 8-17 12-26 12s-18-4-26-12C62 162 56 146 56 122Z" fill="url(#gskin)"/>
<g clip-path="url(#gface)"><path d="M150 60v140h-44q28-14 31-48 3-40-4-92Z" fill="#8a4a2a" opacity=".17" filter="url(#gb)"/><path d="M50 60h100v30q-26-14-52-20-24 8-48 34Z" fill="#8a4a2a" opacity=".22" filter="url(#gb)"/>
<ellipse cx="74" cy="148" rx="12" ry="8" fill="#e08468" opacity=".22" filter="url(#gb)"/><ellipse cx="127" cy="148" rx="11" ry="8" fill="#c96a4a" opacity=".18" filter="url(#gb)"/><path d="M101 120l7 25q-4 5-9 3Z" fill="#8a4a2a" opacity=".15" filter="url(#gb)"/></g>
<path d="M55 128C43 112 42 80 56 61 67 46 83 40 101 40c18 0 34 6 45 22 13 19 11 50 0 66-1-14-4-26-11-35-9-12-26-18-47-25-10 7-19 15-25 27-4 9-6 20-8 33Z" fill="url(#ghair)"/>
<path d="M88 68C72 72 58 90 54 118M86 62C66 64 52 84 51 108M90 56C70 54 54 68 50 90" stroke="#8f8983" stroke-width="1.2" fill="none" opacity=".4" stroke-linecap="round"/><path d="M92 66c20 4 42 16 52 44M94 60c24 2 46 16 53 42M96 53c22-1 42 10 50 30M96 47c16-2 30 4 40 14" stroke="#8f8983" stroke-width="1.2" fill="none" opacity=".34" stroke-linecap="round"/>
<path d="M84 65C66 68 54 88 52 112M92 63c22 3 46 16 54 42M92 50c-16 0-30 8-38 24M98 56c20 0 38 10 47 28" stroke="#fffdf8" stroke-width="1.5" fill="none" opacity=".6" stroke-linecap="round"/>
<path d="M70 114q9-6 20-3M110 111q11-3 20 3" stroke="#a39b93" stroke-width="2.6" fill="none" stroke-linecap="round"/>
<path d="M72.5 131.500q8-6 16 .5-8 4.5-16-.500ZM111.5 132q8-6.5 16-.5-8 5-16 .500Z" fill="#f6e6d6"/><circle cx="80.5" cy="130.8" r="3.7" fill="#38261c"/><circle cx="119.5" cy="130.8" r="3.7" fill="#38261c"/><circle cx="79.3" cy="129.5" r="1.2" fill="#fff"/><circle cx="118.3" cy="129.5" r="1.2" fill="#fff"/>
<path d="M71 132.500q9-9 18.5-.500M110.5 132q9.5-8.5 18.5 .5" stroke="#6a3f2a" stroke-width="2.2" fill="none" stroke-linecap="round"/>
<path d="M74 140q7 4 14 .500M112 140.500q7 3.5 14-.500M65 128l-4-3M65 133l-4.5 1M135 128l4-3M135 133l4.5 1" stroke="#a8694a" stroke-width="1.2" fill="none" opacity=".45" stroke-linecap="round"/>
<path d="M94.5 149q2.2 2.8 5.5 2.4 3.3 .4 5.5-2.4" stroke="#a15f41" stroke-width="1.8" fill="none" opacity=".55" stroke-linecap="round"/>
<path d="M81 153q-6 5-6 12M119 153q6 5 6 12M88 96q12-2 24 0M91 102q9-1.5 18 0" stroke="#a8694a" stroke-width="1.2" fill="none" opacity=".28" stroke-linecap="round"/>
<path d="M86 163.500q6-1.5 10.5-2.5 3.5 1.5 7 0 4.5 1 10.5 2.5-6 8.5-14 8.500t-14-8.500Z" fill="#c97c68" opacity=".6"/><path d="M84.5 162.500q15.5 8 31 0" stroke="#8f4c3c" stroke-width="2" fill="none" stroke-linecap="round"/>`

/**
 * The bodies are fixed strings, and `picture` wraps them anew on each call. Its viewBox shows x
 * from 8 to 192 and y from 24 to 286, so shoulders drawn beyond the backdrop are cut off. In a box
 * of another shape the sides lose equally or the bottom is cut, but the top of the head stays: 214
 * × 306 asks for factors of 1.163 and 1.168, the larger one wins, and about one unit of width is
 * lost.
 */
export const portraitPictures = {
  'sample/grandfather': () => picture(grandfather),
  'sample/grandmother': () => picture(grandmother),
}
