#!/usr/bin/env bash
# Makes the click of a key: a dry tick over a short wooden knock. Needs sox with MP3.
set -e
tmp=$(mktemp -d)
trap 'rm -rf "$tmp"' EXIT
sox -q -R -n -r 44100 -c 1 "$tmp/tick.wav" synth 0.006 whitenoise gain -6 highpass 2500 lowpass 7000 fade l 0 0.006 0.005 gain -8
sox -q -R -n -r 44100 -c 1 "$tmp/knock.wav" synth 0.035 sine 1500-700 fade l 0.0005 0.035 0.033 gain -9
sox -q -R -m "$tmp/tick.wav" "$tmp/knock.wav" -C 96 src/assets/sounds/Click2.mp3 gain -n -6 pad 0 0.03
