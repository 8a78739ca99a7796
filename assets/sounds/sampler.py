"""Recorded instruments: single notes from a free set of samples that Debian packages."""
import ctypes
from functools import lru_cache

import numpy as np

from dsp import RATE, count

SAMPLES = b"/usr/share/sounds/sf3/MuseScore_General_Lite.sf3"
DRUMS = 128  # the bank where every key is another drum


class Player:
    def __init__(self):
        library = ctypes.CDLL("libfluidsynth.so.3")
        library.new_fluid_settings.restype = library.new_fluid_synth.restype = ctypes.c_void_p
        settings = ctypes.c_void_p(library.new_fluid_settings())
        library.fluid_settings_setnum(settings, b"synth.sample-rate", ctypes.c_double(RATE))
        library.fluid_settings_setnum(settings, b"synth.gain", ctypes.c_double(1))
        for name in (b"synth.reverb.active", b"synth.chorus.active"):
            library.fluid_settings_setint(settings, name, 0)
        library.fluid_settings_setint(settings, b"synth.dynamic-sample-loading", 1)
        self.library, self.synth = library, ctypes.c_void_p(library.new_fluid_synth(settings))
        self.bank = library.fluid_synth_sfload(self.synth, SAMPLES, 1)
        if self.bank < 0:
            raise OSError(f"{SAMPLES.decode()} is missing: see tools/packages.txt")

    def render(self, length):
        length = -(-length // 64) * 64  # whole blocks, so that the next note starts with one
        left, right = np.zeros(length, np.float32), np.zeros(length, np.float32)
        self.library.fluid_synth_write_float(self.synth, length, left.ctypes.data_as(ctypes.c_void_p), 0, 1,
                                             right.ctypes.data_as(ctypes.c_void_p), 0, 1)
        return np.stack([left, right], axis=1).astype(float)


@lru_cache(maxsize=1)
def player():
    return Player()


def recorded(bank, program, key, seconds, force, ring=1.5):
    """One note as stereo samples: held for some seconds, then left to ring."""
    own = player()
    channel = 9 if bank == DRUMS else 0
    own.library.fluid_synth_program_select(own.synth, channel, own.bank, bank, program)
    own.library.fluid_synth_noteon(own.synth, channel, key, int(np.clip(force * 127, 1, 127)))
    held = own.render(count(seconds))
    own.library.fluid_synth_noteoff(own.synth, channel, key)
    rest = own.render(count(ring))
    own.library.fluid_synth_all_sounds_off(own.synth, channel)
    own.render(256)
    return np.concatenate([held, rest])
