"""What the player does, carries and touches. Signals use the notes of D minor."""
import numpy as np

from synth import (band, curve, decay, loop, modes, noise, note, place, rng, room, samples, save, times, tone)


def silence(seconds):
    return np.zeros(samples(seconds))


def bell(name, seconds=1.2, half=0.16, bright=1.0):
    """A clean glass note: the voice of everything that answers the player."""
    f = note(name)
    return modes(seconds, [(f, 1, half), (2 * f, 0.35 * bright, half * 0.6), (3.01 * f, 0.18 * bright, half * 0.35),
                           (5.4 * f, 0.07 * bright, half * 0.15)])


def phrase(notes, gap, half=0.16, bright=1.0, tail=1.0):
    out = silence(gap * len(notes) + tail)
    for i, name in enumerate(notes):
        place(out, bell(name, tail + gap, half, bright), i * gap, 0.8 + 0.2 * i / len(notes))
    return out


def whoosh(seconds, low, high, peak):
    """Air moving past: a band of noise that opens and closes."""
    shape = curve(seconds, (0, 0), (peak, 1), (seconds, 0)) ** 1.6
    return band(noise(seconds), low, high) * shape


def breath(seconds, pitch=1.0, voiced=0.12):
    """A short effort of the throat: noise through the formants of an open mouth."""
    source = noise(seconds) + voiced * 12 * tone(curve(seconds, (0, 150 * pitch), (seconds, 95 * pitch)), seconds,
                                                 [1 / k for k in range(1, 14)])
    out = sum(g * band(source, f * pitch * 0.88, f * pitch * 1.12) for f, g in [(620, 1), (1150, 0.6), (2500, 0.25)])
    return out * curve(seconds, (0, 0), (0.03, 1), (seconds * 0.5, 0.5), (seconds, 0))


def body():
    for i in range(3):
        x = breath(0.22, rng.uniform(0.95, 1.08), 0.05)
        place(x, whoosh(0.2, 300, 1600, 0.05), 0, 0.8)
        save(f"Sounds/Player/Jump{i + 1}", x, 0.3)
    save("Sounds/Player/JumpStartAir", whoosh(0.5, 250, 1400, 0.1), 0.22)
    save("Sounds/Player/JumpEndAir", whoosh(0.3, 200, 900, 0.2), 0.18)
    for i in range(3):
        x = silence(0.6)
        place(x, modes(0.4, [(88, 1, 0.04), (143, 0.6, 0.03)]), 0)
        place(x, breath(0.32, rng.uniform(0.9, 1.1), 0.3), 0.02, 0.9)
        save(f"Sounds/Player/Hurt{i + 1}", x, 0.6)
    for i in range(2):
        save(f"Sounds/Player/Burn{i + 1}", band(noise(0.35), 1800, 6500) * decay(0.35, 0.07)
             + 0.4 * breath(0.35, 1, 0.3), 0.45)

    # Death: the heart stops, the low D of the well opens, a bell sinks away.
    x = silence(3.2)
    place(x, modes(1.5, [(36.7, 1, 0.25), (73.4, 0.7, 0.2), (110, 0.25, 0.1)]), 0, 1.4)
    drop = tone(curve(3, (0, note("D4")), (0.3, note("D4")), (3, note("A2"))), 3, [1, 0.3, 0.12])
    place(x, drop * curve(3, (0, 0), (0.02, 1), (3, 0)) ** 2, 0.05, 0.35)
    place(x, band(noise(3), 60, 380) * curve(3, (0, 0), (0.4, 1), (3, 0)) ** 2, 0.1, 0.9)
    save("Sounds/Player/Death1", room(x, 2.0, 0.35, 1800), 0.8)
    x = band(silence(3.2) + place(silence(3.2), whoosh(2.6, 90, 700, 1.6), 0, 1.2), 40, 900)
    place(x, modes(1.2, [(36.7, 1, 0.2), (55, 0.6, 0.15)]), 1.7, 0.9)
    save("Sounds/Player/Death2", room(x, 2.0, 0.4, 1500), 0.8)
    save("Sounds/Player/Squash", place(band(noise(0.5), 100, 1500) * decay(0.5, 0.04),
                                       modes(0.5, [(60, 2, 0.06), (95, 1, 0.05)]), 0), 0.85)

    for name, beat in [("Slow", 1.05), ("Fast", 0.62)]:
        x = silence(beat * 4)
        for i in range(4):
            place(x, modes(0.4, [(46, 1, 0.05), (74, 0.4, 0.03)]), i * beat + 0.02)
            place(x, modes(0.4, [(55, 0.65, 0.045), (88, 0.3, 0.025)]), i * beat + 0.02 + beat * 0.3)
        save(f"Sounds/Player/Heartbeat{name}", x, 0.7, looped=True)


