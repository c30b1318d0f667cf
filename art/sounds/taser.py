"""The taser: its shots, its hand, its screen."""
import numpy as np

from effects import bell, silence, whoosh
from synth import band, curve, decay, modes, noise, note, place, rng, room, save, times, tone


def shot(pitch):
    """A snap, an arc that falls and crackles, and the air closing behind it."""
    seconds = 0.8
    x = silence(seconds)
    place(x, modes(0.3, [(70 * pitch, 1.6, 0.035), (135 * pitch, 0.8, 0.03)]), 0)
    place(x, band(noise(0.12), 1800, 9000) * decay(0.12, 0.012), 0, 1.3)
    fall = curve(0.4, (0, 2400 * pitch), (0.05, 900 * pitch), (0.4, 240 * pitch))
    arc = tone(fall, 0.4, [1, 0.6, 0.5, 0.35, 0.3, 0.2]) * (1 + 0.8 * np.sign(np.sin(2 * np.pi * 87 * times(0.4))))
    place(x, arc * decay(0.4, 0.06), 0.004, 0.42)
    crackle = band(noise(0.5), 2500, 8000) * (np.abs(band(noise(0.5), None, 60)) > 0.02)
    place(x, crackle * decay(0.5, 0.09), 0.02, 0.5)
    place(x, whoosh(0.4, 200, 1400, 0.06), 0.02, 0.5)
    return room(x, 1.0, 0.2, 3500)


def make():
    for i, pitch in enumerate((1.0, 0.94, 1.07)):
        save(f"Sounds/Taser/Shot{i + 1}", shot(pitch * rng.uniform(0.99, 1.01)), 0.75)
    x = silence(0.35)
    place(x, modes(0.2, [(820, 0.7, 0.012), (1900, 0.4, 0.008)]), 0)
    place(x, modes(0.2, [(540, 0.6, 0.014)]), 0.07, 0.8)
    place(x, band(noise(0.1), 2500, 7000) * decay(0.1, 0.01), 0.07, 0.3)
    save("Sounds/Taser/Empty", x, 0.45)
    for name, low, high in (("Raise", "D4", "A4"), ("Lower", "A4", "D4")):
        x = whoosh(0.35, 250, 1600, 0.09)
        rise = tone(curve(0.35, (0, note(low)), (0.2, note(high)), (0.35, note(high))), 0.35, [1, 0.4, 0.25, 0.1])
        place(x, rise * curve(0.35, (0, 0), (0.12, 1), (0.35, 0)) ** 2, 0, 0.3)
        place(x, modes(0.1, [(640, 0.5, 0.01), (1500, 0.3, 0.007)]), 0.17 if name == "Raise" else 0.02, 0.5)
        save(f"Sounds/Taser/{name}", x, 0.35)
    for name, notes, peak in (("Target", ["A5", "D6"], 0.28), ("NoTarget", ["A5", "E5"], 0.24)):
        x = silence(0.4)
        for i, one in enumerate(notes):
            place(x, bell(one, 0.3, 0.035, 0.6), i * 0.05)
        save(f"Sounds/Taser/{name}", x, peak)


if __name__ == "__main__":
    make()
