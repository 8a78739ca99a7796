"""The machine of a new level."""
from recipe import *


@sound(0.9, loop=True, room=0.1)
def LEVEL_UP_SLOT_SPIN(rng):
    """A wooden ratchet, with a run of bars over it."""
    notes = "c5 e5 g5 a5 g5 e5".split()
    return [*((i * 0.075, -3 * (i % 2), 0, block, 0, 0.5) for i in range(12)),
            *((i * 0.15, -5, 0.3 - 0.6 * (i % 2), marimba, note, 0.5) for i, note in enumerate(notes))]


@sound(0.4, room=0.15, every=0.3)
def LEVEL_UP_SLOT_STOP(rng):
    """A reel drops into its notch."""
    return [(0, 0, 0, conga, 0, 0.7), (0.01, -2, 0, steel_pan, "g5", 0.7)]


@sound(1.0, room=0.25, top=4500)
def LEVEL_UP_SEAGULL(rng):
    """Three cries, each a little lower."""
    return [(0.24 * i + step, -2 * i, 0.3 - 0.3 * i, flute, note, 0.8, 0.09)
            for i, pair in enumerate(("e6 c6", "d6 a5", "c6 g5")) for step, note in zip((0, 0.07), pair.split())]


@sound(2.0, room=0.3, louder=-6)
def LEVEL_UP_UNLOCKED(rng):
    """A bolt is drawn, and light comes through. The game plays it at twice its volume."""
    opening = [(at + 0.2, *rest) for at, *rest in run(celesta, "c5 g5 c6 e6", 0.1, 0.7)]
    return [(0, -3, 0, rim, 0, 0.7), (0.08, -3, 0, block, "c5", 0.7), *opening, (0.5, -8, 0, sparkle, 0, 0.8)]
