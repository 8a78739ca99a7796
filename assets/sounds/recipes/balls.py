"""The balls on their way, and the curtain before the one that decides."""
from recipe import *


@sound(0.1, every=0.09, top=4200)
def shoot_ball(rng):
    return [(0, 0, 0, block, 640, 0.7), (0, -8, 0, tom, 290, 0.7)]


@sound(0.3, room=0.12)
def shoot_ball_end(rng):
    return [
        (0, 0, 0, block, 392, 0.9),
        (0, -3, 0, tom, 165, 0.7),
        (0.105, -11, 0.15, block, 430, 0.6),
        (0.165, -17, 0.2, block, 450, 0.5),
    ]


@sound(0.8, room=0.25)
def extra_ball_available(rng):
    return [
        *run(steel_pan, "g4 c5 e5 g5", 0.085, 0.7, rise=1),
        (0.255, -9, 0.3, celesta, "g6", 0.6),
        (0.34, -10, -0.3, celesta, "c7", 0.5),
    ]


@sound(1.5, loop=True, louder=6, room=0.15)
def peel(rng):
    """Two hands pull in turn; the weave catches and slips."""
    t = times(1.5)
    pulls = np.sin(np.pi * (t / 0.75 % 1)) ** 1.3
    threads = wander(len(t), 240, 0.25, 1, rng, loop=True)
    path = 500 + 1100 * np.sin(np.pi * (t / 0.75 % 1)) ** 2
    cloth = sweep(rng.standard_normal(len(t)), path, 1.0, loop=True) * pulls * threads
    return cloth


@sound(0.9, loop=True, louder=5, top=700)
def heart_beat(rng):
    """Heard through the chest, with enough above the lowest octave for a phone."""
    first, second = (fades(tom(note, 0, 0.9, rng)[: count(0.24)], 0.001, 0.16) for note in (96, 82))
    beats = mix(rng, 0.9, [(0.01, 0, 0, first), (0.26, -2, 0, second)], loop=True)
    return np.tanh(3 * beats / np.abs(beats).max())


@sound(1.6, loop=True, louder=-4, room=0.12)
def peel_automatic(rng):
    """The roller's ratchet, with the cloth running up behind it."""
    t = times(1.6)
    cloth = sweep(rng.standard_normal(len(t)), 900 + 500 * np.sin(2 * np.pi * t / 0.8), 0.9, loop=True)
    tick = [(i / 7.5, -6, -0.2, block, 560, rng.uniform(0.5, 0.7)) for i in range(12)]
    tock = [((i + 0.5) / 7.5, -9, 0.2, block, 620, rng.uniform(0.5, 0.7)) for i in range(12)]
    return [*tick, *tock, (0, -14, 0, cloth * (0.8 + 0.2 * np.sin(2 * np.pi * t / 0.1)))]


@sound(0.4, room=0.2)
def peel_end(rng):
    t = times(0.14)
    crack = sweep(rng.standard_normal(len(t)), 700 * (4 ** (t / 0.14)), 0.9) * (t / 0.14) ** 2
    return [
        (0, 0, -0.2, fades(crack, 0.004, 0.006)),
        (0.135, 0, 0, clap, 0, 0.8),
        (0.14, -4, 0.1, block, 480, 0.9),
        (0.2, -12, 0.2, block, 520, 0.6),
    ]


@sound(1.2, room=0.35)
def powerup_radov_ball(rng):
    return [
        (0, -6, 0, sparkle, 0, 0.9),
        *run(celesta, "c5 e5 g5 c6 e6 g6", 0.07, 0.8, rise=0.5),
        (0.42, -4, 0.2, steel_pan, "c5", 0.7),
        (0.42, -5, -0.2, steel_pan, "g5", 0.7),
        (0.42, -6, 0, marimba, "c4", 0.7),
    ]
