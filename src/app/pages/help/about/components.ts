import { PackageDescription } from '@core/backend/app-records';

/** The version of the portal, and those of its most important packages. */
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
