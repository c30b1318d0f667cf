"""
What the music is played on. A piece is written as bars of chords with layers over them: pads, broken chords, drums and
melodies. Played instruments come from fluidsynth; all else is made here. Pieces end where they begin, so they loop.
"""
import os
import struct
import subprocess
import tempfile

import numpy as np
from scipy import signal

from synth import RATE, at_loudness, band, curve, decay, modes, noise, note, place, rng, samples, save, times, tone, wrap

# How loud a piece is as a whole. All pieces are alike, so that none is turned down for being the loudest.
CALM, ALERT = -15.7, -16.4

SOUNDFONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2"


def pad(name, seconds, bright, bow=0.6):
    """
    One long soft note: three slightly untuned strings that open and close again. The bow is heard in overtones far above the
    warm ones. They come late and go early, and are so weak that one only misses them.
    """
    f = note(name)
    long = seconds + 3.5
    t = times(long)
    swell = curve(long, (0, 0), (min(2.2, seconds * 0.45), 1), (seconds, 0.75), (long, 0)) ** 1.4
    stroke = bow * curve(long, (0, 0), (seconds * 0.4, 1), (seconds * 0.75, 0.45), (seconds, 0.3), (long, 0))
    k = np.arange(1, int(min(100, 12000 / f)) + 1)
    cycle = np.sin(np.outer(k, np.linspace(0, 2 * np.pi, 2048, endpoint=False))) / k[:, None]
    warm = (np.exp(-k * f / (bright * 900)) * (k <= max(1, min(16, 5000 / f)))) @ cycle
    high = ((1 - np.exp(-(k * f / 4500) ** 2)) * np.exp(-k * f / 6500 - (k * f / 10000) ** 4)) @ cycle
    sides = []
    for side in (-1, 1):
        out = np.zeros(len(t))
        for detune in (-0.0022, 0.0004, 0.0027):
            drift = 1 + detune * side + 0.0007 * np.sin(2 * np.pi * rng.uniform(0.1, 0.3) * t + rng.uniform(0, 6))
            phase = (np.cumsum(f * drift) / RATE + rng.uniform()) % 1 * 2048
            out += np.interp(phase, np.arange(2048), warm) + stroke * np.interp(phase, np.arange(2048), high)
        sides.append(out * swell)
    return np.stack(sides) / 3


def pluck(name, strength=1.0):
    f = note(name)
    x = sum(np.sin(2 * np.pi * f * k * times(0.9)) / k ** 1.5 * 0.5 ** (times(0.9) / (0.13 / k)) for k in (1, 2, 3, 4))
    x = x * np.minimum(times(0.9) / 0.004, 1)
    place(x, NAIL, 0, 0.8)
    return x * strength


# A fingernail leaves a string.
NAIL = band(noise(0.05), 3500, 10000) * decay(0.05, 0.005, 0.0015)

# Instruments of the soundfont: number, how dark their sound is made, and what one hears of the hand or mouth that plays
# them: the noise's lowest and highest frequency, how much of it belongs to the beginning of a note, and its strength.
PIANO, MUSIC_BOX, MARIMBA = (0, 4800, (3000, 9000, 1, 0.2)), (10, 3800, None), (12, 4200, (2500, 9000, 1, 0.2))
ORGAN, HORN, FLUTE = (19, 2800, (3000, 10000, 0.7, 0.05)), (60, 2600, (3000, 9000, 0.6, 0.06)), (73, 6000, (3500, 12000, 0.4, 0.09))
CELLO, VOICE = (42, 5200, (3500, 12000, 0.6, 0.06)), (53, 2600, (4000, 12000, 0.4, 0.1))


def touch(x, low, high, attack, strength):
    """
    Felt on a string, rosin on a bow, breath at a lip: noise that follows what is played. Without it everything sounds as if
    behind a curtain; too much of it hisses.
    """
    loud = np.abs(x).mean(0)
    slow, quick = (np.maximum(0, band(loud, None, f, 1)) for f in (6, 40))
    beginning = np.maximum(0, quick - slow)
    shape = (1 - attack) * slow + attack * 2.5 * beginning
    return np.stack([band(band(noise(len(loud) / RATE)[:len(loud)], low, high, 1), None, 5000, 1) for _ in range(2)]) * shape * strength


def play(instrument, notes, seconds, swell=()):
    """Plays (second, name, strength, length) softly. The swell is a line through (second, 0 to 127) over all notes."""
    number, dark, hand = instrument
    events = []
    if swell:
        steps = np.arange(0, seconds, 0.05)
        events += [(at, 0xB0, 11, int(level)) for at, level in zip(steps, np.interp(steps, *zip(*swell)))]
    for at, name, strength, length in notes:
        key = int(round(69 + 12 * np.log2(note(name) / 440)))
        events += [(at, 0x90, key, int(strength)), (at + length, 0x80, key, 0)]
    events.sort()
    track, last = bytearray([0, 0xC0, number]), 0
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
    soft = band(out, 60, dark, 1)  # as if felt lay between hammer and string
    return soft + touch(soft, *hand) if hand else soft


