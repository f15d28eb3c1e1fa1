import { facility } from './phone';

export interface TcpSocket {
  /** Whether anything takes a connection there. Sends nothing. */
  probe(options: { host: string; port: number }): Promise<{ isConnected: boolean }>;
}

export const tcpSocket = facility<TcpSocket>('TcpSocket');
