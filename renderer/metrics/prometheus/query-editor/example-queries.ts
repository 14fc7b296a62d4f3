import { marker } from '../../../shared/translation/marker';

export interface ExampleQuery {
  heading: string;
  query: string;
}

export interface ExampleGroup {
  name: string;
  icon: string;
  examples: ExampleQuery[];
}

/** Queries for one host, which its UUID names in Prometheus. */
export function exampleQueries(uuid: string): ExampleGroup[] {
  const transmitted = `rate(node_network_transmit_bytes_total{uuid="${uuid}", device="enp0s8"}[2m])`;
  const driveC = (part: string): string =>
    `(windows_logical_disk_${part}_bytes{uuid="${uuid}", volume="C:"} / 1024 / 1024)`;
  return [
    {
      name: 'Linux',
      icon: 'fa-brands fa-linux',
      examples: [
        {
          heading: marker('Linux memory usage in percent'),
          query: `node_memory_MemAvailable_bytes{uuid="${uuid}"} / node_memory_MemTotal_bytes{uuid="${uuid}"} * 100`,
        },
        {
          heading: marker('Average MB/s network traffic (transmit) over the last 2 minutes'),
          query: `${transmitted} / 1024 / 1024`,
        },
        {
          heading: marker('Average Mbit/s network traffic (transmit) over the last 2 minutes'),
          query: `${transmitted} * 8 / 1000 / 1000`,
        },
        {
          heading: marker(
            'Average Mbit/s network traffic (transmit) of all network interfaces over the last 2 minutes',
          ),
          query: `sum(rate(node_network_transmit_bytes_total{uuid="${uuid}"}[2m])) * 8 / 1000 / 1000`,
        },
        {
          heading: marker('Average MB/s written to disk sda over the last 2 minutes'),
          query: `rate(node_disk_written_bytes_total{uuid="${uuid}", device="sda"}[2m]) / 1024 / 1024`,
        },
      ],
    },
    {
      name: 'Windows',
      icon: 'fa-brands fa-windows',
      examples: [
        {
          heading: marker('Windows CPU usage in percentage'),
          query: `100 - rate(windows_cpu_time_total{uuid="${uuid}",mode="idle"}[5m]) * 100`,
        },
        {
          heading: marker('Windows Disk usage in percentage'),
          query: `100 - ${driveC('free')} / ${driveC('size')} * 100`,
        },
        {
          heading: marker('Windows memory usage in percentage'),
          query: `windows_os_physical_memory_free_bytes{uuid="${uuid}"} /windows_cs_physical_memory_bytes{uuid="${uuid}"} * 100`,
        },
      ],
    },
  ];
}
