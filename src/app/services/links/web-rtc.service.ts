import { Injectable, NgZone, inject } from '@angular/core';
import type { DataConnection, MediaConnection, Peer } from 'peerjs';
import { build } from '../../model/build-settings';
import type { VideoCallRef } from '../../model/video-call';
import { openCallMedia } from '../../native/call-media';
import { DataService } from '../data/data.service';
import { EventsService } from '../events.service';

interface Call {
  connection_id: string;
  stream?: MediaStream;
  /** Turns the own picture off. */
  hiding?: ReturnType<typeof setTimeout>;
  peer?: Peer;
  media?: MediaConnection;
  /** The line on which the visitor's browser hears of the switches. */
  back?: DataConnection;
  isAnswered?: boolean;
}

/** From then on the visitor sees nobody until the user wants to be seen; in ms. */
const FIRST_PICTURE = 1000;
const QUIET = { loader: false };

/**
 * The video call with a visitor at the door, one at a time. The visitor calls the phone, which answers by itself.
 * Publishes `call` when the visitor's picture comes, and `video` when the visitor has hung up.
 */
@Injectable({ providedIn: 'root' })
export class WebRtcService {
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly zone = inject(NgZone);

  isMicOff = false;
  isCamOff = false;
  private call?: Call;

  /** Nobody can be called without a camera. */
  get hasCall() {
    return !!this.call;
  }

  /** Opens camera and microphone and waits for the visitor. A call that still runs ends like any other. */
  async init(ref: VideoCallRef, ownView: HTMLVideoElement, visitorView: HTMLVideoElement): Promise<void> {
    if (this.call) this.events.publish('video', { flag: false });
    this.tracksClose();
    const call: Call = (this.call = { connection_id: ref.connection_id });
    try {
      const stream = await openCallMedia();
      // The user may have left in the meantime.
      if (this.call !== call) return stop(stream);
      call.stream = ownView.srcObject = stream;
      ownView.volume = 0;
      ownView.muted = true;
      // Somebody may have used a switch before there was anything to switch.
      this.switchTracks();
      call.hiding = setTimeout(() => {
        this.isCamOff = true;
        this.switchTracks();
      }, FIRST_PICTURE);
      const { Peer } = await import('peerjs');
      if (this.call !== call) return;
      const { host, port, path, secure } = build.call_server;
      const config = { iceServers: build.call_relays() };
      const options = { host, port, path, secure, config, debug: 1 };
      call.peer = this.zone.runOutsideAngular(() => new Peer(ref.connection_id, options));
      this.wait(call, call.peer, ref, visitorView);
    } catch (error) {
      console.warn('The video call did not begin:', (error as Error).message);
      // Nobody could be called: there is nothing to end.
      if (this.call === call && !call.stream) this.tracksClose();
    }
  }

  muteMic(muted: boolean) {
    this.isMicOff = muted;
    this.switchTracks();
    this.tell({ mic_mute: muted });
  }

  muteCam(muted: boolean) {
    clearTimeout(this.call?.hiding);
    this.isCamOff = muted;
    this.switchTracks();
    this.tell({ cam_mute: muted });
  }

  /** Ends the call, if it still runs, and reports how long it was. */
  endCall(ref: VideoCallRef & { duration: string }) {
    // Of a call that never began the switches alone are left.
    if (!this.call) this.isMicOff = this.isCamOff = false;
    if (this.call?.connection_id !== ref.connection_id) return;
    this.tracksClose();
    this.reportEnd(ref);
  }

  /** Others can't take the call as long as the backend believes that it goes on. */
  reportEnd(ref: VideoCallRef & { duration: string }) {
    this.data.getUserVideoEndCall(ref, () => undefined, undefined, QUIET);
  }

  private wait(call: Call, peer: Peer, ref: VideoCallRef, visitorView: HTMLVideoElement) {
    // What a call that is over still reports concerns nobody.
    const when =
      <Args extends unknown[]>(handler: (...args: Args) => void) =>
      (...args: Args) =>
        void this.zone.run(() => this.call === call && handler(...args));
    const log = when((error: Error) => console.warn('Video call:', error.message));
    const hangUp = when(() => {
      this.events.publish('video', { flag: false });
      if (this.call === call) this.tracksClose();
    });

    peer.on('error', log);
    peer.on(
      'connection',
      when((line) => {
        const back = peer.connect(line.peer);
        back.on(
          'open',
          when(() => {
            void back.send('hi!');
            call.back = back;
          }),
        );
        // A visitor who only closes the page doesn't hang up.
        line.on(
          'iceStateChanged',
          when((state) => state === 'disconnected' && line.close()),
        );
        line.on('error', log);
        line.on('close', hangUp);
      }),
    );
    peer.on(
      'call',
      when((media) => {
        call.media = media;
        media.answer(call.stream);
        media.on(
          'stream',
          when((stream) => {
            if (!call.isAnswered) this.data.getVideoAnswer(ref, () => undefined, undefined, QUIET);
            call.isAnswered = true;
            visitorView.srcObject = stream;
            this.events.publish('call', {});
          }),
        );
        media.on('close', hangUp);
      }),
    );
  }

  private switchTracks() {
    for (const track of this.call?.stream?.getTracks() ?? [])
      track.enabled = !(track.kind === 'audio' ? this.isMicOff : this.isCamOff);
  }

  private tell = (change: object) => void this.call?.back?.send(JSON.stringify(change));

  private tracksClose() {
    if (!this.call) return;
    const { hiding, media, stream, peer } = this.call;
    this.call = undefined;
    this.isMicOff = this.isCamOff = false;
    clearTimeout(hiding);
    media?.close();
    stop(stream);
    peer?.destroy();
  }
}

const stop = (stream?: MediaStream) => stream?.getTracks().forEach((track) => track.stop());
