"""Loudness after ITU-R BS.1770 and true peak. Signals have two columns."""
import numpy as np

from dsp import count, fast_length

BLOCK = 0.4


def weighting(f, rate):
    """The K curve: the head lifts the highs, and the lowest don't count."""
    z = np.exp(-2j * np.pi * f / rate)

    def section(centre, q, *top):
        k = np.tan(np.pi * centre / rate)
        top = [part(k, k / q) for part in top]
        bottom = 1 + k / q + k * k, 2 * (k * k - 1), 1 - k / q + k * k
        return (top[0] + top[1] * z + top[2] * z * z) / (bottom[0] + bottom[1] * z + bottom[2] * z * z)

    high = 10 ** (3.999843853973347 / 20)
    middle = high ** 0.4996667741545416
    shelf = section(1681.974450955533, 0.7071752369554196, lambda k, r: high + middle * r + k * k,
                    lambda k, r: 2 * (k * k - high), lambda k, r: high - middle * r + k * k)
    cut = section(38.13547087602444, 0.5003270373238773, lambda k, r: 1 + r + k * k,
                  lambda k, r: -2 * (1 + r + k * k), lambda k, r: 1 + r + k * k)
    return shelf * cut


def powers(signal, rate, step):
    """Mean square of each 400 ms block, both channels added."""
    length = fast_length(len(signal) + count(0.2))
    bins = np.fft.rfft(signal, length, axis=0) * weighting(np.fft.rfftfreq(length, 1 / rate), rate)[:, None]
    heard = np.fft.irfft(bins, length, axis=0)[:len(signal)]
    energy = np.concatenate([[0], np.cumsum((heard ** 2).sum(axis=1))])
    size = int(BLOCK * rate)
    starts = np.arange(0, max(len(signal) - size, 0) + 1, int(step * rate))
    return (energy[np.minimum(starts + size, len(signal))] - energy[starts]) / size


def lufs(power):
    return -0.691 + 10 * np.log10(np.maximum(power, 1e-12))


def integrated(signal, rate):
    """Programme loudness: blocks below -70 LUFS and 10 LU below the rest don't count."""
    blocks = powers(signal, rate, BLOCK / 4)
    loud = blocks[lufs(blocks) > -70]
    if not len(loud):
        return -120.0
    return float(lufs(loud[lufs(loud) > lufs(loud.mean()) - 10].mean()))


def momentary(signal, rate):
    """The loudest 400 ms, the silence around a shorter sound included."""
    quiet = np.zeros((int(BLOCK * rate), 2))
    return float(lufs(powers(np.concatenate([quiet, signal, quiet]), rate, 0.01).max()))


def true_peak(signal, rate):
    """Peak between the samples in dB, four times finer."""
    highest, size, around = np.abs(signal).max(), 1 << 15, 64
    peak = highest
    for start in range(0, len(signal), size):
        piece = signal[max(start - around, 0):start + size + around]
        if np.abs(piece).max() > highest * 0.6:
            length = fast_length(len(piece) + around)
            fine = np.fft.irfft(np.fft.rfft(piece, length, axis=0), length * 4, axis=0) * 4
            peak = max(peak, np.abs(fine).max())
    return float(20 * np.log10(max(peak, 1e-6)))
