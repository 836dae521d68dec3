/**
 * The web-analytics service of an installation. A script of the installation's own hangs it on the window as
 * `webAnalytics`; without one nothing is counted.
 */
interface WebAnalytics {
  start(trackingId: string): void;
  pageView(path: string): void;
}

declare global {
  interface Window {
    webAnalytics?: WebAnalytics;
  }
}

export const startAnalytics = (trackingId: string): void => window.webAnalytics?.start(trackingId);

/** Without the query: it can hold a token or a customer's data, which are no business of a third party. */
export const pageView = (url: string): void => window.webAnalytics?.pageView(url.split(/[?;]/)[0]);
