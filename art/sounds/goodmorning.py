"""
The music of the last film, in which the first cell stands open. All game long the tune D F A G E has stopped on its E. Here it
goes on: out of D minor, at the window, into D major, and home. It is as long as the film, and is over when the picture is dark.
"""
import numpy as np
from scipy.interpolate import PchipInterpolator

from orchestra import CELLO, FLUTE, MUSIC_BOX, PIANO, VOICE, hall, play
from synth import at_loudness, band, curve, note, place, rng, samples, save

LENGTH = 51.2

# Where the film is at some beats. In between the time bends a little, as it does for people who play together.
#        light      the cell    the bed     it is empty  turning    the words   the window  dark        silence
BEATS = (0, 8, 16, 24, 32, 40, 48, 56, 64)
SECONDS = (0.5, 6.6, 12.6, 18.8, 25.1, 30.7, 36.3, 42.0, 48.6)
when = PchipInterpolator(BEATS, SECONDS)

VIOLINS, VIOLAS, BASSES = (48, 5200, (4500, 12000, 0.2, 0.1)), (49, 4200, (4000, 11000, 0.2, 0.08)), (43, 1600, None)
HARP, HORN, KETTLE = (46, 4600, (3500, 10000, 1, 0.25)), (60, 2400, (3000, 9000, 0.4, 0.08)), (47, 1200, None)

# Each part from a beat on: note:beats, r for a rest.
BASS = (8, "D2:3 F2:2 E2:1 A2:2  Bb2:3 A2:1 G2:2 C3:2  F2:4 Bb1:4  G2:2 A2:2 Bb2:2 A2:2  D2:3 G2:2 E2:1 A2:2  B2:3 G2:2 E2:1 A2:1 A1:1  D2:7")
TENOR = (0, "D3:8  D3:3 C3:5  F3:4 D3:3 E3:1  C3:4 D3:4  D3:2 C3:2 D3:2 E3:2  F#3:3 D3:3 E3:2  F#3:3 D3:3 E3:2  D3:7")
ALTO = (0, "A3:4 Bb3:4  A3:5 G3:3  A3:4 F3:3 G3:1  F3:8  Bb3:2 A3:4 G3:2  A3:3 B3:3 A3:2  A3:3 B3:3 A3:1 G3:1  F#3:7")
SECOND = (0, "E4:4 F4:4  F4:5 E4:3  D4:3 C4:3 Bb3:2  A3:8  F4:6 D4:1 C#4:1  D4:7 C#4:1  D4:7 C#4:1  A3:7")

BREATH = (0, "A5:8")
CLIMB = (32, "D5:1 F5:1 F5:1 A5:1 A5:1 C6:1 A5:0.5 G5:0.5 E5:0.5 C#5:0.5")
TUNE = (40, "D5:1.5 F#5:1.5 A5:2 G5:1 E5:2")
HOME = (48, "F#5:1.5 A5:1.5 D6:1.5 B5:0.5 G5:1 E5:2 D5:7")
OTHER_VOICE = (41.5, "A3:1.5 B3:1 D4:1 E4:1 D4:1 C#4:1  B3:1.5 C#4:1.5 D4:1 F#4:1 E4:1 D4:1 C#4:1  D4:2 A3:5")

CHORDS = [(32, "G2 D3 Bb3 D4 F4"), (34, "A2 F3 A3 C4 F4"), (36, "Bb2 F3 A3 D4 F4"), (38, "A2 E3 G3 D4 E4"), (40, "D3 A3 D4 F#4 A4"), (43, "G2 D3 B3 D4 A4"),
          (45, "E3 B3 D4 G4 B4"), (46, "A2 E3 A3 D4 E4"), (48, "B2 F#3 A3 D4 F#4"), (51, "G2 D3 B3 D4 F#4"), (53, "E3 B3 D4 G4 B4"), (54, "A2 E3 A3 D4 E4"), (55, "A2 E3 G3 C#4 E4")]


def read(part, strength=64):
    at, text = part
    notes = []
    for word in text.split():
        name, beats = word.split(":")
        if name != "r":
            notes.append((at, name, strength, float(beats)))
        at += float(beats)
    return notes


class Score:
    def __init__(self):
        self.out, self.sent = np.zeros((2, samples(LENGTH + 3))), np.zeros((2, samples(LENGTH + 3)))

    def add(self, instrument, notes, gain, side=0.0, echo=0.7, swell=(), overlap=0.06, early=0.0):
        """side: from -1, left, to 1, right. swell: (beat, 0 to 127). Slow instruments begin a little early."""
        timed = []
        for at, name, strength, beats in notes:
            begin = max(0, float(when(min(at, 64))) - early + rng.normal(0, 0.008))
            end = float(when(min(at + beats, 64))) + overlap
            timed.append((begin, name, int(np.clip(strength + rng.normal(0, 2), 1, 127)), end - begin))
        # Written as one hears it; the synthesizer's own scale is steeper.
        x = play(instrument, timed, LENGTH + 3, [(float(when(at)), 127 * (level / 127) ** 0.6) for at, level in swell])
        x = x * gain * np.array([[min(1, 1 - side)], [min(1, 1 + side)]])
        self.out += x
        self.sent += x * echo


