"""Small building blocks for synthesis. Everything is a float array at RATE, mono unless it has two rows."""
import os
import subprocess
import sys

import numpy as np
from scipy import ndimage, signal

RATE = 44100
OUT = os.path.join(os.path.dirname(__file__), "..", "..", "src", "Velorn", "Assets")
rng = np.random.default_rng(7)


def samples(seconds):
    return int(round(seconds * RATE))


def times(seconds):
    return np.arange(samples(seconds)) / RATE


def noise(seconds):
    return rng.standard_normal(samples(seconds))


def note(name):
    """Frequency of a note such as D4 or Bb3."""
    letters = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}
    step = letters[name[0]] + {"#": 1, "b": -1}.get(name[1], 0)
    return 440.0 * 2 ** ((step - 9) / 12 + int(name[-1]) - 4)


def band(x, low=None, high=None, order=2):
    """Keeps what lies between two frequencies."""
    if low and high:
        sos = signal.butter(order, [low, high], "band", fs=RATE, output="sos")
    elif low:
        sos = signal.butter(order, low, "high", fs=RATE, output="sos")
    else:
        sos = signal.butter(order, high, "low", fs=RATE, output="sos")
    return signal.sosfilt(sos, x)


def decay(seconds, half, attack=0.001):
    """Rises at once, then halves every so many seconds."""
    t = times(seconds)
    return np.minimum(t / attack, 1) * 0.5 ** (t / half)


def curve(seconds, *points):
    """A line through (second, value) points."""
    at, value = zip(*points)
    return np.interp(times(seconds), at, value)


def tone(frequency, seconds, harmonics=(1,)):
    """A pitch (a number or a curve) with the given strengths of its harmonics."""
    t = times(seconds)
    phase = 2 * np.pi * np.cumsum(np.broadcast_to(frequency, t.shape)) / RATE
    return sum(a * np.sin(phase * (k + 1)) for k, a in enumerate(harmonics) if a)


def modes(seconds, partials):
    """A struck body: (frequency, strength, half-life) for each way it rings."""
    out = np.zeros(samples(seconds))
    for frequency, strength, half in partials:
        out += strength * tone(frequency, seconds) * decay(seconds, half, 0.0006)
    return out


def place(into, x, second, gain=1.0):
    """Mixes a sound into another one, cut at its end."""
    start = samples(second)
    n = min(x.shape[-1], into.shape[-1] - start)
    if n > 0:
        into[..., start:start + n] += gain * x[..., :n]
    return into


def room(x, seconds=1.2, wet=0.25, dark=4000, width=True):
    """The sound in a room: a tail of fading noise, different on each side when wide."""
    tails = []
    for _ in range(2 if width else 1):
        tail = band(noise(seconds), 120, dark) * decay(seconds, seconds / 9, 0.012)
        tails.append(tail / np.sqrt(np.sum(tail ** 2)))
    x = np.atleast_2d(x)
    n = x.shape[1] + samples(seconds)
    dry = np.pad(x, ((0, 0), (0, n - x.shape[1])))
    echo = np.stack([signal.fftconvolve(x[i % len(x)], tail)[:n] for i, tail in enumerate(tails)])
    echo = np.pad(echo, ((0, 0), (0, n - echo.shape[1])))
    out = dry * (1 - wet) + echo * wet * 2
    return out if width else out[0]


def loudness(x):
    """How loud it is to a person, in decibels under full scale (ITU-R BS.1770, pauses included)."""
    x = np.atleast_2d(x)
    # The head in the way of high tones, and ears that are dull for low ones.
    for (low, middle, high), f, q in (((1, 1.2585, 1.5849), 1682, 0.7072), ((0, 0, 1), 38.1, 0.5)):
        w = 2 * np.pi * f
        x = signal.lfilter(*signal.bilinear([high, middle * w / q, low * w * w], [1, w / q, w * w], RATE), x)
    return -0.691 + 10 * np.log10(np.mean(x ** 2, axis=1).sum() * (3 - len(x)))


def at_loudness(x, decibels, peak=0.64):
    """As loud as that. Where it would rise above the peak, it is turned down for a moment, softly."""
    near = samples(0.03)
    around = ndimage.maximum_filter1d(np.abs(np.atleast_2d(x)).max(0), near, mode="wrap")
    gain = 1.0
    for _ in range(6):
        out = x * gain * ndimage.uniform_filter1d(np.minimum(1, peak / (around * gain + 1e-9)), near, mode="wrap")
        gain *= 10 ** ((decibels - loudness(out)) / 20)
    return out


def loop(x, overlap):
    """Makes the end run into the beginning: the last part is faded over the first."""
    n = samples(overlap)
    fade = np.sqrt(np.linspace(0, 1, n))
    body = x[..., :-n].copy()
    body[..., :n] = body[..., :n] * fade + x[..., -n:] * fade[::-1]
    return body


def wrap(x, seconds):
    """Folds what rings on after the end of a loop back into its beginning."""
    n = samples(seconds)
    out = np.zeros(x.shape[:-1] + (n,))
    for start in range(0, x.shape[-1], n):
        part = x[..., start:start + n]
        out[..., :part.shape[-1]] += part
    return out


def save(name, x, peak=0.8, looped=False, quality=4):
    """
    Writes an ogg file. The peak sets how loud it is beside the others; none leaves it as it is. Words after the command choose what is written:
    `python3 interface.py Notice Score` leaves all other files as they are.
    """
    if sys.argv[1:] and not any(word in name for word in sys.argv[1:]):
        return
    if not looped:
        x = band(x, 25)
    if peak:
        x = x * (peak / np.max(np.abs(x)))
    if not looped:
        end = min(samples(0.02), x.shape[-1] // 4)
        x[..., -end:] *= np.linspace(1, 0, end)
        start = samples(0.0008)
        x[..., :start] *= np.linspace(0, 1, start)
    path = os.path.join(OUT, name + ".ogg")
    os.makedirs(os.path.dirname(path), exist_ok=True)
    pcm = (np.clip(np.atleast_2d(x).T, -1, 1) * 32767).astype("<i2").tobytes()
    channels = 2 if x.ndim == 2 and len(x) == 2 else 1
    subprocess.run(["oggenc", "-Q", "-r", "-R", str(RATE), "-C", str(channels), "-B", "16", "-q", str(quality),
                    "--serial", "1", "-o", path, "-"], input=pcm, check=True)
