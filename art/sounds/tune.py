"""The tune that runs through the whole game, D F A G E, as a music box plays it: note by note, in phrases, and whole."""
import numpy as np

from synth import band, curve, decay, modes, noise, note, place, room, samples, save, times, tone

TUNE = ("D", "F", "A", "G", "E")
BEAT = 0.42


def chime(name, seconds=1.6):
    """A steel tongue that a pin lets go."""
    f = note(name)
    x = modes(seconds, [(f, 1, 0.3), (2.76 * f, 0.3, 0.1), (5.4 * f, 0.12, 0.04), (2 * f, 0.25, 0.2)])
    place(x, band(noise(0.02), 2500, 9000) * decay(0.02, 0.004), 0, 0.06)
    return x


def play(name, notes, octave=5, beat=BEAT, peak=0.5, last=1):
    x = np.zeros(samples(beat * len(notes) + 1.4))
    for i, letter in enumerate(notes):
        place(x, chime(f"{letter}{octave}"), i * beat, last if i == len(notes) - 1 else 1)
    save(f"Sounds/Tune/{name}", room(x, 1.2, 0.22, 5000), peak)


def sing(letter, held=0.75):
    """A stone that is touched: the same tongue, and the stone hums on with it, so that nobody misses which one it was."""
    seconds = held + 1.6
    pitch = note(f"{letter}4") * (1 + curve(seconds, (0, 0), (0.3, 0), (0.7, 0.003), (seconds, 0.003)) * np.sin(2 * np.pi * 5 * times(seconds)))
    x = tone(pitch, seconds, [1, 0.5, 0.18, 0.1]) * curve(seconds, (0, 0), (0.05, 1), (held, 0.85), (held + 0.5, 0.25), (seconds, 0)) * 0.5
    place(x, chime(f"{letter}5"), 0, 0.7)
    save(f"Sounds/Tune/Stone{letter}", room(x, 1.2, 0.22, 5000), 0.64)


def make():
    for letter in TUNE:
        play(letter, letter, peak=0.4)
        sing(letter)
    for i, phrase in enumerate(("DF", "AG", "E")):
        play(f"Phrase{i + 1}", phrase)
    play("Beginning", TUNE[:3])
    play("Whole", TUNE)

    # With a second voice below it, from its first note on: the end of something, heard at once over the last key's own note.
    x = np.zeros(samples(BEAT * 6 + 3))
    for i, letter in enumerate(TUNE):
        place(x, chime(f"{letter}5", 2), i * BEAT)
        place(x, chime(f"{letter}4", 2), i * BEAT, 0.7)
    for letter, strength in (("D4", 0.9), ("A4", 0.4), ("D5", 0.7)):
        place(x, chime(letter, 2.4), 6 * BEAT, strength)
    save("Sounds/Tune/Finale", room(x, 1.8, 0.28, 5000), 0.55)


if __name__ == "__main__":
    make()