def harp():
    """Broken chords that grow from a ripple to a stream, and a last one that opens upwards."""
    notes = []
    for (at, chord), (end, _) in zip(CHORDS, CHORDS[1:] + [(56, "")]):
        names, order = chord.split(), (0, 2, 3, 1, 4, 2, 3, 4)
        for i in range(int((end - at) * 2)):
            level = np.interp(at + i / 2, (32, 40, 48, 53, 56), (26, 62, 66, 54, 40))
            notes.append((at + i / 2, names[order[i % 8]], level * (1 if i % 2 == 0 else 0.8), 1.5))
    for i, name in enumerate("D3 A3 D4 F#4 A4 D5 F#5 A5 D6".split()):
        notes.append((56 + i * 0.36 + 0.012 * i * i, name, 50 - 3 * i, 4))
    return notes


def make():
    score = Score()
    strings = [(0, 20), (4, 44), (8, 50), (14, 62), (16, 58), (20, 66), (24, 44), (28, 50), (31, 34), (33, 52), (39.6, 104), (40, 100), (44, 108), (48, 100), (51, 118),
               (54, 100), (56, 84), (60, 48), (64, 0)]
    score.add(VIOLAS, read(TENOR), 0.95, 0.3, swell=strings, early=0.12)
    score.add(VIOLAS, read(ALTO), 0.75, 0.15, swell=strings, early=0.12)
    score.add(VIOLAS, read(SECOND), 0.75, -0.25, swell=strings, early=0.12)
    score.add(BASSES, read(BASS, 74), 1.3, 0.35, 0.4, swell=strings, early=0.05)
    score.add(VIOLAS, [(at, name, 50, beats) for at, name, _, beats in read(BASS)], 0.85, 0.35, 0.5, swell=strings, early=0.12)

    # Light through the slits, and somebody who begins the tune, breaks off, and begins again.
    score.add(VIOLINS, read(BREATH, 52), 0.9, -0.3, 1, swell=[(0, 0), (3, 46), (6, 40), (8, 0), (64, 0)], early=0.1)
    score.add(PIANO, [(2, "D5", 40, 2), (3.5, "F5", 42, 2), (5, "A5", 44, 3)], 3.8, -0.05, 1)
    score.add(PIANO, [(8, "D5", 50, 2), (9.5, "F5", 52, 2), (11, "A5", 57, 2.5), (13, "G5", 50, 1.5), (14, "E5", 46, 3),
                      (8, "D3", 36, 3), (9.5, "A3", 32, 2), (11, "F3", 36, 2), (12, "C4", 32, 1), (14, "A2", 36, 3), (15, "E3", 30, 2)], 3.0, -0.05, 0.9)
    # The bed, and a cello that remembers who lay in it.
    score.add(CELLO, [(16, "F4", 70, 1.5), (17.5, "E4", 66, 1.5), (19, "C4", 62, 1), (20, "A3", 64, 3.4)], 1.9, 0.2, 0.8,
              swell=[(0, 90), (16, 80), (17.5, 104), (20, 92), (23.4, 30), (64, 30)], early=0.06)
    # It is empty. A child's music box is still wound up.
    score.add(MUSIC_BOX, [(24, "D5", 54, 2), (25.5, "F5", 56, 2), (27, "A5", 60, 2), (29, "G5", 54, 1.5), (30, "E5", 50, 3)], 1.8, -0.1, 1)

    # She turns to the window.
    first = [(0, 40), (32, 54), (39.8, 112), (40, 104), (43, 118), (46, 100), (48, 108), (51, 127), (54, 108), (56, 96), (59, 54), (63, 0), (64, 0)]
    melody = read(CLIMB, 66) + read(TUNE, 78) + read(HOME, 80)
    score.add(VIOLINS, melody, 1.25, -0.35, swell=first, early=0.09)
    score.add(VIOLINS, [(at, name[:-1] + str(int(name[-1]) - 1), strength - 8, beats) for at, name, strength, beats in melody if at >= 40], 0.8, -0.2, swell=first, early=0.09)
    score.add(FLUTE, [(at, name, strength - 14, beats) for at, name, strength, beats in melody if 40 <= at < 56], 0.55, 0.1, 0.9)
    score.add(VOICE, read(TUNE, 60) + [(57.4, "F#4", 54, 1.5), (58.9, "E4", 50, 1.1), (60, "D4", 50, 3.4)], 1.5, 0, 1, overlap=0.15)
    score.add(CELLO, read(OTHER_VOICE, 68), 1.25, 0.25, swell=first)
    score.add(HORN, [(at, name[:-1] + str(int(name[-1]) - 1), 58, beats) for at, name, _, beats in read(HOME) if at < 56] + [(56, "A3", 48, 4)], 0.8, 0.15, 0.9, early=0.03)
    score.add(HARP, harp(), 1.3, -0.15, 0.7)
    roll = [(37 + i / 8, "A2", 20 + 2.1 * i, 0.3) for i in range(24)] + [(40, "D3", 74, 2), (51, "G2", 56, 2), (56, "D3", 44, 3)]
    score.add(KETTLE, roll, 0.8, 0.1, 0.8)
    score.add(MUSIC_BOX, [(61.2, "A5", 34, 2), (62.7, "D6", 30, 3)], 2.0, -0.1, 1.2)

    wet = hall(score.sent, 6, 0.8)[:, :samples(LENGTH)]
    whole = band(score.out[:, :samples(LENGTH)] + 0.55 * wet, 28)
    # A hand on the fader: a film is heard in a quiet room, but not every room is quiet.
    whole *= curve(LENGTH, (0, 1.35), (12, 1.15), (25, 1.3), (30.5, 0.9), (41, 0.9), (44, 1.1), (47, 1), (LENGTH, 0)) ** 1.3
    save("Music/GoodMorning", at_loudness(whole, -16, 0.85), None, quality=5)


if __name__ == "__main__":
    make()
