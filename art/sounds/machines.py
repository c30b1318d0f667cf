"""What carries the player and what presses him flat: platforms, lifts, belts and presses."""
import numpy as np

import generators
from synth import band, curve, decay, loop, modes, noise, note, place, rng, room, samples, save, times, tone


def silence(seconds):
    return np.zeros(samples(seconds))


def ride():
    """
    A soft motor an octave below the music. Nothing in it keeps still: overtones come and go one by one, a second voice leans
    on the first, wheels find the joints of a rail in pairs, and the cable sings where it runs over its pulley.
    """
    seconds = 19
    t = times(seconds)

    def drift(*rates):
        """Between 0 and 1, and the same again at the end of the loop."""
        return 0.5 + 0.5 * np.mean([np.sin(2 * np.pi * (k * t / 18 + rng.uniform())) for k in rates], axis=0)

    wobble = 1 + 0.004 * np.sin(2 * np.pi * 0.8 * t) + 0.003 * (drift(1, 3) - 0.5)
    x = 0.45 * tone(note("D2") * wobble, seconds, [1])
    for overtone, strength in ((2, 0.34), (3, 0.26), (4, 0.14), (5, 0.09), (7, 0.04)):
        x += 0.9 * strength * tone(note("D2") * overtone * wobble, seconds) * drift(overtone, overtone + 3) ** 1.5
    x += 0.24 * tone(note("A2") * wobble, seconds, [1, 0.3]) * drift(2, 5)
    x += 0.1 * tone(note("F3") * wobble, seconds, [1, 0.2]) * drift(1, 4) ** 3
    x += band(noise(seconds), 120, 700) * (0.08 + 0.14 * drift(3, 4))
    x += band(noise(seconds), 1800, 6000) * 0.022 * (0.3 + drift(2, 7))
    x += 0.02 * tone(note("D5") * (1 + 0.006 * drift(2, 3)), seconds, [1, 0.3]) * drift(1, 5) ** 2
    at = 0.2
    while at < seconds - 0.6:
        for after, strength in ((0, 1), (0.13, 0.6)):
            pitch = rng.uniform(0.94, 1.06)
            place(x, modes(0.2, [(190 * pitch, 1, 0.02), (430 * pitch, 0.4, 0.012), (1250 * pitch, 0.1, 0.006)]), at + after, 0.2 * strength * rng.uniform(0.5, 1))
        at += rng.uniform(0.95, 1.35)
    save("Sounds/Devices/Ride", loop(x, 1), 0.32, looped=True)


def halt():
    x = silence(1.0)
    place(x, modes(0.7, [(62, 1, 0.07), (104, 0.7, 0.06), (236, 0.4, 0.04), (520, 0.15, 0.03)]), 0.02)
    place(x, band(noise(0.5), 2200, 7000) * decay(0.5, 0.09, 0.03), 0.1, 0.16)
    save("Sounds/Devices/Halt", room(x, 0.8, 0.16, 2600, width=False), 0.5)


def belt():
    seconds = 3.6
    x = band(noise(seconds), 180, 900) * (0.6 + 0.25 * np.sin(2 * np.pi * 4 * times(seconds)))
    x = x + 0.3 * tone(note("D3"), seconds, [1, 0.5, 0.2, 0.1])
    for at in np.arange(0.05, seconds - 0.2, 0.25):
        place(x, modes(0.12, [(340, 1, 0.012), (820, 0.5, 0.008)]), at, 0.3)
    save("Sounds/Devices/Belt", loop(x, 0.45), 0.24, looped=True)


def press():
    """The whole floor answers."""
    x = silence(1.8)
    place(x, modes(1.4, [(41, 1.4, 0.14), (58, 1, 0.12), (97, 0.8, 0.08), (171, 0.5, 0.05), (390, 0.3, 0.04), (910, 0.12, 0.03)]), 0)
    place(x, band(noise(0.4), 300, 4000) * decay(0.4, 0.03), 0, 0.5)
    place(x, band(noise(0.9), 2500, 8000) * curve(0.9, (0, 0), (0.15, 1), (0.9, 0)) ** 2, 0.3, 0.18)
    save("Sounds/Devices/Press", room(x, 1.4, 0.24, 2200, width=False), 0.85)


def joint():
    """A heavy hinge closes."""
    x = silence(0.9)
    place(x, modes(0.7, [(73, 1, 0.06), (147, 0.8, 0.05), (311, 0.6, 0.05), (742, 0.35, 0.045), (1480, 0.16, 0.03)]), 0.03)
    place(x, band(noise(0.2), 900, 5000) * decay(0.2, 0.012), 0, 0.3)
    save("Sounds/Devices/Joint", room(x, 0.9, 0.2, 3000, width=False), 0.55)


def clock():
    """A wooden tick; two falling notes when the time is over."""
    save("Sounds/Devices/Tick", modes(0.25, [(880, 1, 0.018), (1760, 0.4, 0.01), (2640, 0.2, 0.006)]), 0.35)
    x = silence(1.3)
    for name, at in (("A4", 0), ("D4", 0.16)):
        f = note(name)
        place(x, modes(1.0, [(f, 1, 0.16), (2 * f, 0.35, 0.1), (3.01 * f, 0.15, 0.05)]), at)
    save("Sounds/Devices/TimeOut", room(x, 1.0, 0.25), 0.45)


