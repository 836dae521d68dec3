import { PackageDescription } from '@core/backend/app-records';

/** The portal's own version and those of what it is built with. */
export function componentVersions({ version, dependencies, devDependencies }: PackageDescription) {
  const packages = { ...devDependencies, ...dependencies };
  const all: Record<string, string | undefined> = {
    Tessera: version,
    Angular: packages['@angular/core'],
    Bootstrap: packages['bootstrap'],
    TypeScript: packages['typescript'],
    'Angular Build': packages['@angular/build'],
  };
  return Object.entries(all).map(([label, range = '']) => ({ label, version: range.replace(/^[\^~]/, '') }));
}
