"""Generators: how they start, run, run down, are hurt and burst."""
import numpy as np

from synth import band, curve, decay, loop, modes, noise, note, place, room, samples, save, times, tone


def silence(seconds):
    return np.zeros(samples(seconds))


def whirr(pitch, seconds):
    """A heavy coil at so many times its full speed."""
    return 0.6 * tone(note("D2") * pitch, seconds, [1, 0.6, 0.45, 0.3, 0.15, 0.1]) + 0.25 * tone(note("A3") * pitch, seconds, [1, 0.25])


def make():
    seconds = 4.4
    x = whirr(1 + 0.003 * np.sin(2 * np.pi * 1.1 * times(seconds)), seconds) + 0.12 * band(noise(seconds), 200, 1200)
    save("Sounds/Devices/GeneratorRun", loop(x, 0.5), 0.34, looped=True)

    speed = curve(1.1, (0, 0.2), (0.5, 0.7), (1.1, 1))
    x = whirr(speed, 1.1) * curve(1.1, (0, 0), (0.15, 0.5), (1.1, 1))
    place(x, modes(0.5, [(98, 1, 0.05), (233, 0.6, 0.04), (610, 0.25, 0.02)]), 0, 1.2)
    save("Sounds/Devices/GeneratorOn", x, 0.4)

    # After a repair: it runs up, and goes on until the hum takes over 3.4 s later.
    seconds = 4.1
    speed = curve(seconds, (0, 0.2), (0.7, 0.75), (1.5, 1), (seconds, 1))
    x = whirr(speed, seconds) + 0.12 * band(noise(seconds), 200, 1200)
    x *= curve(seconds, (0, 0), (0.15, 0.4), (1.5, 1), (3.4, 1), (seconds, 0))
    place(x, modes(0.5, [(98, 1, 0.05), (233, 0.6, 0.04), (610, 0.25, 0.02)]), 0, 0.5)
    save("Sounds/Devices/GeneratorStarts", x, 0.55)

    speed = curve(2.6, (0, 1), (0.6, 0.6), (2.6, 0.12))
    x = whirr(speed, 2.6) * curve(2.6, (0, 1), (2.6, 0))
    place(x, modes(0.5, [(98, 1, 0.05), (187, 0.6, 0.04)]), 0, 0.9)
    save("Sounds/Devices/GeneratorOff", x, 0.4)

    x = silence(1.2)
    place(x, modes(1, [(164, 1, 0.09), (377, 0.8, 0.08), (901, 0.5, 0.07), (1730, 0.3, 0.05)]), 0)
    for at in (0, 0.07, 0.11, 0.2, 0.24, 0.4):
        place(x, band(noise(0.05), 1500, 9000) * decay(0.05, 0.01), at, 0.5)
    save("Sounds/Devices/GeneratorHit", room(x, 0.9, 0.2, 4000, width=False), 0.55)

    x = silence(4)
    place(x, modes(2.5, [(34, 1.6, 0.3), (49, 1.2, 0.24), (81, 0.8, 0.15), (143, 0.5, 0.08)]), 0)
    place(x, band(noise(3), 40, 900) * decay(3, 0.28, 0.004), 0, 1.6)
    place(x, band(noise(0.6), 1200, 7000) * decay(0.6, 0.05), 0, 0.6)
    for at, pitch in ((0.5, 1), (0.75, 1.3), (0.98, 0.8), (1.3, 1.6), (1.75, 1.1)):
        place(x, modes(0.4, [(310 * pitch, 1, 0.03), (790 * pitch, 0.7, 0.03), (1900 * pitch, 0.3, 0.02)]), at, 0.3)
    save("Sounds/Devices/Explosion", room(x, 2.2, 0.26, 2500, width=False), 0.95)


if __name__ == "__main__":
    make()
