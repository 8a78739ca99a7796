"""The kart race: reels of tyres, and a small motor that does its best."""
from recipe import *


@sound(0.6, loop=True, louder=-8)
def kart_slot(rng):
    """Five reels turn: light pawls over a soft whirr."""
    t = times(0.6)
    whirr = band(rng.standard_normal(len(t)), 250, 1500, loop=True) * (0.7 + 0.3 * np.cos(2 * np.pi * t / 0.1))
    pawls = [(i / 20, -5 - 3 * (i % 2), 0.5 * np.sin(i), block, (620, 700, 660)[i % 3], 0.5) for i in range(12)]
    return [(0, -13, 0, whirr), *pawls]


@sound(0.2)
def kart_slot_stop(rng):
    return [(0, 0, 0, block, 440, 0.9), (0, -4, 0, tom, 180, 0.7), (0.035, -16, 0, coin, 1318, 0.5)]


def boost(seconds, top, rng, gears=1):
    """The motor pulls up, a gear at a time, and lets go at the end."""
    t = times(seconds)
    pull = max(seconds - 0.28, 0.4)
    part = np.clip(t / pull, 0, 1) * gears
    gear = np.minimum(np.floor(part), gears - 1)
    revs = 48 + (top - 48) * ((part - gear) ** 0.7 * 0.62 + gear / gears * 0.3 + 0.08)
    revs = np.convolve(np.pad(revs, 1500, mode="edge"), np.hanning(2401) / 1200, "same")[1500:-1500]
    revs *= shape([(0, 1), (pull, 1), (seconds, 0.55)], seconds)
    motor = engine(revs, rng) * shape([(0, 0.4), (0.08, 0.9), (pull, 1), (seconds, 0)], seconds)
    wind = sweep(rng.standard_normal(len(t)), 500 + 1300 * np.clip(t / pull, 0, 1), 0.8)
    wind *= shape([(0, 0), (pull * 0.8, 1), (seconds, 0)], seconds)
    return [(0, 0, 0, fades(motor, 0.01, 0.05)), (0, -5, 0, wind)]


@sound(1.0, room=0.12)
def kart_small_boost(rng):
    return boost(1.0, 150, rng)


@sound(2.2, room=0.12)
def kart_medium_boost(rng):
    return boost(2.2, 175, rng, gears=2)


@sound(4.0, room=0.12)
def kart_big_boost(rng):
    return boost(4.0, 200, rng, gears=3)


@sound(0.6, room=0.15)
def kart_boost_fail(rng):
    """Three coughs and a sigh."""
    coughs = []
    for at, level, low in ((0, 0, 62), (0.13, -2, 55), (0.3, -5, 46)):
        t = times(0.13)
        coughs.append((at, level, 0, fades(engine(low * (1.3 - 2 * t), rng, 0.9) * np.exp(-t / 0.05), 0.004, 0.03)))
    puff = band(rng.standard_normal(count(0.22)), 300, 1600) * np.exp(-times(0.22) / 0.06)
    return [*coughs, (0.32, -12, 0, fades(puff, 0.01, 0.05))]


@sound(0.6, room=0.2)
def kart_checkpoint(rng):
    return [(0, 0, 0, chimes, "g5", 0.8), (0.09, -1, 0.1, chimes, "c6", 0.8), (0, -10, 0, block, 784, 0.6)]
