"""Cubes in the hand and on the floor, and the plates under them."""
from effects import bell, phrase, silence, whoosh
from synth import band, decay, modes, noise, place, rng, room, save


def knock(pitch, weight):
    """A hollow box of painted metal that lands on stone."""
    x = silence(0.6)
    place(x, modes(0.5, [(62 * pitch, 1.2, 0.045), (118 * pitch, 0.9, 0.04), (247 * pitch, 0.5, 0.03),
                         (590 * pitch, 0.22, 0.02), (1310 * pitch, 0.1, 0.012)]), 0, weight)
    place(x, band(noise(0.2), 200, 2600) * decay(0.2, 0.012), 0, 0.5)
    return x


def make():
    for i, pitch in enumerate((1, 1.09, 0.93)):
        x = knock(pitch, 1)
        place(x, knock(pitch * 1.12, 0.4), 0.06 + 0.02 * rng.uniform(), 0.35)
        save(f"Sounds/Devices/CubeHit{i + 1}", room(x, 0.5, 0.14, 2200, width=False), 0.5)

    x = silence(0.7)
    place(x, whoosh(0.28, 300, 2400, 0.08), 0, 0.5)
    place(x, bell("A4", 0.5, 0.07, 0.6), 0.03, 0.35)
    place(x, bell("D5", 0.5, 0.08, 0.6), 0.09, 0.35)
    save("Sounds/Devices/CubeTake", x, 0.32)

    # The plate sinks onto its stop; a moment later the floor answers.
    clunk = modes(0.6, [(73, 1, 0.06), (146, 0.7, 0.05), (310, 0.3, 0.03), (820, 0.12, 0.015)])
    x = silence(1.3)
    place(x, band(noise(0.14), 150, 1500) * decay(0.14, 0.05, 0.03), 0, 0.5)
    place(x, clunk, 0.1, 0.9)
    place(x, phrase(["D4", "A4"], 0.11, 0.2, 0.7, 0.8), 0.26, 0.3)
    save("Sounds/Devices/PlateDown", room(x, 0.8, 0.16, 2600, width=False), 0.5)
    x = silence(1.1)
    place(x, clunk, 0, 0.5)
    place(x, phrase(["A4", "D4"], 0.1, 0.12, 0.5, 0.6), 0.08, 0.25)
    save("Sounds/Devices/PlateUp", room(x, 0.7, 0.16, 2200, width=False), 0.4)


if __name__ == "__main__":
    make()