def mirrors():
    """A beam of light sings quietly, high above the machines; a mirror turns on an oiled axle and stops."""
    seconds = 4
    breath = 1 + 0.25 * np.sin(2 * np.pi * 0.5 * times(seconds))
    x = (0.5 * tone(note("A4"), seconds, [1, 0.12]) + 0.35 * tone(note("D5") * 1.002, seconds, [1, 0.1]) + 0.2 * tone(note("A5"), seconds, [1])) * breath
    save("Sounds/Devices/Beam", loop(x, 0.5), 0.14, looped=True)
    x = silence(1.5)
    place(x, band(noise(1.0), 300, 1800) * curve(1.0, (0, 0), (0.3, 1), (0.8, 0.6), (1.0, 0)), 0, 0.2)
    place(x, tone(note("D3"), 1.0, [1, 0.4, 0.2]) * curve(1.0, (0, 0), (0.4, 1), (1.0, 0)), 0, 0.3)
    place(x, modes(0.4, [(310, 1, 0.03), (740, 0.5, 0.02), (1900, 0.2, 0.012)]), 0.97, 0.7)
    save("Sounds/Devices/MirrorTurn", room(x, 0.7, 0.15), 0.35)


def teleporter():
    """A breath that is drawn in and let out again far away; the field between comes and goes like a struck glass."""
    x = silence(1.6)
    place(x, band(noise(0.5), 400, 5000) * curve(0.5, (0, 0), (0.42, 1), (0.5, 0)) ** 2, 0, 0.5)
    place(x, band(noise(0.9), 250, 2600) * decay(0.9, 0.18, 0.02), 0.46, 0.4)
    for name, at in (("D4", 0.44), ("A4", 0.5), ("D5", 0.56)):
        f = note(name)
        place(x, modes(0.9, [(f, 1, 0.2), (2.01 * f, 0.3, 0.1)]), at, 0.25)
    save("Sounds/Devices/Teleport", room(x, 1.4, 0.3), 0.45)
    for name, notes in (("FieldOn", ("D4", "A4", "D5")), ("FieldOff", ("D5", "A4", "D4"))):
        x = silence(1.0)
        for i, pitch in enumerate(notes):
            f = note(pitch)
            place(x, modes(0.8, [(f, 1, 0.12), (2.76 * f, 0.25, 0.06)]), i * 0.07, 0.5)
        save(f"Sounds/Devices/{name}", room(x, 0.9, 0.22), 0.3)


def tile():
    """A slab breaks loose, and there is nothing under it to land on."""
    x = silence(2.4)
    for at, strength in ((0, 0.5), (0.11, 0.3), (0.23, 0.45), (0.34, 0.3), (0.5, 1)):
        place(x, modes(0.5, [(88, 1, 0.05), (173, 0.7, 0.035), (420, 0.4, 0.02), (1250, 0.2, 0.01)]), at, strength)
        place(x, band(noise(0.3), 700, 6000) * decay(0.3, 0.035), at, 0.35 * strength)
    place(x, band(noise(1.6), 60, 420) * curve(1.6, (0, 0), (0.3, 1), (1.6, 0)), 0.5, 0.5)
    save("Sounds/Devices/TileFalls", room(x, 1.8, 0.25, 2400, width=False), 0.6)


def pipe():
    """One organ pipe at the lowest D; the others are the same one, played faster."""
    seconds = 1.5
    swell = curve(seconds, (0, 0), (0.05, 0.8), (0.2, 1), (0.9, 0.9), (seconds, 0))
    x = tone(note("D3"), seconds, [1, 0.45, 0.5, 0.2, 0.22, 0.08, 0.06]) * swell
    x += band(noise(seconds), 500, 3000) * swell * 0.05
    x[:samples(0.08)] += (band(noise(0.08), 900, 4000) * decay(0.08, 0.02) * 0.3)[:samples(0.08)]
    save("Sounds/Devices/Pipe", room(x, 1.3, 0.25), 0.45)


def wall():
    """A slab grinds along its guides and seats itself."""
    seconds = 1.0
    x = silence(1.4)
    place(x, band(noise(seconds), 90, 700) * curve(seconds, (0, 0), (0.08, 1), (0.85, 0.8), (seconds, 0)), 0, 0.5)
    place(x, tone(note("D2"), seconds, [1, 0.5, 0.3]) * curve(seconds, (0, 0), (0.1, 1), (0.85, 1), (seconds, 0)), 0, 0.25)
    place(x, modes(0.4, [(74, 1, 0.05), (190, 0.6, 0.03), (520, 0.25, 0.02)]), 0.9, 0.8)
    save("Sounds/Devices/WallSlides", room(x, 0.9, 0.18, 2400, width=False), 0.4)


def page():
    """A leaf is lifted, swings over with a breath, and lies down."""
    x = silence(0.8)
    place(x, band(noise(0.14), 2200, 9000) * curve(0.14, (0, 0), (0.02, 1), (0.05, 0.3), (0.08, 0.7), (0.14, 0)), 0.01, 0.5)
    place(x, band(noise(0.42), 700, 5200) * curve(0.42, (0, 0), (0.2, 1), (0.36, 0.5), (0.42, 0)) ** 2, 0.1, 0.7)
    place(x, band(noise(0.12), 300, 2600) * decay(0.12, 0.02), 0.5, 0.8)
    save("Sounds/Devices/Page", room(x, 0.5, 0.12, width=False), 0.22)


def make():
    wall()
    pipe()
    tile()
    teleporter()
    mirrors()
    ride()
    halt()
    belt()
    press()
    joint()
    clock()
    page()
    generators.make()


if __name__ == "__main__":
    make()
