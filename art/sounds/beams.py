"""Light that hurts: a hum with a hard edge, and how it comes and goes."""
import numpy as np

from synth import RATE, band, curve, decay, loop, modes, noise, note, place, save, times, tone


def make():
    # Two low notes a little apart beat against each other: one hears from which side the beam comes.
    seconds = 3.5
    hum = tone(note("D2"), seconds, [1, 0.6, 0.5, 0.3, 0.35, 0.1, 0.2]) + 0.7 * tone(note("D2") * 1.006, seconds, [0.5, 0.8, 0.2, 0.5])
    hum = hum * (0.85 + 0.15 * np.sin(2 * np.pi * 6 * times(seconds))) + band(noise(seconds), 2500, 7000) * 0.12
    save("Sounds/Devices/Laser", loop(band(hum, 60, 5200), 0.5), 0.3, looped=True)

    on = tone(curve(0.5, (0, 60), (0.09, 294), (0.5, 294)), 0.5, [1, 0.5, 0.4, 0.3]) * decay(0.5, 0.09, 0.02)
    place(on, modes(0.3, [(1180, 0.5, 0.02), (2350, 0.3, 0.012)]), 0.02)
    save("Sounds/Devices/LaserOn", on, 0.34)

    # Before it comes on: it climbs to the note on which the beam starts, trembling faster and faster.
    climb = tone(curve(0.8, (0, 147), (0.8, 294)), 0.8, [1, 0.4, 0.5, 0.2, 0.2]) * curve(0.8, (0, 0.15), (0.74, 1), (0.8, 0))
    climb = climb * (0.7 + 0.3 * np.sin(2 * np.pi * np.cumsum(curve(0.8, (0, 8), (0.8, 26))) / RATE))
    save("Sounds/Devices/LaserWarns", climb, 0.3)

    off = tone(curve(0.4, (0, 294), (0.3, 70), (0.4, 60)), 0.4, [1, 0.5, 0.3]) * decay(0.4, 0.08, 0.004)
    save("Sounds/Devices/LaserOff", off, 0.26)


if __name__ == "__main__":
    make()
