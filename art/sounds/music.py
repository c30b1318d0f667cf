"""
The music: one question of four notes (A D E C) over slow, open chords.

Each piece is written as bars of chords and a melody. A piano comes from fluidsynth; pads, pulses and the bass are
made here. Pieces end where they begin, so they loop.
"""
import os
import struct
import subprocess
import tempfile

import numpy as np
from scipy import signal

from synth import RATE, band, curve, decay, noise, note, place, rng, samples, save, times, wrap

SOUNDFONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2"


def pad(name, seconds, bright):
    """One long soft note: three slightly untuned strings that open and close again."""
    f = note(name)
    long = seconds + 3.5
    t = times(long)
    swell = curve(long, (0, 0), (min(2.2, seconds * 0.45), 1), (seconds, 0.75), (long, 0)) ** 1.4
    count = int(min(16, 5000 / f))
    strengths = np.array([1 / k * np.exp(-k * f / (bright * 900)) for k in range(1, count + 1)])
    cycle = np.sin(np.outer(np.arange(1, count + 1), np.linspace(0, 2 * np.pi, 2048, endpoint=False)))
    table = (strengths[:, None] * cycle).sum(0)
    sides = []
    for side in (-1, 1):
        out = np.zeros(len(t))
        for detune in (-0.0022, 0.0004, 0.0027):
            drift = 1 + detune * side + 0.0007 * np.sin(2 * np.pi * rng.uniform(0.1, 0.3) * t + rng.uniform(0, 6))
            phase = np.cumsum(f * drift) / RATE + rng.uniform()
            out += np.interp(phase % 1 * 2048, np.arange(2048), table)
        sides.append(out * swell)
    return np.stack(sides) / 3


def pluck(name, strength=1.0):
    f = note(name)
    x = sum(np.sin(2 * np.pi * f * k * times(0.9)) / k ** 1.5 * 0.5 ** (times(0.9) / (0.13 / k)) for k in (1, 2, 3, 4))
    return x * strength * np.minimum(times(0.9) / 0.004, 1)


def piano(notes, seconds):
    """Plays (second, name, strength, length) on a soft piano."""
    events = []
    for at, name, strength, length in notes:
        key = int(round(69 + 12 * np.log2(note(name) / 440)))
        events += [(at, 0x90, key, int(strength)), (at + length, 0x80, key, 0)]
    events.sort()
    track, last = bytearray(b"\x00\xc0\x00"), 0
    for at, kind, key, strength in events:
        now = int(round(at * 960))  # 480 ticks a beat at 120 beats a minute
        wait, last = now - last, now
        track += bytes([wait >> 14 & 127 | 128, wait >> 7 & 127 | 128, wait & 127, kind, key, strength])
    track += b"\x00\xff\x2f\x00"
    with tempfile.TemporaryDirectory() as folder:
        midi, raw = os.path.join(folder, "a.mid"), os.path.join(folder, "a.raw")
        with open(midi, "wb") as file:
            file.write(b"MThd" + struct.pack(">IHHH", 6, 0, 1, 480) + b"MTrk" + struct.pack(">I", len(track)) + track)
        subprocess.run(["fluidsynth", "-ni", "-q", "-R", "0", "-C", "0", "-g", "0.7", "-r", str(RATE), "-O", "s16",
                        "-T", "raw", "-F", raw, SOUNDFONT, midi], check=True, stdout=subprocess.DEVNULL)
        x = np.fromfile(raw, "<i2").reshape(-1, 2).T / 32768
    out = np.zeros((2, samples(seconds)))
    place(out, x, 0)
    return band(out, 60, 2600, 1)  # felt between hammer and string


def hall(x, seconds=5.5):
    """A very large, dark room."""
    tails = [band(noise(seconds), 150, 3000, 1) * decay(seconds, 0.65, 0.05) for _ in range(2)]
    return np.stack([signal.fftconvolve(side, tail / np.sqrt(np.sum(tail ** 2))) for side, tail in zip(x, tails)])


CHORDS = {
    "Dm9": ["D2", "A2", "F3", "C4", "E4"], "Bbmaj": ["Bb1", "F2", "D3", "A3", "C4"],
    "Fmaj": ["F2", "C3", "A3", "E4", "G4"], "C/E": ["E2", "C3", "G3", "D4", "E4"],
    "Gm9": ["G2", "D3", "Bb3", "F4", "A4"], "Am7": ["A2", "E3", "C4", "G4"],
    "Ebmaj": ["Eb2", "Bb2", "G3", "D4", "A4"], "Asus": ["A2", "E3", "A3", "D4", "E4"],
    "Dadd": ["D2", "A2", "D3", "E4", "A4"],
}


