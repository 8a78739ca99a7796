"""Signals: time, noise, envelopes, filters, rooms and levels.

A signal is a numpy array of samples at 44.1 kHz, one column for mono, two for stereo. Filters work on
the whole spectrum at once; with loop=True what rings past the end goes on at the start, so a loop closes.
"""

from functools import lru_cache

import numpy as np

RATE = 44100


def count(seconds):
    return int(round(seconds * RATE))


def times(seconds):
    return np.arange(count(seconds)) / RATE


def db(level):
    return 10 ** (level / 20)


def shape(points, seconds):
    """A line through (time, value) points, one value a sample."""
    at, values = zip(*points)
    return np.interp(times(seconds), at, values)


def wander(length, step, low, high, rng, loop=False):
    """A line that strolls between two values, with a new aim every `step` samples."""
    aims = rng.uniform(low, high, max(round(length / step), 2) + 1)
    if loop:
        aims[-1] = aims[0]
    return np.interp(np.linspace(0, len(aims) - 1, length, endpoint=not loop), np.arange(len(aims)), aims)


def fades(signal, attack=0.001, release=0.005):
    """Round ends, so that a sound neither starts nor stops with a click."""
    signal = signal.copy()
    into, out = min(count(attack), len(signal)), min(count(release), len(signal))
    rise = 0.5 - 0.5 * np.cos(np.pi * (np.arange(into) + 0.5) / max(into, 1))
    fall = 0.5 + 0.5 * np.cos(np.pi * (np.arange(out) + 0.5) / max(out, 1))
    column = (-1, 1) if signal.ndim == 2 else (-1,)
    signal[:into] *= rise.reshape(column)
    signal[len(signal) - out:] *= fall.reshape(column)
    return signal


def place(canvas, signal, at, loop=False):
    """Adds a signal to a canvas; what reaches past the end is cut, or starts over in a loop."""
    start = count(at)
    if loop:
        start %= len(canvas)
    while len(signal):
        room = max(len(canvas) - start, 0)
        canvas[start:start + len(signal)] += signal[:room]
        signal, start = signal[room:], 0
        if not loop:
            return


def stereo(signal, pan=0.0):
    """Mono to stereo with equal power; the middle keeps its level on both sides."""
    if signal.ndim == 2:
        return signal
    angle = (pan + 1) * np.pi / 4
    return np.stack([signal * np.cos(angle), signal * np.sin(angle)], axis=1) * np.sqrt(2)


# --- filters ----------------------------------------------------------------------------------------


def respond(signal, response, loop=False, ring=0.15):
    """Applies a frequency response, given as a function of the frequencies."""
    length = len(signal) if loop else fast_length(len(signal) + count(ring))
    bins = np.fft.rfft(signal, length, axis=0)
    gains = response(np.fft.rfftfreq(length, 1 / RATE))
    if signal.ndim == 2:
        gains = gains[:, None]
    return np.fft.irfft(bins * gains, length, axis=0)[:len(signal)]


def fast_length(length):
    """The next length that transforms quickly."""
    best = 1 << (length - 1).bit_length()
    for odd in (9, 15, 5, 3):
        size = odd
        while size < length:
            size *= 2
        best = min(best, size)
    return best


def low_pass_response(f, cut):
    s = 1j * f / cut
    return 1 / (1 + np.sqrt(2) * s + s * s)


def high_pass_response(f, cut):
    s = 1j * f / cut
    return s * s / (1 + np.sqrt(2) * s + s * s)


def bell_response(f, centre, gain, q):
    s = 1j * f / centre
    a = 10 ** (gain / 40)
    return (1 + s * a / q + s * s) / (1 + s / (a * q) + s * s)


def low_pass(signal, cut, loop=False):
    return respond(signal, lambda f: low_pass_response(f, cut), loop)


def high_pass(signal, cut, loop=False):
    return respond(signal, lambda f: high_pass_response(f, cut), loop)


def band(signal, low, high, loop=False):
    return respond(signal, lambda f: high_pass_response(f, low) * low_pass_response(f, high), loop)


