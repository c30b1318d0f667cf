"""What hurts and what breaks: saws, fire, current, bricks, glass and cardboard. And the cores that feed machines."""
import numpy as np

from synth import band, curve, decay, loop, modes, noise, note, place, rng, room, samples, save, times, tone


def silence(seconds):
    return np.zeros(samples(seconds))


def saw():
    """A motor, and teeth that whistle as they pass the ear."""
    seconds = 3.5
    t = times(seconds)
    x = 0.5 * tone(note("D3"), seconds, [1, 0.7, 0.5, 0.4, 0.2]) + 0.3 * tone(note("A3") * 1.004, seconds, [1, 0.5, 0.3])
    teeth = band(noise(seconds), 2200, 6000) * (0.5 + 0.5 * np.sin(2 * np.pi * 36 * t)) ** 2
    ring = tone(note("D6") * (1 + 0.002 * np.sin(2 * np.pi * 5 * t)), seconds, [1, 0, 0.3]) * (0.6 + 0.4 * np.sin(2 * np.pi * 18 * t))
    save("Sounds/Devices/Saw", loop(x + 0.4 * teeth + 0.12 * ring, 0.5), 0.34, looped=True)


def fire():
    seconds = 4.5
    x = band(noise(seconds), 60, 420) * (0.8 + 0.3 * np.sin(2 * np.pi * 2.2 * times(seconds)) * np.sin(2 * np.pi * 3.7 * times(seconds)))
    x += band(noise(seconds), 900, 5000) * 0.22
    for at in rng.uniform(0.1, seconds - 0.3, 40):
        place(x, modes(0.06, [(rng.uniform(900, 2800), 1, 0.004)]), at, rng.uniform(0.05, 0.3))
    save("Sounds/Devices/Fire", loop(x, 0.6), 0.42, looped=True)
    hiss = band(noise(1.2), 1800, 7500) * curve(1.2, (0, 0), (0.1, 0.6), (0.9, 1), (1.2, 0))
    for k in range(4):
        place(hiss, modes(0.05, [(2600, 1, 0.004), (4100, 0.5, 0.003)]), 0.1 + 0.2 * k, 0.8)
    save("Sounds/Devices/FireNear", hiss, 0.2)
    whoosh = band(noise(1.0), 70, 900) * curve(1.0, (0, 0), (0.07, 1), (0.3, 0.5), (1.0, 0))
    save("Sounds/Devices/FireOn", whoosh, 0.5)


def current():
    """Mains at a low D, and sparks."""
    seconds = 4.0
    x = band(tone(note("D2"), seconds, [0.4, 1, 0.2, 0.7, 0.1, 0.5, 0.1, 0.4]), 70, 3000)
    for at in rng.uniform(0.1, seconds - 0.3, 26):
        place(x, band(noise(0.05), 2500, 9000) * decay(0.05, 0.006), at, rng.uniform(0.3, 1.6))
    save("Sounds/Devices/Current", loop(x, 0.4), 0.3, looped=True)


def stone(weight):
    """One brick meets another, or the floor."""
    x = modes(0.5, [(f * weight, a, h) for f, a, h in [(210, 1, 0.022), (530, 0.8, 0.014), (1240, 0.5, 0.008), (2900, 0.25, 0.004)]])
    return x + np.pad(band(noise(0.12), 700, 6000) * decay(0.12, 0.012), (0, samples(0.5) - samples(0.12))) * 0.4


def bricks():
    for i, weight in enumerate((1, 0.86, 1.14)):
        save(f"Sounds/Devices/BrickHit{i + 1}", room(stone(weight), 0.5, 0.12, 2600, width=False), 0.42)
    x = silence(2.2)
    place(x, modes(1.0, [(52, 1.6, 0.1), (88, 1, 0.08), (150, 0.6, 0.05)]), 0)
    place(x, band(noise(1.6), 200, 3200) * decay(1.6, 0.2, 0.004), 0, 0.5)
    for _ in range(34):
        at = min(rng.exponential(0.38), 1.7)
        place(x, stone(rng.uniform(0.7, 1.3)), at, 0.7 * np.exp(-at) * rng.uniform(0.3, 1))
    save("Sounds/Devices/WallBreak", room(x, 1.3, 0.2, 2600, width=False), 0.85)


def box():
    """Cardboard: dull, then torn."""
    x = silence(0.9)
    place(x, modes(0.4, [(95, 1, 0.04), (170, 0.8, 0.03), (330, 0.4, 0.015)]), 0)
    rip = band(noise(0.5), 500, 4200) * (np.abs(band(noise(0.5), None, 90)) * 12) * decay(0.5, 0.1, 0.004)
    place(x, rip, 0.01, 0.9)
    save("Sounds/Devices/BoxBurst", room(x, 0.5, 0.12, 2400, width=False), 0.6)
    for i, pitch in enumerate((1, 1.2)):
        x = modes(0.35, [(105 * pitch, 1, 0.03), (190 * pitch, 0.7, 0.02), (420 * pitch, 0.25, 0.01)])
        save(f"Sounds/Devices/BoxHit{i + 1}", x, 0.34)


def shard(pitch):
    return modes(0.5, [(f * pitch, a, h) for f, a, h in [(2350, 1, 0.03), (3730, 0.7, 0.024), (5210, 0.5, 0.018), (7400, 0.3, 0.01)]])


def glass():
    for i in range(2):
        x = silence(1.9)
        place(x, modes(0.4, [(160, 1, 0.02), (420, 0.6, 0.02), (980, 0.5, 0.02)]), 0, 0.7)
        place(x, band(noise(0.5), 3000, 11000) * decay(0.5, 0.04), 0, 0.5)
        for _ in range(44):
            at = min(rng.exponential(0.3), 1.4)
            place(x, shard(rng.uniform(0.7, 1.6)), at, 0.35 * np.exp(-1.5 * at) * rng.uniform(0.2, 1))
        save(f"Sounds/Devices/GlassBreak{i + 1}", room(x, 1.2, 0.2, 7000, width=False), 0.75)
    for i, pitch in enumerate((1, 1.17, 0.85)):
        save(f"Sounds/Devices/GlassHit{i + 1}", room(shard(pitch), 0.4, 0.12, 6000, width=False), 0.24)


def core():
    """Home: a lock that shuts, and a fifth that opens above it. Out: the same, closing."""
    lock = [(140, 1, 0.03), (310, 0.7, 0.02), (760, 0.4, 0.012), (1900, 0.15, 0.006)]
    for name, notes in (("CoreIn", ("D4", "A4")), ("CoreOut", ("A4", "D4"))):
        x = silence(1.5)
        place(x, modes(0.5, lock), 0)
        place(x, modes(0.5, lock), 0.11, 0.6)
        for k, pitch in enumerate(notes):
            f = note(pitch)
            place(x, modes(1.1, [(f, 1, 0.2), (2 * f, 0.4, 0.12), (3 * f, 0.15, 0.07)]) * curve(1.1, (0, 0), (0.05, 1), (1.1, 1)), 0.12 + 0.1 * k, 0.3)
        save(f"Sounds/Devices/{name}", room(x, 1.0, 0.2, 3600, width=False), 0.5)


def make():
    saw()
    fire()
    current()
    bricks()
    box()
    glass()
    core()


if __name__ == "__main__":
    make()