class Piece:
    """Layers of one length. Bars have four beats."""

    def __init__(self, beat, chords, bars_each=2):
        self.beat, self.chords, self.span = beat, chords, beat * 4 * bars_each
        self.seconds = self.span * len(chords)
        self.tail = 9
        self.out = self.layer()
        self.sent = self.layer()  # goes to the hall

    def layer(self):
        return np.zeros((2, samples(self.seconds + self.tail)))

    def add(self, x, gain, echo):
        self.out += x * gain
        self.sent += x * gain * echo

    def pads(self, gain, bright):
        x = self.layer()
        for i, chord in enumerate(self.chords):
            open_up = bright[i % len(bright)]
            for k, name in enumerate(CHORDS[chord]):
                place(x, pad(name, self.span, open_up), i * self.span, 0.45 if k == 0 else 0.5)
        self.add(x, gain, 0.5)

    def melody(self, phrases, gain):
        """phrases: {chord index: [(beat, note, strength, beats)]}"""
        notes = [(i * self.span + at * self.beat + rng.uniform(0, 0.018), name, strength, length * self.beat)
                 for i, phrase in phrases.items() for at, name, strength, length in phrase]
        self.add(piano(notes, self.seconds + self.tail), gain, 0.9)

    def pulse(self, gain, steps=4, levels=None):
        """Broken chords that run through the piece."""
        x = self.layer()
        for i, chord in enumerate(self.chords):
            names = [n[:-1] + str(int(n[-1]) + 1) for n in CHORDS[chord][1:]]
            order = [0, 2, 1, 3, 2, 1] if len(names) > 3 else [0, 2, 1]
            count = int(self.span / self.beat * steps)
            for s in range(count):
                level = (levels[i] if levels else 1) * (1 if s % steps == 0 else 0.55)
                if level:
                    one = pluck(names[order[s % len(order)]], level)
                    side = 0.5 + 0.32 * np.sin(s * 0.8)
                    place(x, np.stack([one * (1 - side), one * side]), i * self.span + s * self.beat / steps)
        self.add(x, gain, 0.55)

    def heart(self, gain):
        """A low drum on the first beat and just before the third."""
        fall = 44 + 40 * np.exp(-times(0.7) / 0.03)
        drum = np.sin(2 * np.pi * np.cumsum(fall) / RATE) * decay(0.7, 0.1, 0.004)
        brush = band(noise(0.12), 5000, 11000) * decay(0.12, 0.018)
        x = self.layer()
        for bar in range(int(round(self.seconds / self.beat / 4))):
            for at, strength in ((0, 1), (1.75, 0.6)):
                place(x, np.stack([drum, drum]), (bar * 4 + at) * self.beat, strength)
            for at in range(8):
                place(x, np.stack([brush, brush]), (bar * 4 + at * 0.5) * self.beat, 0.05 if at % 2 else 0.1)
        self.add(x, gain, 0.12)

    def finish(self, name, peak, echo=0.5):
        wet = hall(self.sent)[:, :self.out.shape[1] + samples(5)]
        whole = np.zeros_like(wet)
        place(whole, self.out, 0)
        whole = wrap(band(whole + echo * wet, 28), self.seconds)
        save(name, np.tanh(whole / np.max(np.abs(whole)) * 1.3), peak, looped=True, quality=4)


QUESTION = [(0, "A4", 58, 1.5), (1.5, "D5", 64, 1.5), (3, "E5", 60, 2), (5, "C5", 50, 3)]
ANSWER = [(0, "F5", 62, 1.5), (1.5, "E5", 56, 1.5), (3, "C5", 54, 1), (4, "A4", 58, 4)]
FALL = [(1, "G5", 48, 1), (2, "E5", 50, 1), (3, "D5", 52, 3), (6, "C5", 42, 2)]
LOW = [(0, "D3", 46, 6), (2, "A3", 40, 4), (4, "E4", 44, 4)]
REST = [(2, "A5", 34, 2), (4, "E5", 32, 4)]

DISCOVERY = ["Dm9", "Bbmaj", "Fmaj", "C/E", "Dm9", "Bbmaj", "Gm9", "Am7",
             "Bbmaj", "Fmaj", "Ebmaj", "Asus", "Dm9", "Bbmaj", "Fmaj", "Asus"]


def discovery():
    """Chapter 1: someone walks carefully through a very large place."""
    calm = Piece(60 / 63, DISCOVERY)
    calm.pads(0.15, [0.8, 0.9, 1.4, 1.1, 0.9, 1.2, 1.6, 1.2])
    calm.melody({0: LOW, 2: QUESTION, 3: REST, 4: QUESTION, 5: ANSWER, 7: FALL, 8: ANSWER, 9: QUESTION,
                 10: [(0, "D5", 60, 3), (3, "Eb5", 52, 1), (4, "D5", 58, 4)], 11: FALL, 12: LOW, 13: REST,
                 14: QUESTION}, 5)
    calm.pulse(0.18, 2, [0, 0, 0, 0, .5, .6, .8, .8, 1, 1, 1, .7, .4, 0, 0, 0])
    calm.finish("Music/Discovery", 0.62)

    # The same bars with a pulse, so the game can fade from one to the other at any moment.
    alert = Piece(60 / 63, DISCOVERY)
    alert.pads(0.14, [1.0, 1.4])
    alert.pulse(0.24, 4)
    alert.heart(0.3)
    alert.finish("Music/DiscoveryDynamic", 0.62, 0.4)


def menu():
    """The menu: the same question, asked by the lodestar itself, in a warmer light."""
    piece = Piece(60 / 56, ["Fmaj", "Dadd", "Bbmaj", "C/E", "Fmaj", "Gm9", "Bbmaj", "Asus", "Dm9", "Bbmaj"])
    piece.pads(0.15, [1.2, 0.9, 1.5, 1.3, 1.7])
    piece.melody({0: QUESTION, 1: REST, 2: ANSWER, 3: FALL, 4: QUESTION, 5: ANSWER, 6: [(0, "D5", 60, 2), (2, "F5", 62, 2),
                  (4, "A5", 56, 4)], 7: [(0, "G5", 54, 2), (2, "E5", 50, 6)], 8: LOW, 9: REST}, 5)
    piece.pulse(0.17, 2, [0, 0, 0.5, 0.7, 0.9, 1, 1, 0.7, 0.3, 0])
    piece.finish("Music/Menu", 0.62)


def make():
    discovery()
    menu()


if __name__ == "__main__":
    make()
