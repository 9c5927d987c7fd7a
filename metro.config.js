const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// A screen's module is evaluated when the screen first opens, not at start-up.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: false, inlineRequires: true },
});

// `npm run gallery` opens the gallery of the kit in place of the app.
if (process.env.TARVELO_ENTRY) {
  const { rewriteRequestUrl } = config.server;
  config.server.rewriteRequestUrl = (url) =>
    rewriteRequestUrl(url).replace('/index.ts.bundle', `/${process.env.TARVELO_ENTRY}.bundle`);
}

module.exports = config;
