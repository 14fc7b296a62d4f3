// Everything that this front end draws with the chart library, in one file that is fetched with the first chart.
import { BarChart, GaugeChart, HeatmapChart, LineChart, PieChart, ScatterChart, SunburstChart } from 'echarts/charts';
import {
  AriaComponent,
  DatasetComponent,
  DataZoomComponent,
  GraphicComponent,
  GridComponent,
  LegendComponent,
  MarkAreaComponent,
  MarkLineComponent,
  PolarComponent,
  TitleComponent,
  TooltipComponent,
  VisualMapComponent,
} from 'echarts/components';
import { init, use } from 'echarts/core';
import { CanvasRenderer } from 'echarts/renderers';

use([
  AriaComponent,
  BarChart,
  CanvasRenderer,
  DatasetComponent,
  DataZoomComponent,
  GaugeChart,
  GraphicComponent,
  GridComponent,
  HeatmapChart,
  LegendComponent,
  LineChart,
  MarkAreaComponent,
  MarkLineComponent,
  PieChart,
  PolarComponent,
  ScatterChart,
  SunburstChart,
  TitleComponent,
  TooltipComponent,
  VisualMapComponent,
]);

export { init };
