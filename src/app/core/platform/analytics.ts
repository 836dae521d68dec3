/**
 * The web-analytics service, if the installation has one. The installation adds a script that sets `window.webAnalytics`;
 * without it nothing is counted.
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

/** Reports that a page was opened. The query is left out, because it can contain a token or a customer's data. */
export const pageView = (url: string): void => window.webAnalytics?.pageView(url.split(/[?;]/)[0]);
