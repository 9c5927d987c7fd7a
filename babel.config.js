/**
 * What these modules say depends on the interface language, which the React Compiler can't see: it would show
 * the first answer of `formatDate(date)` until the date changes. Known to answer plain values, their functions
 * are called at every drawing. A feature keeps such functions in files named `…Texts.ts`.
 */
const TEXT_MODULES =
  /^@\/(format\/(?!use)\w+|i18n\/(localizeError|message|serverWords|translate)|api\/formErrors)$|\/\w+Texts$/;

const plainFunction = {
  kind: 'function',
  positionalParams: [],
  restParam: 'read',
  calleeEffect: 'read',
  returnType: { kind: 'type', name: 'Primitive' },
  returnValueKind: 'primitive',
};

const compiler = {
  // What it can't memoise would be drawn at every change: better no build than a slow counter.
  panicThreshold: 'all_errors',
  environment: {
    moduleTypeProvider: (name) =>
      TEXT_MODULES.test(name) ? { kind: 'object', properties: { '*': plainFunction } } : null,
  },
};

module.exports = (api) => {
  // Metro asks for the React Compiler itself; tests must run the same compiled components.
  const isTest = api.env('test');
  return {
    presets: [['babel-preset-expo', { 'react-compiler': compiler }]],
    // Takes single parts of the Material kit; its index would load all of it at start-up.
    plugins: isTest ? [['babel-plugin-react-compiler', compiler]] : ['react-native-paper/babel'],
  };
};
