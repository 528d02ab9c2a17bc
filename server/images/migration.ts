import { svg } from './shapes'

/** How the first people named 陈 moved, between the Yellow River and the sea. */
export const migration = () =>
  svg(
    335,
    168,
    `<style>
text { font-family: 'Songti SC', 'Noto Serif CJK SC', serif }
.place text { font-size: 15px; font-weight: 700; fill: #33271e; paint-order: stroke; stroke: #f8efdc; stroke-width: 4px; stroke-linejoin: round }
.now, .when text { font: 12px 'PingFang SC', 'Noto Sans CJK SC', sans-serif }
.now { fill: #6a5a48 }
.when text { fill: #8f3f22 }
.water text { font-size: 12px; fill: #4b7069; letter-spacing: 2px }
.water .hill { fill: #7a6232; letter-spacing: 0 }
</style>
<rect width="335" height="168" fill="#f8efdc"/>
<path d="M357.5,25.3C352.7,27.4 336.5,32.4 328.6,37.7C320.7,43 316.6,49.7 309.9,57C303.2,64.3 293.6,74.4 288.3,81.7C283,89 277,93.7 278.2,101C279.4,108.3 290.7,117.8 295.5,125.7C300.3,133.6 303.4,141.2 307,148.5C310.6,155.8 313.5,162.6 317.1,169.7C320.7,176.8 326.7,187.3 328.6,190.8L345 190V0ZM230.6,-20.4C233,-17.8 239.2,-9.6 245,-4.6C250.8,0.4 260.1,5.2 265.2,9.5C270.3,13.8 270.7,19.3 275.3,21.1C279.9,22.9 287.1,22.9 292.6,20.1C298.1,17.3 303,8 308.5,4.2C314,0.4 319.6,-2.8 325.8,-2.8C332,-2.8 342.5,3 345.9,4.2L345 -10H230Z" fill="#dbe6e3" stroke="#b9cfc9"/>
<path d="M357.5,25.3C352.7,27.4 336.5,32.4 328.6,37.7C320.7,43 316.6,49.7 309.9,57C303.2,64.3 293.6,74.4 288.3,81.7C283,89 277,93.7 278.2,101C279.4,108.3 290.7,117.8 295.5,125.7C300.3,133.6 303.4,141.2 307,148.5C310.6,155.8 313.5,162.6 317.1,169.7C320.7,176.8 326.7,187.3 328.6,190.8L345 190V0ZM230.6,-20.4C233,-17.8 239.2,-9.6 245,-4.6C250.8,0.4 260.1,5.2 265.2,9.5C270.3,13.8 270.7,19.3 275.3,21.1C279.9,22.9 287.1,22.9 292.6,20.1C298.1,17.3 303,8 308.5,4.2C314,0.4 319.6,-2.8 325.8,-2.8C332,-2.8 342.5,3 345.9,4.2L345 -10H230Z" fill="none" stroke="#dbe6e3" stroke-width="7" stroke-opacity=".45"/>
<g fill="none" stroke="#9fbfb8" stroke-linecap="round"><path stroke-width="3.60" d="M28.8,-16.9C28.3,-7.5 27.1,22.4 25.9,39.4C24.7,56.4 22.1,73.6 21.6,85.2C21.1,96.8 19,106.2 23.1,109.1C27.2,112 36.5,104.1 46.1,102.8C55.7,101.5 70.1,102.1 80.7,101C91.3,99.9 100.8,99 109.5,96.4C118.2,93.8 125.9,89.7 132.6,85.2C139.3,80.7 145.1,75.2 149.9,69.3C154.7,63.4 157.1,57.3 161.4,50C165.7,42.7 170.1,32.9 175.9,25.3C181.7,17.7 190.2,11.2 196,4.2C201.8,-2.8 208.1,-13.4 210.5,-16.9"/><path stroke-width="2.60" d="M109.5,187.3C115.8,187.6 134.5,189.6 147,189C159.5,188.4 172.5,187.2 184.5,183.7C196.5,180.2 208,171.1 219.1,167.9C230.2,164.7 242.2,167.9 250.8,164.4C259.4,160.9 263.3,152.7 271,146.8C278.7,140.9 292.6,132.1 296.9,129.2"/><path stroke-width="1.80" d="M98,116.2C100.7,118 108.9,122.6 113.9,126.7C119,130.8 122.5,137.3 128.3,140.8C134.1,144.3 141.5,143.9 148.5,147.8C155.5,151.7 162.2,158.4 170.1,164.4C178,170.4 191.7,180.5 196,183.7"/></g>
<g fill="#ecdcbb" stroke="#c4a974" stroke-linejoin="round" stroke-linecap="round"><path d="M201.8,57l8-14 5 7 4-4 7 11"/></g>
<g fill="none" stroke="#a8502f" stroke-width="2" stroke-linecap="round">
<path d="M157.5 132.4C192.5 96.4 249.1 111.7 251.1 45.7"/>
<path stroke-dasharray="4.50 4.50" d="M243.1 32.7C179.1 35.7 125.3 67.19 116.3 115.19"/>
</g>
<g fill="#a8502f"><path d="M251.1 37.7l-4.50 8.50h9Z"/><path d="M115.3 123.19l-3.50-9 8.70 1.50Z"/>
<circle cx="152.5" cy="140.4" r="6"/></g><circle cx="152.5" cy="140.4" r="2.20" fill="#fff"/>
<g fill="#fff" stroke="#a8502f" stroke-width="2"><circle cx="251.1" cy="31.7" r="4"/><circle cx="115.3" cy="129.2" r="4"/></g>
<g class="place"><text x="163.5" y="146.4">宛丘</text><text x="260.1" y="37.7">临淄</text><text x="106.3" y="135.2" text-anchor="end">颍川</text></g>
<text class="now" x="197.5" y="146.4">今淮阳</text>
<g class="water"><text x="43.2" y="91.5">黄河</text><text x="273.9" y="159.1">淮水</text><text class="hill" x="204.7" y="71.8">泰山</text></g>
<g class="when"><text x="207" y="96.4" text-anchor="end">前672年 奔齐</text><text x="141.3" y="46.5" text-anchor="end">秦灭齐后 迁颍川</text></g>
<path d="M14 152h20" stroke="#a8502f" stroke-width="2" stroke-dasharray="4.50 4.50" stroke-linecap="round"/><text class="now" x="42" y="156.50">谱系所传</text>`,
  )
