"""Loudness after ITU-R BS.1770 and true peak, in numpy."""

import numpy as np

BLOCK = 0.4


def weigh(signal, rate):
    """The K weighting: a head that lifts the highs, and ears that ignore the lowest."""
    length = len(signal) + rate // 4
    w = 2 * np.pi * np.fft.rfftfreq(length, 1 / rate)
    z = np.exp(-1j * w / rate)

    def section(f0, q, numerator):
        k = np.tan(np.pi * f0 / rate)
        b0, b1, b2 = numerator(k, q)
        a0 = 1 + k / q + k * k
        return (b0 + b1 * z + b2 * z * z) / (a0 + 2 * (k * k - 1) * z + (1 - k / q + k * k) * z * z)

    high = 10 ** (3.999843853973347 / 20)
    middle = high ** 0.4996667741545416
    shelf = section(1681.974450955533, 0.7071752369554196, lambda k, q: (
        high + middle * k / q + k * k, 2 * (k * k - high), high - middle * k / q + k * k))
    # the second filter's numerator is 1, -2, 1 without the common factor of its denominator
    cut = section(38.13547087602444, 0.5003270373238773, lambda k, q: (1, -2, 1))
    k = np.tan(np.pi * 38.13547087602444 / rate)
    cut = cut * (1 + k / 0.5003270373238773 + k * k)
    bins = np.fft.rfft(signal, length, axis=0) * (shelf * cut)[:, None]
    return np.fft.irfft(bins, length, axis=0)[:len(signal)]


def powers(signal, rate, step):
    """Mean square of each 400 ms block, both channels added."""
    energy = np.concatenate([[0], np.cumsum((weigh(signal, rate) ** 2).sum(axis=1))])
    size = int(BLOCK * rate)
    starts = np.arange(0, max(len(signal) - size, 0) + 1, max(int(step * rate), 1))
    return (energy[np.minimum(starts + size, len(signal))] - energy[starts]) / size


def lufs(power):
    return -0.691 + 10 * np.log10(np.maximum(power, 1e-12))


def integrated(signal, rate):
    """Programme loudness: blocks below -70 LUFS and 10 LU below the rest don't count."""
    blocks = powers(signal, rate, BLOCK / 4)
    loud = blocks[lufs(blocks) > -70]
    if not len(loud):
        return -120.0
    loud = loud[lufs(loud) > lufs(loud.mean()) - 10]
    return float(lufs(loud.mean()))


def momentary(signal, rate):
    """The loudest 400 ms, silence around a shorter sound included."""
    quiet = np.zeros((int(BLOCK * rate), 2))
    return float(lufs(powers(np.concatenate([quiet, signal, quiet]), rate, 0.01).max()))


def true_peak(signal, rate):
    """Peak between the samples in dB, four times finer."""
    length = len(signal) + 256
    bins = np.fft.rfft(signal, length, axis=0)
    fine = np.fft.irfft(bins, length * 4, axis=0) * 4
    return float(20 * np.log10(max(np.abs(fine).max(), 1e-6)))
