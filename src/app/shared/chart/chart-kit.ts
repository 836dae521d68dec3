import {
  ArcElement,
  BarController,
  BarElement,
  CategoryScale,
  Chart,
  Filler,
  LinearScale,
  LineController,
  LineElement,
  PieController,
  PointElement,
  Tooltip,
} from 'chart.js';
import labels from 'chartjs-plugin-datalabels';

// Registers only the parts of the library that the portal uses. This file is loaded when the first chart appears.
Chart.register(
  ArcElement,
  BarController,
  BarElement,
  CategoryScale,
  Filler,
  LinearScale,
  LineController,
  LineElement,
  PieController,
  PointElement,
  Tooltip,
);

const { fontFamily, color } = getComputedStyle(document.body);
Chart.defaults.font.family = fontFamily;
Chart.defaults.color = color;

export { Chart, labels };
