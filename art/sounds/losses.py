"""Crows, a blowtorch, and what gives way under one: the second half of the chapter of memories."""
import numpy as np

from effects import breath
from synth import band, curve, decay, loop, modes, noise, note, place, rng, room, samples, save, times, tone


def silence(seconds):
    return np.zeros(samples(seconds))


def caw(pitch, seconds=0.42):
    """A rough throat: a low buzz that tears, through a beak that opens and closes."""
    glide = pitch * curve(seconds, (0, 0.86), (0.08, 1.05), (seconds * 0.6, 1), (seconds, 0.78))
    buzz = tone(glide * (1 + 0.035 * band(noise(seconds), None, 140)), seconds, [1 / k ** 0.55 for k in range(1, 22)])
    tear = 0.6 + 0.4 * np.sign(np.sin(2 * np.pi * 62 * times(seconds)))
    x = sum(g * band(buzz * tear + 0.9 * noise(seconds), f * 0.85, f * 1.18) for f, g in [(980, 1), (1650, 0.9), (2900, 0.35)])
    return x * curve(seconds, (0, 0), (0.025, 1), (seconds * 0.7, 0.75), (seconds, 0))


def crows():
    """One, then some, then all of them, going away."""
    for number, (count, seconds) in enumerate([(3, 2.4), (9, 4.5), (15, 9)]):
        x = silence(seconds)
        for i in range(count):
            at = (seconds - 1) * (i + 0.6 * rng.random()) / count
            place(x, caw(rng.uniform(380, 520), rng.uniform(0.3, 0.5)), at, rng.uniform(0.4, 1) * (1 - 0.8 * at / seconds * (number == 2)))
        for _ in range(count * 5):
            # Wings.
            place(x, band(noise(0.12), 180, 1100) * curve(0.12, (0, 0), (0.04, 1), (0.12, 0)), rng.uniform(0, seconds * 0.8), rng.uniform(0.1, 0.4))
        save(f"Sounds/Ambience/Crows{number + 1}", room(x, 2.4, 0.3, 3200, width=False), 0.5)


def torch():
    """A thin hard flame on metal."""
    seconds = 3.0
    x = band(noise(seconds), 1400, 7800) * 0.7 + band(noise(seconds), 160, 700) * 0.5
    x += 0.07 * tone(note("D5") * (1 + 0.004 * band(noise(seconds), None, 9)), seconds, [1, 0.4])
    for at in rng.uniform(0.1, seconds - 0.3, 46):
        place(x, band(noise(0.04), 2500, 9000) * decay(0.04, 0.005), at, rng.uniform(0.3, 1.4))
    save("Sounds/Devices/Torch", loop(x, 0.4), 0.3, looped=True)

    # Cut through: it bends, lets go, and falls.
    x = silence(2.2)
    bend = tone(curve(0.8, (0, 210), (0.8, 140)), 0.8, [1, 0.7, 0.5, 0.5, 0.3]) * (0.5 + 0.5 * np.sin(2 * np.pi * 23 * times(0.8)))
    place(x, band(bend, 200, 2400) * curve(0.8, (0, 0), (0.3, 1), (0.8, 0)), 0, 0.25)
    for at, gain in [(0.85, 1), (1.12, 0.5), (1.27, 0.25)]:
        place(x, modes(0.9, [(172, 1, 0.06), (411, 0.7, 0.08), (873, 0.5, 0.07), (1720, 0.25, 0.05)]), at, gain)
    save("Sounds/Devices/MetalFalls", room(x, 1.2, 0.22, 3400, width=False), 0.6)


def lid():
    """A very large pan meets its lid. It sounds like the end of a joke."""
    x = silence(3)
    place(x, modes(2.6, [(note("D3"), 1, 0.35), (note("A3") * 1.01, 0.6, 0.3), (note("F4") * 1.02, 0.45, 0.22), (1130, 0.3, 0.12)]), 0)
    place(x, band(noise(0.2), 90, 900) * decay(0.2, 0.02), 0, 1.5)
    save("Sounds/Devices/Lid", room(x, 1.8, 0.3, 3000, width=False), 0.7)


def vent():
    """Sheet metal that has carried too much, and then nothing under it."""
    x = silence(5.5)
    for at, pitch, gain in [(0, 190, 0.35), (0.7, 150, 0.6), (1.25, 118, 1)]:
        groan = tone(curve(0.7, (0, pitch), (0.5, pitch * 0.82), (0.7, pitch * 0.7)), 0.7, [1, 0.8, 0.6, 0.5, 0.3, 0.3])
        place(x, band(groan * (0.6 + 0.4 * np.sin(2 * np.pi * 17 * times(0.7))), 110, 1900) * curve(0.7, (0, 0), (0.15, 1), (0.7, 0)), at, gain * 0.5)
    place(x, modes(1.2, [(64, 1.6, 0.1), (148, 1, 0.09), (317, 0.7, 0.08), (820, 0.4, 0.06)]), 1.75)
    place(x, band(noise(1.9), 120, 900) * curve(1.9, (0, 0), (0.5, 0.5), (1.85, 1), (1.9, 0)), 1.8, 0.5)
    for at, gain in [(3.7, 1), (3.95, 0.5), (4.3, 0.25)]:
        place(x, modes(1, [(52, 1.6, 0.09), (121, 0.9, 0.08), (266, 0.5, 0.06)]), at, gain)
    save("Sounds/Devices/VentFalls", room(x, 1.8, 0.25, 2400, width=False), 0.8)


def white():
    """Somebody breathes. It takes a while to notice who."""
    seconds = 11.0
    x = 0.02 * band(noise(seconds), 80, 400)
    for at in (0.4, 5.9):
        place(x, band(breath(1.9, 0.9, 0) * curve(1.9, (0, 0), (1.2, 1), (1.9, 0)), 500, 4500), at, 0.6)
        place(x, band(noise(2.4), 260, 1500) * curve(2.4, (0, 0), (0.5, 1), (2.4, 0)) ** 2, at + 2.3, 0.35)
    save("Sounds/Ambience/Breath", loop(x, 0.3), 0.16, looped=True)

    # A single bell, behind one.
    f = note("D4")
    x = modes(6, [(f, 1, 0.9), (2 * f, 0.4, 0.6), (2.99 * f, 0.2, 0.4), (4.2 * f, 0.08, 0.2)])
    save("Sounds/Ambience/WhiteBell", room(x, 3.5, 0.4, 2600, width=False), 0.5)


def make():
    crows()
    torch()
    lid()
    vent()
    white()


if __name__ == "__main__":
    make()
