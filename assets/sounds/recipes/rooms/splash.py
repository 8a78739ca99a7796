"""The gate of the fair opens."""
from recipe import *


@sound(2.0, room=0.3)
def sound_zavi_FINAL(rng):
    return [
        *run(marimba, "c4 e4 g4 c5", 0.09, 0.7),
        (0.42, 0, 0.2, steel_pan, "e5", 0.75),
        (0.42, -2, -0.3, steel_pan, "g5", 0.75),
        (0.7, 0, 0, steel_pan, "c6", 0.7),
        (0.7, -4, 0, marimba, "c4", 0.7),
        (0.8, -14, 0.4, celesta, "g6", 0.4),
    ]
