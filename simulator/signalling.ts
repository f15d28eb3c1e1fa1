import type { IncomingMessage } from 'node:http';
import type { Socket } from 'node:net';
import { WebSocketServer } from 'ws';
import type { WebSocket } from 'ws';

interface Message {
  type: string;
  dst?: string;
}

/** Where the two browsers of a video call find each other: it hands on what one has for the other. */
export class Signalling {
  private readonly upgrades = new WebSocketServer({ noServer: true });
  private readonly peers = new Map<string, WebSocket>();

  take = (request: IncomingMessage, socket: Socket, head: Buffer) =>
    this.upgrades.handleUpgrade(request, socket, head, (link) => {
      const id = new URL(request.url!, 'http://localhost').searchParams.get('id') ?? '';
      const say = (to: WebSocket, message: object) => to.send(JSON.stringify(message));
      if (!id || this.peers.has(id)) {
        say(link, { type: 'ID-TAKEN' });
        return link.close();
      }
      this.peers.set(id, link);
      link.on('close', () => this.peers.delete(id));
      link.on('message', (text) => {
        const message = JSON.parse(String(text)) as Message;
        if (!message.dst) return;
        const other = this.peers.get(message.dst);
        if (other) say(other, { ...message, src: id });
        else if (message.type === 'OFFER') say(link, { type: 'EXPIRE', src: message.dst });
      });
      say(link, { type: 'OPEN' });
    });

  close() {
    for (const link of this.peers.values()) link.terminate();
  }
}
