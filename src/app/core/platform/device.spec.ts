/*
 * Runs four sample user agents through the functions that tell the type of a device and the name
 * of its system.
 */
import { describe, expect, it } from 'vitest';
import { deviceType, platformOf } from './device';

const agents = {
  desk: 'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 Chrome/120.0 Safari/537.36',
  androidPhone: 'Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/120.0 Mobile Safari/537.36',
  androidTablet: 'Mozilla/5.0 (Linux; Android 14; SM-X900) AppleWebKit/537.36 Chrome/120.0 Safari/537.36',
  ipad: 'Mozilla/5.0 (iPad; CPU OS 12_0 like Mac OS X) AppleWebKit/605.1 Version/12.0 Mobile/15E148 Safari/604.1',
};

describe('the device', () => {
  // The Android tablet's agent has no "Mobile", so deviceType answers 'C' before it tries its
  // tablet pattern; the iPad's has "Mobile/15E148" and gets as far as 'T'.
  it.each([
    ['desk', 'C', 'Win32', 'Windows'],
    ['androidPhone', 'S', 'Linux armv8l', 'Android'],
    ['androidTablet', 'C', 'Linux armv8l', 'Android'],
    ['ipad', 'T', 'iPad', 'iOS'],
  ] as const)('%s is of type %s', (name, type, platform, system) => {
    expect(deviceType(agents[name])).toBe(type);
    expect(platformOf(platform, agents[name])).toBe(system);
  });
});
