import { FONT_FACES } from '../fontFaces';

/**
 * The styles of the screens that stand in for native ones. Their colours are those that the app gives the
 * page.
 */
export const SCREEN_STYLE = `
.screen {
  box-sizing: border-box;
  padding: 0;
  border: 0;
  color: var(--onSurface);
  background: var(--surface);
  font: 400 16px/24px ${FONT_FACES.regular.fontFamily};
}
.screen::backdrop { background: var(--backdrop); }
.screen [hidden] { display: none !important; }
.screen h2 { margin: 0; font: inherit; font-weight: 500; }

.screen button {
  min-height: 48px;
  padding: 0 20px;
  border: 1px solid var(--outline);
  border-radius: 12px;
  color: var(--primary);
  background: transparent;
  font: inherit;
  font-weight: 500;
  cursor: pointer;
}
.screen button:focus-visible { outline: 3px solid var(--info); outline-offset: 2px; }
.screen button:disabled {
  border-color: transparent;
  color: var(--onSurfaceDisabled);
  background: var(--surfaceDisabled);
  cursor: default;
}
.screen .main:enabled { border-color: transparent; color: var(--onPrimary); background: var(--primary); }
.screen .buttons { display: flex; flex-wrap: wrap; justify-content: flex-end; gap: 12px; }

.screen.camera { width: 100vw; max-width: none; height: 100dvh; max-height: none; }
.screen.camera[open] { display: flex; flex-direction: column; }
.screen .view { position: relative; flex: 1; min-height: 0; overflow: hidden; background: var(--scrim); }
.screen video { width: 100%; height: 100%; object-fit: cover; }
.screen .aim {
  position: absolute;
  inset: 0;
  width: min(80%, 400px);
  height: min(40%, 200px);
  margin: auto;
  border: 3px solid var(--onBrand);
  border-radius: 16px;
  box-shadow: 0 0 0 100vmax color-mix(in srgb, var(--scrim) 40%, transparent);
}
.screen .status, .screen .close {
  position: absolute;
  color: var(--onBrand);
  background: color-mix(in srgb, var(--scrim) 70%, transparent);
}
.screen .status {
  inset: auto 16px 16px;
  width: fit-content;
  margin: 0 auto;
  padding: 8px 16px;
  border-radius: 12px;
  text-align: center;
}
.screen .close {
  top: 12px;
  inset-inline-start: 12px;
  width: 48px;
  padding: 0;
  border: 0;
  border-radius: 50%;
  font-size: 28px;
}

.screen .panel { display: flex; flex-direction: column; gap: 16px; max-height: 55%; padding: 16px; }
/* The room around them is for the mark of the keyboard's focus. */
.screen .choices { display: flex; flex-direction: column; gap: 8px; margin: -6px; padding: 6px; overflow: auto; }
.screen .choices button { min-height: 56px; flex: none; text-align: start; }
.screen .cart { flex: 1; margin: 0; padding: 0; overflow: auto; list-style: none; }
.screen .cart li {
  display: flex;
  align-items: center;
  gap: 8px;
  padding: 4px 0;
  border-bottom: 1px solid var(--hairline);
  animation: taken 1s;
}
@keyframes taken { from { background: var(--primaryContainer); } }
.screen .cart span { flex: 1; overflow-wrap: anywhere; }
.screen .cart button { width: 48px; padding: 0; border: 0; font-size: 24px; }
.screen output { min-width: 3ch; text-align: center; font-weight: 700; font-variant-numeric: tabular-nums; }
@media (orientation: landscape) {
  .screen.camera[open] { flex-direction: row; }
  .screen .panel { width: min(360px, 50%); max-height: none; box-sizing: border-box; justify-content: flex-end; }
}

.screen.card { width: calc(100% - 32px); max-width: 480px; padding: 24px; border-radius: 24px; }
.screen.card[open] { display: flex; flex-direction: column; gap: 16px; }
.screen textarea {
  box-sizing: border-box;
  width: 100%;
  height: 50vh;
  padding: 12px;
  border: 0;
  border-radius: 12px;
  color: inherit;
  background: var(--surfaceContainer);
  font: 13px/18px monospace;
  white-space: pre;
  resize: none;
}
`;