def jetpack():
    def burn(seconds, drive=1.0):
        """A small turbine: a roar below, a fifth humming above it."""
        wobble = 1 + 0.012 * np.sin(2 * np.pi * 9 * times(seconds)) + 0.006 * band(noise(seconds), None, 12)
        hum = tone(note("D3") * wobble * drive, seconds, [1, 0.5, 0.35, 0.2, 0.1]) \
            + 0.6 * tone(note("A3") * wobble * drive, seconds, [1, 0.4, 0.2])
        roar = band(noise(seconds), 90, 900) * 1.3 + band(noise(seconds), 1500, 5500) * 0.45
        return roar + 0.16 * hum

    save("Sounds/JetPack/Start", burn(0.55, curve(0.55, (0, 0.5), (0.3, 1), (0.55, 1)))
         * curve(0.55, (0, 0), (0.04, 1.2), (0.12, 0.7), (0.3, 0.9), (0.55, 0)), 0.55)
    save("Sounds/JetPack/Loop", loop(burn(3.4), 0.4), 0.5, looped=True)
    save("Sounds/JetPack/Stop", burn(0.6, curve(0.6, (0, 1), (0.6, 0.4))) * decay(0.6, 0.1, 0.01), 0.42)
    x = silence(1.4)
    place(x, band(noise(1.2), 2500, 9000) * decay(1.2, 0.22, 0.02), 0, 0.8)
    place(x, burn(0.5, curve(0.5, (0, 1), (0.5, 0.3))) * decay(0.5, 0.07), 0)
    for at in (0.12, 0.34, 0.56):
        place(x, bell("F4", 0.3, 0.05, 2), at, 1.1)
    save("Sounds/JetPack/Overheated", x, 0.6)
    x = silence(0.9)
    for at in (0, 0.13, 0.2, 0.36):
        place(x, burn(0.09) * decay(0.09, 0.025), at, 0.5)
    place(x, bell("A4", 0.4, 0.05, 1.5), 0.02)
    place(x, bell("E4", 0.5, 0.07, 1.5), 0.22)
    save("Sounds/JetPack/LowFuel", x, 0.45)


def things():
    pickups = {"Health": ["D5", "F5", "A5", "D6"], "Ammo": ["A4", "D5", "E5"], "Taser": ["D4", "A4", "D5", "E5", "A5"],
               "JetPack": ["D4", "G4", "A4", "C5", "D5", "A5"], "ColorPack": ["F5", "A5", "C6", "E6"]}
    for name, notes in pickups.items():
        x = phrase(notes, 0.075, 0.2)
        place(x, whoosh(0.35, 900, 5000, 0.12), 0, 0.35)
        save(f"Sounds/Pickups/{name}", room(x, 1.0, 0.22), 0.5)

    t = times(4.5)
    shimmer = sum(tone(note(n) * (1 + 0.002 * np.sin(2 * np.pi * r * t)), 4.5, [1, 0.2]) * (0.6 + 0.4 * np.sin(2 * np.pi * r * t))
                  for n, r in [("D4", 0.3), ("A4", 0.47), ("E5", 0.71), ("F5", 0.9), ("A5", 1.3)])
    shimmer *= np.abs(np.sin(np.pi * t / 2.25)) ** 0.5
    save("Sounds/Player/HealLoop", shimmer, 0.3, looped=True, quality=6)
    save("Sounds/Player/Heal", room(phrase(["A4", "D5", "F5"], 0.11, 0.3, 0.4), 1.2, 0.3), 0.4)

    # A heavy panel on a rail: the latch, the run, the stop.
    def slide(seconds, rise):
        run = band(noise(seconds), 140, 800) * 0.7 \
            + 0.22 * tone(curve(seconds, (0, 92), (0.3, 92 + 60 * rise), (seconds, 92)), seconds, [1, 0.6, 0.5, 0.3, 0.2])
        return run * curve(seconds, (0, 0), (0.12, 1), (seconds - 0.1, 0.75), (seconds, 0))

    clunk = modes(0.8, [(58, 1, 0.07), (97, 0.8, 0.06), (188, 0.5, 0.05), (420, 0.25, 0.04), (760, 0.1, 0.03)])
    latch = modes(0.2, [(510, 0.6, 0.012), (1240, 0.4, 0.01), (2600, 0.2, 0.006)])
    for name, rise in [("Open", 1), ("Close", -0.5)]:
        x = silence(1.9)
        place(x, latch, 0.01, 0.6)
        place(x, slide(1.0, rise), 0.08, 0.6)
        place(x, clunk, 1.05, 0.9)
        save(f"Sounds/Devices/Door{name}", room(x, 0.9, 0.16, 2500, width=False), 0.7)
    x = silence(0.9)
    place(x, latch, 0, 0.9)
    place(x, modes(0.2, [(240, 0.8, 0.015)]), 0)
    place(x, bell("D5", 0.7, 0.08), 0.05, 0.35)
    place(x, bell("A5", 0.7, 0.1), 0.13, 0.35)
    save("Sounds/Devices/Switch", x, 0.5)
    x = silence(1.0)
    for at in (0, 0.05, 0.16):
        place(x, latch, at, 0.4)
    place(x, tone(note("D3"), 0.9, [1, 0, 0.5, 0, 0.3]) * curve(0.9, (0, 0), (0.05, 0.6), (0.1, 0.1), (0.17, 1), (0.9, 0)), 0, 0.3)
    save("Sounds/Devices/LampOn", x, 0.35)
    save("Sounds/Devices/LampOff", latch, 0.3)
    save("Sounds/Devices/Checkpoint", room(phrase(["D4", "A4", "E5"], 0.16, 0.45, 0.5, 1.8), 2.0, 0.35), 0.45)


def waking():
    """Lights coming on across a very large place: a first one after a second, then a note for each every 0.7 s."""
    notes = ["D3", "A3", "D4", "E4", "A4", "D5", "F5"]
    x = silence(1 + 0.7 * len(notes) + 5)
    for i, name in enumerate(notes):
        place(x, bell(name, 4, 0.7 - 0.05 * i, 0.5), 1 + 0.7 * i, 1 - 0.07 * i)
    low = tone(note("D2"), 10, [1, 0.5, 0.2]) + 0.6 * tone(note("A2") * 1.001, 10, [1, 0.4, 0.15])
    place(x, low * curve(10, (0, 0), (5.5, 1), (10, 0)) ** 2, 0, 0.5)
    save("Sounds/Ambience/Waking", room(x, 3.5, 0.4, 2600), 0.6, quality=5)


def make():
    body()
    jetpack()
    things()
    waking()


if __name__ == "__main__":
    make()
