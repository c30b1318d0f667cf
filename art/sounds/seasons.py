"""Halloween and Christmas: hollow pumpkins, and bells in the frost."""
import numpy as np

from synth import band, curve, decay, loop, modes, noise, note, place, room, samples, save, times, tone


def silence(seconds):
    return np.zeros(samples(seconds))


def knock(pitch):
    """A hollow shell meets the ground."""
    x = modes(0.4, [(98 * pitch, 1, 0.05), (215 * pitch, 0.8, 0.035), (390 * pitch, 0.4, 0.02), (860 * pitch, 0.15, 0.008)])
    place(x, band(noise(0.08), 300, 2200) * decay(0.08, 0.01), 0, 0.25)
    return x


def giggle():
    """Breath in a hollow head: four short barks, each a little lower."""
    x = silence(1.5)
    for i, name in enumerate(("A3", "F3", "E3", "D3")):
        length = 0.17 + 0.05 * i
        pitch = note(name) * curve(length, (0, 1.18), (length, 0.92))
        bark = tone(pitch, length, [1, 0.7, 0.55, 0.5, 0.3, 0.22, 0.14]) + band(noise(length), 500, 1800) * 0.5
        place(x, bark * np.sin(np.linspace(0, np.pi, len(bark))) ** 0.7, 0.21 * i, 1 - 0.1 * i)
    return band(x, 140, 2400)


def burst():
    x = silence(0.9)
    place(x, knock(0.8), 0, 1.2)
    place(x, band(noise(0.3), 250, 3600) * decay(0.3, 0.035, 0.002), 0, 1.1)
    rng = np.random.default_rng(31)
    for _ in range(12):
        place(x, band(noise(0.06), 400, 2400) * decay(0.06, 0.012), 0.06 + rng.exponential(0.13), 0.5 * rng.uniform(0.3, 1))
    return x


def glow():
    """The candle in it flutters: heard before it is there."""
    t = times(2.6)
    x = tone(note("D2"), 2.6, [1, 0.5, 0.6, 0.2, 0.3]) * (0.7 + 0.3 * np.sin(2 * np.pi * 5 * t))
    return x + band(noise(2.6), 160, 900) * (0.6 + 0.4 * np.sin(2 * np.pi * 7.5 * t)) * 0.5


def bell(name, seconds=2.6):
    """Cast, not a music box: with its low hum and its minor third."""
    f = note(name)
    x = modes(seconds, [(f / 2, 0.35, 0.9), (f, 1, 0.6), (1.19 * f, 0.5, 0.4), (1.5 * f, 0.3, 0.3), (2 * f, 0.8, 0.35), (2.67 * f, 0.3, 0.15), (4.1 * f, 0.2, 0.06)])
    place(x, band(noise(0.02), 2500, 9000) * decay(0.02, 0.004), 0, 0.08)
    return x


def peal(names, step):
    x = silence(step * len(names) + 2.6)
    for i, name in enumerate(names):
        place(x, bell(name), i * step)
    return x


def sputter(seconds, fading):
    """Wet wood: hiss, with crackles in it."""
    x = band(noise(seconds), 1800, 7000) * (decay(seconds, fading, 0.03) * 0.5)
    rng = np.random.default_rng(33)
    for _ in range(int(9 * seconds)):
        place(x, band(noise(0.05), 700, 4500) * decay(0.05, 0.006), rng.uniform(0, seconds * 0.8), rng.uniform(0.3, 1.2))
    return x


def make():
    save("Sounds/Events/FireLow", room(sputter(1.2, 0.5), 0.8, 0.12, 4000, width=False), 0.5)
    save("Sounds/Events/FireOut", room(sputter(2.2, 0.7), 1.2, 0.16, 4000, width=False), 0.7)
    for i, pitch in enumerate((1, 1.12, 0.9)):
        save(f"Sounds/Events/PumpkinHop{i + 1}", room(knock(pitch), 0.6, 0.14, 2600, width=False), 0.5)
    save("Sounds/Events/PumpkinBurst", room(burst(), 0.9, 0.16, 3200, width=False), 0.5)
    save("Sounds/Events/PumpkinGlow", loop(glow(), 0.4), 0.3, looped=True)
    save("Sounds/Events/PumpkinLaugh", room(giggle(), 2.2, 0.35, 2600), 0.4)
    save("Sounds/Events/Lost", room(peal(("D4", "A3", "F3", "D3"), 0.3), 2, 0.3, 3000), 0.55)
    save("Sounds/Events/BellRight", room(bell("A4"), 1.8, 0.25, 5200), 0.5)
    save("Sounds/Events/BellOther", room(peal(("F4", "D4"), 0.14), 1.8, 0.25, 3200), 0.5)
    save("Sounds/Events/BellsWon", room(peal(("D4", "F4", "A4", "G4", "E4", "D4", "A4", "D5"), 0.32), 2.4, 0.3, 5200), 0.6)


if __name__ == "__main__":
    make()
