"""Footsteps and landings for each kind of floor, several of each so that no two steps in a row are alike."""
import numpy as np

from synth import band, curve, decay, modes, noise, place, rng, samples, save, times, tone

STEPS, LANDINGS = 6, 3


def thud(weight, pitch=75):
    """The body above the foot: felt more than heard."""
    fall = pitch * (1 + 0.8 * np.exp(-times(0.25) / 0.02))
    return weight * tone(fall, 0.25) * decay(0.25, 0.03, 0.003)


def grains(seconds, count, spread, sizes, low, high):
    """Many tiny knocks, dense at first: gravel, snow, stalks."""
    out = np.zeros(samples(seconds))
    for _ in range(count):
        size = rng.uniform(*sizes)
        knock = band(noise(size * 6), low, high) * decay(size * 6, size)
        place(out, knock, abs(rng.normal(0, spread)), rng.uniform(0.2, 1))
    return out


def sole(strength, dark):
    """Heel and toe touching the ground a moment apart."""
    out = np.zeros(samples(0.3))
    place(out, band(noise(0.05), 150, dark) * decay(0.05, 0.006), 0, strength)
    place(out, band(noise(0.05), 300, dark * 1.4) * decay(0.05, 0.005), rng.uniform(0.05, 0.08), strength * 0.45)
    return out


def metal(w):
    base = rng.uniform(0.93, 1.07)
    ring = modes(0.6, [(f * base * rng.uniform(0.99, 1.01), a * rng.uniform(0.5, 1), h) for f, a, h in [
        (176, 0.8, 0.035), (311, 0.6, 0.04), (523, 0.4, 0.05), (879, 0.22, 0.05), (1430, 0.12, 0.04),
        (2210, 0.07, 0.03)]])
    return [(ring, 0.5 * w), (sole(0.8, 2600), 1), (thud(0.9 * w), 1)]


def wood(w):
    base = rng.uniform(0.9, 1.1)
    knock = modes(0.4, [(f * base, a * rng.uniform(0.6, 1), h) for f, a, h in [
        (118, 1.0, 0.022), (236, 0.7, 0.018), (402, 0.5, 0.013), (690, 0.25, 0.01)]])
    return [(knock, 0.9 * w), (sole(0.6, 1800), 1), (thud(0.6 * w, 90), 1)]


def grass(w):
    stalks = grains(0.4, 70, 0.07, (0.002, 0.006), 1400, 7500)
    sweep = band(noise(0.4), 900, 5000) * curve(0.4, (0, 0), (0.02, 1), (0.09, 0.3), (0.14, 0.6), (0.3, 0), (0.4, 0))
    return [(stalks, 0.25), (sweep, 0.22), (thud(0.7 * w, 65), 1)]


def rocks(w):
    grit = grains(0.35, 26, 0.05, (0.0012, 0.004), 1200, 5200)
    slab = modes(0.3, [(f * rng.uniform(0.9, 1.1), a, h) for f, a, h in [
        (210, 0.8, 0.012), (480, 0.5, 0.008), (940, 0.3, 0.006)]])
    return [(grit, 0.22), (slab, 0.7 * w), (sole(0.8, 3200), 1), (thud(0.7 * w), 1)]


def water(w):
    out = np.zeros(samples(0.7))
    for _ in range(int(26 * w)):
        f = rng.uniform(350, 1500)
        long = rng.uniform(0.03, 0.09)
        rise = f * (1 + 0.9 * times(long) / long)
        place(out, tone(rise, long) * decay(long, long / 4, 0.002), abs(rng.normal(0.05, 0.09)), rng.uniform(0.05, 0.35))
    splash = band(noise(0.7), 500, 4200) * curve(0.7, (0, 0), (0.015, 1), (0.1, 0.35), (0.4, 0.05), (0.7, 0))
    return [(out, 0.8), (splash, 0.35 * w), (thud(0.6 * w, 60), 1)]


def snow(w):
    crunch = grains(0.4, 130, 0.075, (0.0015, 0.005), 500, 3400)
    press = band(noise(0.4), 250, 1300) * curve(0.4, (0, 0), (0.05, 1), (0.16, 0.5), (0.26, 0), (0.4, 0))
    return [(crunch, 0.2), (press, 0.4), (thud(0.6 * w, 60), 1)]


def mix(layers, seconds=0.75):
    out = np.zeros(samples(seconds))
    for x, gain in layers:
        place(out, x, 0, gain)
    return out


def make():
    floors = {"Metal": metal, "Wood": wood, "Grass": grass, "Rocks": rocks, "Water": water, "Snow": snow}
    for name, floor in floors.items():
        for i in range(STEPS):
            save(f"Sounds/Steps/{name}Step{i + 1}", mix(floor(rng.uniform(0.85, 1.1)), 0.5), rng.uniform(0.42, 0.52))
        for i in range(LANDINGS):
            landing = mix(floor(1.8))
            place(landing, mix(floor(1.3)), rng.uniform(0.035, 0.06), 0.6)  # the second foot
            save(f"Sounds/Steps/{name}Landing{i + 1}", landing, 0.8)


if __name__ == "__main__":
    make()
