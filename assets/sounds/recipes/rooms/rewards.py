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
