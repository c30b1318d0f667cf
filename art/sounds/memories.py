"""What one hears in the rooms of a childhood: rain on a roof, a train that leaves, and a merry-go-round's organ, hooves and bell."""
import numpy as np

from synth import band, curve, decay, loop, modes, noise, note, place, rng, room, samples, save, times, tone, wrap


def rain():
    seconds = 15
    out = np.zeros((2, samples(seconds)))
    for side in range(2):
        out[side] = 0.5 * band(noise(seconds), 900, 5200) + 0.55 * band(noise(seconds), 140, 600)
    # Single drops on tin and glass, near and far.
    for _ in range(900):
        f, at, pan = rng.uniform(700, 3600), rng.uniform(0, seconds - 0.2), rng.uniform(0.1, 0.9)
        drop = modes(0.12, [(f, 1, 0.006), (f * 1.7, 0.5, 0.004)]) * rng.uniform(0.1, 1) ** 2 * 3
        place(out[0], drop, at, 1 - pan)
        place(out[1], drop, at, pan)
    save("Sounds/Ambience/Rain", loop(out, 2), 0.3, looped=True, quality=5)


def whistle():
    seconds = 1.9
    breath = curve(seconds, (0, 0), (0.12, 1), (0.5, 0.9), (0.58, 0.12), (0.68, 1), (1.5, 0.8), (1.9, 0))
    bend = curve(seconds, (0, 0.95), (0.15, 1), (1.4, 1), (1.9, 0.93))
    chord = sum(g * tone(note(n) * bend, seconds, [1, 0.35, 0.12]) for n, g in [("A4", 1), ("D5", 0.8), ("F5", 0.6)])
    save("Sounds/Devices/Whistle", room((chord + 0.5 * band(noise(seconds), 900, 3500)) * breath, 2.2, 0.4), 0.55)


def organ():
    """Sixteen bars in three, over and over: the tune that she hums, as a child would want it."""
    beat = 0.46
    bars = [("D", "D5 F5 A5"), ("D", "G5 E5"), ("D", "D5 F5 A5"), ("A", "E5 C#5"), ("Bb", "D5 F5 Bb5"), ("F", "A5 F5"), ("G", "G5 Bb5 G5"), ("A", "A5"),
            ("D", "D5 F5 A5"), ("G", "Bb5 G5"), ("C", "E5 G5 C6"), ("F", "A5 F5"), ("Bb", "F5 D5 Bb4"), ("G", "G5 E5 D5"), ("A", "E5 C#5 E5"), ("D", "D5")]
    chords = {"D": "D4 F4 A4", "A": "C#4 E4 A4", "Bb": "D4 F4 Bb4", "F": "C4 F4 A4", "G": "D4 G4 Bb4", "C": "C4 E4 G4"}
    seconds = len(bars) * 3 * beat
    out = np.zeros(samples(seconds + 3))

    def pipe(name, length, strength, harmonics):
        t = times(length + 0.09)
        swell = np.clip(t / 0.025, 0, 1) * np.clip((length + 0.09 - t) / 0.09, 0, 1)
        wobble = 1 + 0.0035 * np.sin(2 * np.pi * 5.6 * t)
        return strength * swell * (tone(note(name) * wobble, length + 0.09, harmonics) + 0.6 * tone(note(name) * 1.004 * wobble, length + 0.09, harmonics)
                                   + 0.07 * band(noise(length + 0.09), 1500, 5000) * decay(length + 0.09, 0.02))

    for bar, (chord, melody) in enumerate(bars):
        start = bar * 3 * beat
        place(out, pipe(chord + "3" if chord in "DFG" else chord + "2", 0.8 * beat, 0.55, [1, 0.5, 0.3, 0.1]), start)
        for off in (1, 2):
            for name in chords[chord].split():
                place(out, pipe(name, 0.4 * beat, 0.16, [1, 0.4, 0.25]), start + off * beat)
        notes = melody.split()
        lengths = {1: [3], 2: [2, 1], 3: [1, 1, 1]}[len(notes)]
        at = start
        for name, length in zip(notes, lengths):
            place(out, pipe(name, 0.88 * length * beat, 0.4, [1, 0.7, 0.45, 0.35, 0.12, 0.2, 0, 0.1]), at)
            at += length * beat
    # It needs oil, and stands in a tent.
    out = wrap(band(out, 140, 5200), seconds)
    save("Sounds/Ambience/Organ", out, 0.5, looped=True, quality=5)


def carousel():
    """Wooden hooves, one leap for each rise of the horse, and the bell that lets people in."""
    seconds = 1.1
    out = np.zeros(samples(seconds))
    for at, strength, pitch in [(0.04, 0.7, 1.12), (0.17, 0.8, 1), (0.3, 1, 0.86), (0.59, 0.6, 1.1), (0.72, 0.75, 0.98), (0.85, 0.95, 0.84)]:
        knock = modes(0.2, [(240 * pitch, 1, 0.022), (610 * pitch, 0.6, 0.012), (1350 * pitch, 0.25, 0.005)])
        place(out, knock + 0.3 * band(noise(0.2), 500, 2600) * decay(0.2, 0.006), at, strength)
    save("Sounds/Devices/Hooves", out, 0.5, looped=True)

    ding = np.zeros(samples(1.1))
    for at, name in [(0, "A5"), (0.14, "D6")]:
        f = note(name)
        place(ding, modes(0.95, [(f, 1, 0.14), (f * 2.76, 0.4, 0.06), (f * 5.4, 0.15, 0.02)]), at)
    save("Sounds/Devices/FairBell", ding, 0.4)


def make():
    rain()
    whistle()
    organ()
    carousel()


if __name__ == "__main__":
    make()