def bell(signal, centre, gain, q=1.0, loop=False):
    return respond(signal, lambda f: bell_response(f, centre, gain, q), loop)


def sweep(signal, centre, octaves=0.8, loop=False):
    """A band that moves: centre holds one frequency a sample. The band's width is in octaves."""
    size, hop = 1024, 256
    window = np.hanning(size + 1)[:size]
    padded = np.concatenate([signal[-size:] if loop else np.zeros(size), signal,
                             signal[:size] if loop else np.zeros(size)])
    starts = np.arange(0, len(padded) - size + 1, hop)
    frames = padded[starts[:, None] + np.arange(size)] * window
    f = np.maximum(np.fft.rfftfreq(size, 1 / RATE), 20.0)
    middle = np.clip(starts + size // 2 - size, 0, len(signal) - 1)
    distance = np.log2(f[None, :] / centre[middle][:, None]) / octaves
    frames = np.fft.irfft(np.fft.rfft(frames) * np.exp(-2 * distance ** 2), size) * window
    out = np.zeros(len(padded))
    for start, frame in zip(starts, frames):
        out[start:start + size] += frame
    return out[size:size + len(signal)] / 1.5


# --- the place --------------------------------------------------------------------------------------


@lru_cache(maxsize=None)
def bandstand(seconds):
    """The echo of a small wooden bandstand by the sea: a few boards near by, then a short soft tail."""
    rng = np.random.default_rng(7)
    t = times(seconds * 1.3)
    echo = np.zeros((len(t), 2))
    for low, high, share in ((250, 800, 1.0), (800, 2200, 0.85), (2200, 5500, 0.55)):
        noise = band(rng.standard_normal((len(t), 2)), low, high)
        echo += noise * np.exp(-6.9 * t / (seconds * share))[:, None] * share
    echo *= np.minimum(t / 0.012, 1)[:, None]
    echo /= np.sqrt((echo ** 2).sum(axis=0))
    for at, level, pan in ((0.007, 0.5, -0.7), (0.011, 0.45, 0.6), (0.017, 0.35, 0.2), (0.023, 0.3, -0.4)):
        place(echo, stereo(np.array([level]), pan), at)
    return fades(high_pass(echo, 280), 0, 0.02)


def in_room(signal, wet=0.2, seconds=0.5, loop=False):
    """The signal with its echo in the bandstand. The length stays, so leave time for the tail."""
    return stereo(signal) + wet * echo_of(stereo(signal), seconds, loop)


def echo_of(signal, seconds=0.5, loop=False):
    echo = bandstand(seconds)
    length = len(signal) if loop else fast_length(len(signal) + len(echo))
    if loop and len(echo) > length:
        folded = np.zeros((length, 2))
        place(folded, echo, 0, loop=True)
        echo = folded
    bins = np.fft.rfft(signal, length, axis=0) * np.fft.rfft(echo, length, axis=0)
    return np.fft.irfft(bins, length, axis=0)[:len(signal)]


# --- levels -----------------------------------------------------------------------------------------


def limit(signal, ceiling, loop=False):
    """Turns peaks above the ceiling down, a little ahead of them and back slowly."""
    step = 32
    blocks = -(-len(signal) // step)
    level = np.abs(signal).reshape(len(signal), -1).max(axis=1)
    peaks = np.pad(level, (0, blocks * step - len(signal))).reshape(blocks, step).max(axis=1)
    gain = np.minimum(1, ceiling / np.maximum(peaks, 1e-9))
    if gain.min() >= 1:
        return signal
    reach = 24
    mode = "wrap" if loop else "edge"
    lowest = np.lib.stride_tricks.sliding_window_view(np.pad(gain, reach, mode=mode), 2 * reach + 1).min(axis=1)
    window = np.hanning(2 * reach + 3)[1:-1]
    smooth = np.convolve(np.pad(lowest, reach, mode=mode), window / window.sum(), "valid")
    fine = np.interp(np.arange(len(signal)), np.arange(blocks) * step + step / 2, smooth)
    return signal * (fine if signal.ndim == 1 else fine[:, None])
