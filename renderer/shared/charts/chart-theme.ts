import type { ChartColours } from './chart-colours';

/** Quiet axes and grid lines: the data is what the eye should find. */
export function chartTheme(colours: ChartColours): object {
  const axis = {
    axisLine: { lineStyle: { color: colours.line } },
    axisTick: { lineStyle: { color: colours.line } },
    axisLabel: { color: colours.muted },
    nameTextStyle: { color: colours.muted },
    splitLine: { lineStyle: { color: colours.line } },
    splitArea: { show: false },
  };
  return {
    backgroundColor: 'transparent',
    // Labels outside of their parts stand on the page: the chart can't see how dark that is
    darkMode: colours.isDark,
    textStyle: { fontFamily: colours.font, color: colours.ink },
    title: { textStyle: { color: colours.ink, fontWeight: 600, fontSize: 13 } },
    legend: { textStyle: { color: colours.muted }, itemWidth: 12, itemHeight: 8 },
    tooltip: {
      backgroundColor: colours.surface,
      borderColor: colours.line,
      textStyle: { color: colours.ink, fontSize: 12 },
    },
    categoryAxis: axis,
    valueAxis: axis,
    timeAxis: axis,
    logAxis: axis,
    // Else each value gets an outline of its own, which blurs small figures
    bar: { label: { color: colours.ink, textBorderWidth: 0 } },
    sunburst: { itemStyle: { borderColor: colours.surface } },
    gauge: { title: { color: colours.muted }, detail: { color: colours.ink } },
  };
}
