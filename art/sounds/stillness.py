"""What a place sounds like from far away. One hears it while the music rests: somebody works, rain falls, nothing is ever quite silent."""
import numpy as np

from ambience import air, drops
from synth import at_loudness, band, curve, decay, loop, modes, noise, note, place, rng, room, samples, save, times, tone

LENGTH = 46.0

# Quiet rooms reach 33 decibels under full scale with it.
LOUDNESS = -23


def silence():
    return np.zeros((2, samples(LENGTH)))


def put(into, x, at, side, gain=1.0):
    """side: 0 left, 1 right."""
    place(into, np.stack([x * (1 - side), x * side]), at, gain)


def finish(name, near, far):
    """What happens is heard through walls; the air is not."""
    echo = room(far, 3.5, 0.5, 2200)[:, :samples(LENGTH)]
    whole = near + echo
    save(f"Sounds/Stillness/{name}", at_loudness(loop(whole, 4), LOUDNESS, 0.5), None, looped=True, quality=3)


def works():
    """Rooms around a deep well: presses far below, iron that settles, drops."""
    near = np.stack([air(LENGTH, 55, 260, 0.3) + 0.2 * air(LENGTH, 400, 1600, 0.25) + 0.05 * air(LENGTH, 1600, 6000, 0.3) for _ in range(2)])
    near += 0.12 * tone(note("D2"), LENGTH, [0.7, 1, 0.3]) * (0.6 + 0.4 * np.sin(2 * np.pi * times(LENGTH) * 3 / 42))
    far = silence()
    at = 1.5
    while at < LENGTH - 5:
        put(far, modes(1.2, [(44, 1.4, 0.12), (71, 1, 0.09), (160, 0.4, 0.05)]), at, rng.uniform(0.3, 0.7), rng.uniform(0.7, 1.3))
        at += rng.choice([2.8, 2.8, 5.6, 8.4])
    for at, pitch in ((7, 98), (19.5, 131), (31, 88)):
        groan = tone(curve(2.4, (0, pitch), (1.6, pitch * 0.94), (2.4, pitch * 0.9)), 2.4, [1, 0.6, 0.5, 0.25, 0.2]) * (0.7 + 0.3 * np.sin(2 * np.pi * 11 * times(2.4)))
        put(far, band(groan, 80, 900) * curve(2.4, (0, 0), (0.8, 1), (2.4, 0)), at, rng.uniform(0.2, 0.8), 0.16)
    for side in range(2):
        far[side] += 0.14 * drops(LENGTH, 9, 0.02 * side)
    finish("Works", near, far)


def roofs():
    """Wind over a town: ropes, a shutter, a bell in another quarter."""
    near = np.stack([air(LENGTH, 90, 480, 0.3) + 0.3 * air(LENGTH, 500, 1700, 0.4) + 0.09 * air(LENGTH, 1800, 7000, 0.5) for _ in range(2)])
    far = silence()
    for at in (5.2, 14.9, 27.3, 36.8):
        creak = sum(tone(f * (1 + 0.1 * times(0.8)), 0.8) for f in (146.8, 220.5, 295)) * curve(0.8, (0, 0), (0.2, 1), (0.4, 0.3), (0.55, 0.9), (0.8, 0))
        put(far, creak, at, rng.uniform(0.1, 0.9), 0.12)
    for at in (10.6, 10.95, 23.1, 23.6, 33.4):
        put(far, modes(0.4, [(190, 1, 0.03), (410, 0.6, 0.02), (930, 0.2, 0.01)]), at, 0.8, rng.uniform(0.25, 0.5))
    for at in (17, 20.4, 23.8):
        f = note("D4")
        put(far, modes(5, [(f / 2, 0.4, 0.9), (f, 1, 0.7), (1.19 * f, 0.4, 0.4), (2 * f, 0.5, 0.3)]), at, 0.25, 0.16)
    finish("Roofs", near, far)


def house():
    """An old house in the rain: a clock in another room, boards, wind in the chimney."""
    near = np.stack([0.45 * air(LENGTH, 800, 3400, 0.2) + 0.1 * air(LENGTH, 3400, 8000, 0.2) + 0.6 * air(LENGTH, 140, 600, 0.3) for _ in range(2)])
    for _ in range(420):
        f = rng.uniform(700, 3000)
        put(near, modes(0.1, [(f, 1, 0.006), (f * 1.7, 0.5, 0.004)]), rng.uniform(0, LENGTH - 0.2), rng.uniform(0.1, 0.9), 2.2 * rng.uniform(0.1, 1) ** 2)
    far = silence()
    for beat in range(int(LENGTH)):
        put(far, modes(0.2, [(880 if beat % 2 else 784, 1, 0.012), (2100, 0.3, 0.006)]), beat + 0.1, 0.3, 0.5)
    for at in (8.4, 21.7, 22.5, 35.2):
        board = tone(curve(0.6, (0, 210), (0.6, 165)), 0.6, [1, 0.7, 0.6, 0.4, 0.3]) * (0.5 + 0.5 * np.sign(np.sin(2 * np.pi * 31 * times(0.6))))
        put(far, band(board, 150, 1500) * curve(0.6, (0, 0), (0.15, 1), (0.6, 0)), at, rng.uniform(0.4, 0.9), 0.35)
    for at in (13, 29):
        put(far, band(noise(6), 280, 330) * curve(6, (0, 0), (2.5, 1), (6, 0)) ** 2, at, 0.6, 2.5)
    finish("House", near, far)


def bird(pitch):
    """A few short calls, each with a bend of its own."""
    x = np.zeros(samples(1.6))
    for i in range(rng.integers(2, 5)):
        long = rng.uniform(0.07, 0.16)
        bend = pitch * curve(long, (0, rng.uniform(0.8, 1)), (long * 0.4, 1.1), (long, rng.uniform(0.75, 1.05)))
        place(x, tone(bend, long, [1, 0.12]) * np.sin(np.linspace(0, np.pi, samples(long))), 0.24 * i + rng.uniform(0, 0.05), rng.uniform(0.6, 1))
    return x


def meadow():
    """Grass that bends, and birds that nobody has painted."""
    near = np.stack([0.3 * air(LENGTH, 700, 2600, 0.45) + 0.05 * air(LENGTH, 2600, 7500, 0.5) + air(LENGTH, 100, 500, 0.3) for _ in range(2)])
    far = silence()
    at = 2.0
    while at < LENGTH - 6:
        put(far, bird(rng.choice([2349, 2794, 3520, 3136])), at, rng.uniform(0.1, 0.9), rng.uniform(0.2, 0.7))
        at += rng.uniform(1.6, 5.5)
    finish("Meadow", near, far)


def make():
    works()
    roofs()
    house()
    meadow()


if __name__ == "__main__":
    make()
