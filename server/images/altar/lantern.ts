/** The lantern that leads to the offerings: it hangs from its ring and is lit from within. */
export const lantern = `<svg viewBox="0 0 120 190" width="120" height="190" xmlns="http://www.w3.org/2000/svg">
<defs>
<radialGradient id="lpaper" cx=".5" cy=".56" r=".62"><stop stop-color="#fffbe6"/><stop offset=".42" stop-color="#ffe6ae"/><stop offset=".78" stop-color="#ffbe6a"/><stop offset="1" stop-color="#e98332"/></radialGradient>
<linearGradient id="lcap" x2="1"><stop stop-color="#4a1a0e"/><stop offset=".35" stop-color="#9a4327"/><stop offset="1" stop-color="#3b130a"/></linearGradient>
</defs>
<path d="M60 6V34" stroke="#5a2a16" stroke-width="3"/><circle cx="60" cy="7" r="5" fill="none" stroke="#c99a52" stroke-width="3"/>
<path d="M38 44C8 58 4 78 4 96s4 38 34 52h44c30-14 34-34 34-52S112 58 82 44Z" fill="url(#lpaper)"/>
<g fill="none" stroke="#b85a1c" stroke-opacity=".34" stroke-width="1.3"><path d="M44 44C24 62 21 80 21 96s3 34 23 52M76 44c20 18 23 36 23 52s-3 34-23 52M38 44C10 60 7 80 7 96"/><path d="M9 74q51 13 102 0M9 118q51 13 102 0" stroke-opacity=".2"/></g>
<path d="M20 66q-9 14-9 32" stroke="#fffdf2" stroke-width="3.5" stroke-linecap="round" fill="none" opacity=".7"/>
<path d="M36 34h48l4 12q-28 7-56 0Z" fill="url(#lcap)"/><path d="M33 44q27 6 54 0" stroke="#e2b96f" stroke-width="2" fill="none"/>
<path d="M34 146q26 6 52 0l-5 12H39Z" fill="url(#lcap)"/><path d="M34 147q26 6 52 0" stroke="#e2b96f" stroke-width="2" fill="none"/>
<path d="M60 158v6M54 164h12l2 22H52Z" stroke="#a8371c" stroke-width="2" fill="#b5442a"/><path d="M56 168v17M60 168v18M64 168v17" stroke="#e58a5c" stroke-width="1" opacity=".7"/>
</svg>`
