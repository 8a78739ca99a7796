"""The balls on their way, and the curtain before the one that decides."""
from recipe import *


@sound(0.1, every=0.09)
def shoot_ball(rng):
    return low_pass(mix(0.1, (0, 0, 0, block(640, 0, 0.7, rng)), (0, -8, 0, tom(290, 0, 0.7, rng))), 4200)


@sound(0.3)
def shoot_ball_end(rng):
    drop = block(392, 0, 0.9, rng)
    return in_room(mix(0.3, (0, 0, 0, drop), (0, -3, 0, tom(165, 0, 0.7, rng)),
                       (0.105, -11, 0.15, block(430, 0, 0.6, rng)), (0.165, -17, 0.2, block(450, 0, 0.5, rng))), 0.12, 0.3)


@sound(0.8)
def extra_ball_available(rng):
    return in_room(mix(0.8, *run(steel_pan, "g4 c5 e5 g5", 0.085, rng, 0.7, rise=1),
                       (0.255, -9, 0.3, celesta(pitch("g6"), 0, 0.6, rng)),
                       (0.34, -10, -0.3, celesta(pitch("c7"), 0, 0.5, rng))), 0.25)


@sound(1.5, loop=True, louder=6)
def peel(rng):
    """Two hands pull in turn; the weave catches and slips."""
    length = 1.5
    t = times(length)
    pulls = np.sin(np.pi * (t / 0.75 % 1)) ** 1.3
    threads = wander(len(t), 240, 0.25, 1, rng, loop=True)
    path = 500 + 1100 * np.sin(np.pi * (t / 0.75 % 1)) ** 2
    cloth = sweep(rng.standard_normal(len(t)), path, 1.0, loop=True) * pulls * threads
    return in_room(stereo(cloth), 0.15, 0.3, loop=True)


@sound(0.9, loop=True, louder=5)
def heart_beat(rng):
    """Heard through the chest, with enough above the lowest octave for a phone."""
    first, second = (fades(tom(note, 0, 0.9, rng)[:count(0.24)], 0.001, 0.16) for note in (96, 82))
    beats = mix(0.9, (0.01, 0, 0, first), (0.26, -2, 0, second), loop=True)
    return low_pass(np.tanh(3 * beats / np.abs(beats).max()), 700, loop=True)


@sound(1.6, loop=True, louder=-4)
def peel_automatic(rng):
    """The roller's ratchet, with the cloth running up behind it."""
    t = times(1.6)
    cloth = sweep(rng.standard_normal(len(t)), 900 + 500 * np.sin(2 * np.pi * t / 0.8), 0.9, loop=True)
    parts = [(0, -14, 0, cloth * (0.8 + 0.2 * np.sin(2 * np.pi * t / 0.1)))]
    for tooth in range(24):
        parts.append((tooth / 15, -6 - 3 * (tooth % 2), 0.2 if tooth % 2 else -0.2,
                      block(560 + 60 * (tooth % 2), 0, rng.uniform(0.5, 0.7), rng)))
    return in_room(mix(1.6, *parts, loop=True), 0.12, 0.3, loop=True)


@sound(0.4)
def peel_end(rng):
    t = times(0.14)
    crack = sweep(rng.standard_normal(len(t)), 700 * (4 ** (t / 0.14)), 0.9) * (t / 0.14) ** 2
    return in_room(mix(0.4, (0, 0, -0.2, fades(crack, 0.004, 0.006)), (0.135, 0, 0, clap(0, 0, 0.8, rng)),
                       (0.14, -4, 0.1, block(480, 0, 0.9, rng)), (0.2, -12, 0.2, block(520, 0, 0.6, rng))), 0.2, 0.3)


@sound(1.2)
def powerup_radov_ball(rng):
    return in_room(mix(1.2, (0, -6, 0, sparkle(0, 0, 0.9, rng)), *run(celesta, "c5 e5 g5 c6 e6 g6", 0.07, rng, 0.8, rise=0.5),
                       (0.42, -4, 0.2, steel_pan(pitch("c5"), 0, 0.7, rng)), (0.42, -5, -0.2, steel_pan(pitch("g5"), 0, 0.7, rng)),
                       (0.42, -6, 0, marimba(pitch("c4"), 0, 0.7, rng))), 0.35, 0.7)