def hall(x, seconds=5.5, air=0.5):
    """A very large room. Its air swallows high tones within half a second; that first half second is what makes it a room."""
    tails = [band(noise(seconds), 150, 3000, 1) * decay(seconds, 0.65, 0.05) for _ in range(2)]
    tails = [tail / np.sqrt(np.sum(tail ** 2)) for tail in tails]
    for tail in tails:
        shine = band(noise(seconds), 4000, 13000, 1) * decay(seconds, 0.16, 0.02)
        tail += air * shine / np.sqrt(np.sum(shine ** 2))
    return np.stack([signal.fftconvolve(side, tail) for side, tail in zip(x, tails)])


CHORDS = {
    "Dm9": ["D2", "A2", "F3", "C4", "E4"], "Bbmaj": ["Bb1", "F2", "D3", "A3", "C4"],
    "Fmaj": ["F2", "C3", "A3", "E4", "G4"], "C/E": ["E2", "C3", "G3", "D4", "E4"],
    "Gm9": ["G2", "D3", "Bb3", "F4", "A4"], "Am7": ["A2", "E3", "C4", "G4"],
    "Ebmaj": ["Eb2", "Bb2", "G3", "D4", "A4"], "Asus": ["A2", "E3", "A3", "D4", "E4"],
    "Am/C": ["C2", "G2", "E3", "A3", "E4"], "Fadd": ["F2", "C3", "G3", "A3", "C4"], "D5": ["D2", "A2", "D3", "A3", "D4"],
    "Dadd": ["D2", "A2", "D3", "E4", "A4"],
}


class Piece:
    """Layers of one length."""

    def __init__(self, beat, chords, bars_each=2, beats=4):
        self.beat, self.beats, self.chords, self.span = beat, beats, chords, beat * beats * bars_each
        self.seconds = self.span * len(chords)
        self.tail = 9
        self.out = self.layer()
        self.sent = self.layer()  # goes to the hall

    def layer(self):
        return np.zeros((2, samples(self.seconds + self.tail)))

    def add(self, x, gain, echo):
        self.out += x * gain
        self.sent += x * gain * echo

    def pads(self, gain, bright, bow=1.4):
        x = self.layer()
        for i, chord in enumerate(self.chords):
            open_up = bright[i % len(bright)]
            for k, name in enumerate(CHORDS[chord]):
                place(x, pad(name, self.span, open_up, bow), i * self.span, 0.45 if k == 0 else 0.5)
        self.add(x, gain, 0.5)

    def melody(self, phrases, gain, instrument=PIANO, echo=0.9):
        """phrases: {chord index: [(beat, note, strength, beats)]}"""
        notes = [(i * self.span + at * self.beat + rng.uniform(0, 0.018), name, strength, length * self.beat)
                 for i, phrase in phrases.items() for at, name, strength, length in phrase]
        self.add(play(instrument, notes, self.seconds + self.tail), gain, echo)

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
        for bar in range(int(round(self.seconds / self.beat / self.beats))):
            for at, strength in ((0, 1), (1.75, 0.6)):
                place(x, np.stack([drum, drum]), (bar * self.beats + at) * self.beat, strength)
            for at in range(self.beats * 2):
                place(x, np.stack([brush, brush]), (bar * self.beats + at * 0.5) * self.beat, 0.05 if at % 2 else 0.1)
        self.add(x, gain, 0.12)

    def machine(self, gain, strokes):
        """Something heavy that works in time. strokes: (beat of the bar, strength, pitch of its iron)"""
        x = self.layer()
        for bar in range(int(round(self.seconds / self.beat / self.beats))):
            for k, (at, strength, pitch) in enumerate(strokes):
                f = note(pitch)
                thud = tone(38 + 50 * np.exp(-times(0.6) / 0.025), 0.6) * decay(0.6, 0.09, 0.003)
                iron = modes(0.6, [(f, 0.16, 0.07), (f * 2.76, 0.09, 0.05), (f * 5.4, 0.04, 0.03)])
                hiss = band(noise(0.6), 900, 4200) * curve(0.6, (0, 0), (0.08, 0.05), (0.6, 0))
                steam = band(noise(0.6), 4000, 11000) * curve(0.6, (0, 0), (0.1, 0.022), (0.25, 0.012), (0.6, 0))
                one, side = (thud + iron + hiss + steam) * strength, 0.5 + (0.22 if k % 2 else -0.22)
                place(x, np.stack([one * (1 - side), one * side]), (bar * self.beats + at) * self.beat)
        self.add(x, gain, 0.35)

    def air(self, gain, low, high, breath):
        """Wind, rain or water: noise that comes and goes every so many seconds, a whole number of times a piece."""
        count = max(1, round(self.seconds / breath))
        length = self.seconds + self.tail
        swell = 0.65 + 0.35 * np.sin(2 * np.pi * count * times(length) / self.seconds)
        end = curve(length, (0, 0), (self.tail, 1), (self.seconds, 1), (length, 0)) ** 0.5
        self.add(np.stack([band(noise(length), low, high, 1) for _ in range(2)]) * swell * end, gain, 0)

    def finish(self, name, decibels=CALM, echo=0.5, air=0.8):
        wet = hall(self.sent, air=air)[:, :self.out.shape[1] + samples(5)]
        whole = np.zeros_like(wet)
        place(whole, self.out, 0)
        whole = wrap(band(whole + echo * wet, 28), self.seconds)
        save(name, at_loudness(whole, decibels), None, looped=True, quality=4)
