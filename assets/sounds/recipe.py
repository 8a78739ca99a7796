"""What a recipe for an effect needs: `from recipe import *`.

A recipe is a function named as the game asks for the sound. It gets its own dice and answers mono or stereo
samples of any level; the build brings them to the loudness that all effects share.
"""
from dataclasses import dataclass

import numpy as np

from dsp import *  # noqa: F403
from dsp import RATE, count, db, fades, in_room, place, stereo, times
from instruments import *  # noqa: F403
from instruments import pitch

RECIPES = {}


@dataclass
class Recipe:
    make: object
    seconds: float
    loop: bool = False
    every: float = 0.0  # a sound that comes in a row, this many seconds apart, is levelled as that row
    louder: float = 0.0  # dB above the others, for what the game plays at a fraction of its volume


def sound(seconds, loop=False, every=0.0, louder=0.0):
    """Marks a recipe: how long the sound is and how it is heard."""
    def keep(make):
        RECIPES[make.__name__] = Recipe(make, seconds, loop, every, louder)
        return make
    return keep


def mix(seconds, *parts, loop=False):
    """Parts are (at, level in dB, place from -1 to 1, samples); what rings past the end is cut or goes round."""
    canvas = np.zeros((count(seconds), 2))
    for at, level, pan, samples in parts:
        place(canvas, stereo(samples * db(level), pan), at, loop)
    return canvas


def run(instrument, notes, step, rng, force=0.8, rise=0.0, seconds=0.2):
    """Notes one after another as parts for `mix`; rise is how many dB each is above the one before."""
    names = notes.split()
    return [(i * step, rise * (i - len(names) + 1), (i / max(len(names) - 1, 1) - 0.5) * 0.5,
             instrument(pitch(name), seconds, force, rng)) for i, name in enumerate(names)]
