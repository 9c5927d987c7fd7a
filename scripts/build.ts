/*
 * Builds the app for the platform named first on the command line, or for the web when none is.
 */
import { buildApp } from './expo';

const [platform = 'web'] = process.argv.slice(2);
buildApp(platform);
console.log(`The app lies in dist/${platform}.`);
