"""
The voice of the place speaks in murmurs: each syllable of a line is a sung vowel on a note of D minor. What it
says is in the subtitles, so it needs no translation.
"""
import os
import re
import zlib

import numpy as np

from synth import OUT, band, curve, note, place, room, samples, save, tone

SPOKEN = re.compile(r"^(Dialog_\w+|WellDone|Thanks|Arrival\d|FirstHealthPackPickedUp\d|RespawnDialog_\w+) = (.+)$", re.M)
VOWELS = {"a": (750, 1200), "e": (480, 1900), "i": (320, 2300), "o": (480, 850), "u": (340, 700), "y": (320, 2000)}
NOTES = ["D3", "E3", "F3", "G3", "A3", "C4"]


def syllable(vowel, start, end, seconds, strength):
    """A glottal tone through the two formants of a vowel."""
    glide = curve(seconds, (0, start), (seconds, end)) * (1 + 0.006 * np.sin(2 * np.pi * 5.2 * np.arange(samples(seconds)) / 44100))
    source = tone(glide, seconds, [1 / k ** 1.1 for k in range(1, 20)])
    low, high = VOWELS[vowel]
    mouth = 0.5 * band(source, None, 380) + band(source, low * 0.85, low * 1.15) + 0.45 * band(source, high * 0.9, high * 1.1)
    return mouth * strength * curve(seconds, (0, 0), (0.035, 1), (seconds * 0.6, 0.8), (seconds, 0))


def speak(text):
    dice = np.random.default_rng(zlib.crc32(text.encode()))
    parts, at, step = [], 0.05, 3
    for word in re.findall(r"[a-z']+|[.,?!]", text.lower()):
        if word in ".,?!":
            at += 0.16 if word == "," else 0.38
            continue
        for vowel in re.findall(r"[aeiouy]+", word) or ["e"]:
            step = int(np.clip(step + dice.integers(-2, 3), 0, len(NOTES) - 1))
            long = 0.13 + 0.03 * len(vowel) + dice.uniform(0, 0.04)
            parts.append((at, vowel[0], step, long))
            at += long * 0.92
        at += 0.035
    out = np.zeros(samples(at + 0.2))
    rises = text.rstrip().endswith("?")
    for i, (second, vowel, step, long) in enumerate(parts):
        last = i == len(parts) - 1
        start = note(NOTES[step])
        end = start * (1.12 if last and rises else 0.84 if last else 0.985)
        place(out, syllable(vowel, start, end, long * (1.6 if last else 1.25), dice.uniform(0.75, 1)), second)
    # Long enough to be read.
    reading = 0.9 + len(text) * 0.052
    return np.pad(out, (0, max(0, samples(reading) - len(out))))


def make():
    with open(os.path.join(OUT, "Texts", "English.txt"), encoding="utf-8") as file:
        for name, text in SPOKEN.findall(file.read()):
            save(f"Voices/{name}", room(speak(text), 0.9, 0.16, 3000, width=False), 0.5, quality=3)


if __name__ == "__main__":
    make()
