"""What a recipe for an effect needs: `from recipe import *`.

A recipe is a function named as the game asks for the sound. It gets its own dice and answers samples, or a list of
parts to put together. A part is (at, level in dB, place from -1 to 1), and then either samples, or an instrument with
its note (by name or in hertz; 0 for a drum as it is), how hard it is struck, and how long the note is held.
"""
from dataclasses import dataclass

import numpy as np

from dsp import *  # noqa: F403
from dsp import count, db, in_room, low_pass, place, stereo
from instruments import *  # noqa: F403
from instruments import pitch

RECIPES = {}


@dataclass
class Recipe:
    make: object
    seconds: float
    loop: bool = False  # what rings past the end goes on at the start
    room: float = 0.0  # how much of the bandstand's echo
    top: float = 0.0  # hertz above which it gets softer
    every: float = 0.0  # a sound that comes in a row, this many seconds apart, is levelled as that row
    louder: float = 0.0  # dB above the others, for what the game plays at a fraction of its volume

    def play(self, rng):
        samples = self.make(rng)
        if isinstance(samples, list):
            samples = mix(rng, self.seconds, samples, self.loop)
        if self.room:
            samples = in_room(samples, self.room, min(max(self.seconds, 0.3), 0.7), self.loop)
        return low_pass(samples, self.top, self.loop) if self.top else samples


def sound(seconds, **how):
    """Marks a recipe: how long the sound is and how it is heard."""
    def keep(make):
        RECIPES[make.__name__] = Recipe(make, seconds, **how)
        return make
    return keep


def mix(rng, seconds, parts, loop=False):
    canvas = np.zeros((count(seconds), 2))
    for at, level, pan, what, *stroke in parts:
        place(canvas, stereo((strike(rng, what, *stroke) if callable(what) else what) * db(level), pan), at, loop)
    return canvas


def strike(rng, instrument, note=0, force=0.8, seconds=0.2):
    return instrument(pitch(note) if isinstance(note, str) else note, seconds, force, rng)


def run(instrument, notes, step, force=0.8, rise=0.0):
    """Notes one after another as parts for `mix`; rise is how many dB each is above the one before."""
    names = notes.split()
    return [(i * step, rise * (i - len(names) + 1), (i / max(len(names) - 1, 1) - 0.5) * 0.5, instrument, name, force)
            for i, name in enumerate(names)]
