/** Creates the global `we` with the version of this build. Imported first, because other modules add to `we`. */
Object.assign(globalThis, { we: JSON.parse(process.env.BUILD_INFO ?? '{}') });
