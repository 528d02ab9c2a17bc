const draw = (sky: string, hill: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 690 389"><path fill="${sky}" d="M0 0h690v389H0z"/><circle cx="520" cy="110" r="46" fill="#fff" opacity=".7"/><path fill="${hill}" d="M0 300 150 170 290 280 430 140 690 320v69H0z"/></svg>`,
  )}`

/** Landscapes for the controls that show pictures. */
export const demoPictures = [
  draw('#f6dfbd', '#b9804a'),
  draw('#cfe0ea', '#4f7589'),
  draw('#e3e8cf', '#6f8550'),
]
