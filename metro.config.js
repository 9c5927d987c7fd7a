const { getDefaultConfig } = require('expo/metro-config');
const { mkdirSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');

const iconOutlines = require('./scripts/iconOutlines');

const config = getDefaultConfig(__dirname);

// A screen's module is evaluated when the screen first opens, not at start-up.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: false, inlineRequires: true },
});

// A browser's typefaces come packed.
config.resolver.assetExts.push('woff2');

// Hindi is written as it is: escaped, it would take twice the room.
config.transformer.minifierConfig.output.ascii_only = false;

// Expo's own fetch takes an answer that breaks off halfway for a whole one, so that a report could be cut short
// without a word. React Native's says that it failed.
process.env.EXPO_PUBLIC_USE_RN_FETCH = '1';

// Build settings are written into the files that read them: what was made with others can't be taken again.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify(settings.sort());

// A browser draws the icons that the code names from their outlines. The library has 7,400 in one font, which takes
// longer to open than the app; it is left for icons whose names are put together while the app runs. Android's build
// packs the font by itself, so the app's JavaScript brings none: it would be there twice, and late for the first screen.
const ICON_LIBRARY = '@react-native-vector-icons/material-design-icons';
const generated = join(__dirname, '.expo');
const icons = join(generated, 'icons.js');
const create = `require('@/platform/browser/createIcon').createIcon(${JSON.stringify(iconOutlines('src'))})`;
mkdirSync(generated, { recursive: true });
writeFileSync(icons, `module.exports = { default: ${create} };\n`);
config.resolver.resolveRequest = (context, name, platform) => {
  if (name !== ICON_LIBRARY) return context.resolveRequest(context, name, platform);
  if (platform === 'android') return context.resolveRequest(context, `${name}/static`, platform);
  return context.originModulePath.includes('LibraryIcon')
    ? context.resolveRequest(context, name, platform)
    : { type: 'sourceFile', filePath: icons };
};

// `npm run gallery` opens the gallery of the kit in place of the app.
if (process.env.TARVELO_ENTRY) {
  const { rewriteRequestUrl } = config.server;
  config.server.rewriteRequestUrl = (url) =>
    rewriteRequestUrl(url).replace('/index.ts.bundle', `/${process.env.TARVELO_ENTRY}.bundle`);
}

module.exports = config;
