"""The fair's band. Every effect and every piece of music is played on these instruments.

An instrument is called with (note, seconds, force, rng): the note as a frequency in hertz, how long it is held,
how hard it is struck (0 to 1), and the dice for the small differences between two strokes. It answers samples that
include what rings after the held time. Drums ignore the note.
"""
from dataclasses import dataclass

import numpy as np

import sampler
import voices
from dsp import RATE, band, bell, count, db, fades, high_pass, low_pass, place, shape, stereo, sweep, times, wander

NOTES = {"c": 0, "d": 2, "e": 4, "f": 5, "g": 7, "a": 9, "b": 11}


def pitch(name):
    """'a4' is 440 Hz."""
    return 440 * 2 ** ((NOTES[name[0]] - 9) / 12 + int(name[1:]) - 4)


# --- recorded ---------------------------------------------------------------------------------------


@dataclass(frozen=True)
class Recorded:
    program: int
    level: float  # dB that bring a middling stroke to the band's common loudness
    bank: int = 0
    rings: float = 0.0  # struck things sound this long, however long the note is held
    top: float = 9000.0  # hertz; a fair sounds soft from a few steps away
    keys: tuple = ()  # a drum's keys: struck softly, plainly, hard
    tone: float = 0.0  # the pitch at which a drum was recorded: it can be tuned
    early: float = 0.0  # seconds of the recording before its beat

    def __call__(self, note, seconds, force, rng):
        hard = min((force > 0.6) + (force > 0.9), len(self.keys) - 1)
        key = self.keys[hard] if self.keys else round(69 + 12 * np.log2(note / 440))
        samples = sampler.recorded(self.bank, self.program, key, self.rings or seconds,
                                   force ** 0.7 * rng.uniform(0.97, 1.03), 0.1 if self.rings else 0.35)
        samples = samples.mean(axis=1)[count(self.early):]
        if self.tone and note:
            samples = np.interp(np.arange(0, len(samples), note / self.tone), np.arange(len(samples)), samples)
        return fades(low_pass(samples, self.top), 0.006 if self.early else 0.0005, 0.08) * db(self.level)


def drum(level, *keys, rings=0.5, **more):
    """A drum of the standard kit."""
    return Recorded(0, level, sampler.DRUMS, rings, keys=keys, **more)


marimba = Recorded(12, 14, rings=1.2)
celesta = Recorded(8, 15, rings=1.6, top=6000)
harp = Recorded(46, 16, rings=1.6)
chimes = Recorded(14, 10, rings=2.0, top=5000)
ukulele = Recorded(24, 11, bank=8)
bass = Recorded(33, 8, top=4000)
flute = Recorded(75, 9, top=5000)
accordion = Recorded(21, 13, top=5000)
section = Recorded(61, 5, top=4500)
trumpet = Recorded(56, 2, top=5500)
trombones = Recorded(57, 4, top=4500, early=0.02)
choir = Recorded(52, 12, top=4500, early=0.03)
timpani = Recorded(47, 12, rings=1.2, top=4000)

shaker = drum(16, 69, top=7000, early=0.012)
conga = drum(16, 62, 64, 63)
surdo = drum(5, 86, 87, rings=0.7, top=3000)
rim = drum(18, 37)
snare = drum(15, 38, top=7000)
clap = drum(15, 39, top=6000)
cymbal = drum(13, 49, rings=2.2, top=7000)
triangle = drum(18, 80, tone=2166, top=2800)
jingle = drum(13, 83, top=6000, early=0.012)
sparkle = drum(12, 84, rings=1.4, top=7000)  # a hand runs along a row of small chimes
block = Recorded(115, 22, keys=(72,), rings=0.3, tone=859, top=6000)
tom = Recorded(117, 15, keys=(60,), rings=0.6, tone=196, top=4000)
boom = Recorded(127, 9, keys=(60,), rings=1.2, tone=182, top=3500, early=0.012)


def steel_pan(note, seconds, force, rng):
    """The recording has the stroke; a soft tone of octave and twelfth lets it sing on."""
    decay = 0.34 * (440 / note) ** 0.4
    song = ring([note, note * 2.001, note * 3], [1, 0.3 * force, 0.1 * force], [decay, decay * 0.7, decay * 0.45], 1.5,
                rng)
    struck = PAN(note, seconds, force, rng)
    out = fades(song, 0.012, 0.2) * 0.3 * force
    out[:len(struck)] += struck
    return out


PAN = Recorded(114, 13, rings=0.8, top=6500)


def horns(note, seconds, force, rng):
    """The section has the breadth, one trumpet in front the bite."""
    return section(note, seconds, force, rng) + trumpet(note, seconds, force, rng)


def swell(note, seconds, force, rng):
    """A cymbal rolled with soft mallets up to the next beat: a crash, backwards."""
    crash = cymbal(0, 0, force, rng)[:count(seconds)]
    return fades(crash[::-1] * np.linspace(0, 1, len(crash)) ** 1.5, 0.01, 0.02) * 1.4


# --- the people -------------------------------------------------------------------------------------


def applause(note, seconds, force, rng):
    clapping = sampler.recorded(0, 126, 60, seconds, force, 1.0)
    return low_pass(clapping[:count(seconds + 0.6)], 7000) * db(8)


def sea(note, seconds, force, rng):
    """A wave runs up the beach and back."""
    water = band(sampler.recorded(0, 122, 60, seconds, force, 0.1), 300, 2600)
    wave = np.sin(np.pi * np.linspace(0, 1, len(water)) ** 0.8) ** 2
    return water * wave[:, None] * db(10)


def cheer(note, seconds, force, rng):
    """People who are glad for you: each calls out at a moment, length and pitch of his own."""
    out = np.zeros((count(seconds + 0.3), 2))
    for _ in range(22):
        speaker, tone, pitch = voices.PEOPLE[rng.integers(len(voices.PEOPLE))]
        speech, sounds = voices.speak(f"en-us+{speaker}", rng.choice(["Hey!", "Yeah!"]), tone)
        tune = [(rng.uniform(4, 11), rng.uniform(1.2, 3) * seconds)]
        voice = voices.call(speech, sounds, tune, pitch * rng.uniform(0.9, 1.2), rng)
        voice = band(voice / np.sqrt((voice ** 2).mean()), 250, 3200)
        place(out, stereo(voice * rng.uniform(0.4, 1), rng.uniform(-0.9, 0.9)), rng.uniform(0, 0.4))
    return fades(out, 0.02, 0.25) * force * 0.1


# --- things -----------------------------------------------------------------------------------------


def ring(frequencies, levels, decays, seconds, rng):
    """Modes of a struck body: each a sine that dies away in its own time."""
    t = times(seconds)
    out = np.zeros(len(t))
    for frequency, level, decay in zip(frequencies, levels, decays):
        if frequency < 14000 and level:
            out += level * np.sin(2 * np.pi * frequency * t + rng.uniform(-0.3, 0.3)) * np.exp(-t / decay)
    return out


def knock(seconds, low, high, decay, rng):
    """A short burst of noise: the stick on the wood."""
    t = times(seconds)
    return band(rng.standard_normal(len(t)) * np.exp(-t / decay), low, high)


def coin(note, seconds, force, rng):
    """A coin on other coins: thin metal, quickly damped."""
    note = (note or 2000) * rng.uniform(0.985, 1.015)
    tone = ring([note, note * 1.48], [0.5, 0.25], [0.045, 0.03], 0.3, rng)
    metal = triangle(note * 0.62, 0, 0.8, rng)[:len(tone)]
    tone[:len(metal)] += 0.8 * metal
    return fades(tone, 0.0008, 0.06) * force * 1.6


def paper(note, seconds, force, rng):
    """One flick of a card or a banknote: a rustle that rises and snaps."""
    length = max(seconds, 0.05)
    t = times(length)
    rustle = rng.standard_normal(len(t)) * wander(len(t), 180, 0.2, 1.6, rng)
    path = shape([(0, 1500), (length * 0.6, 3600), (length, 2600)], length)
    out = sweep(rustle, path, 0.9) * shape([(0, 0), (length * 0.55, 1), (length, 0)], length)
    return fades(out, 0.003, 0.015) * force * 1.2


def whoosh(note, seconds, force, rng):
    """Something wide passes by."""
    t = times(seconds)
    path = shape([(0, 350), (seconds * 0.5, 1700), (seconds, 500)], seconds)
    air = sweep(rng.standard_normal(len(t)), path, 0.9)
    return fades(air * np.sin(np.pi * t / seconds) ** 1.6, 0.01, 0.02) * force * 1.5


def engine(revs, rng, load=0.7):
    """A kart's small motor. revs holds the strokes a second, one value a sample."""
    phase = 2 * np.pi * np.cumsum(revs * wander(len(revs), 900, 0.985, 1.015, rng)) / RATE
    out = np.zeros(len(revs))
    for n in np.arange(0.5, 13):
        level = (0.55 if n % 1 else 1.0) / (1 + (n / 3.2) ** 1.5)
        out += level * np.sin(n * phase + rng.uniform(0, 6)) * (revs * n < 5000)
    out = np.tanh(out * (0.5 + load) * wander(len(revs), 350, 0.75, 1.25, rng))
    puffs = np.maximum(np.sin(phase), 0) ** 3
    exhaust = band(rng.standard_normal(len(revs)), 300, 2400) * puffs * 0.5
    out = bell(bell(out + exhaust, 320, 5, 1.2), 950, 3, 1.0)
    return high_pass(low_pass(out, 3600), 90)


TUNED = dict(marimba=marimba, celesta=celesta, harp=harp, ukulele=ukulele, bass=bass, flute=flute, accordion=accordion,
             choir=choir, horns=horns, trombones=trombones, steel_pan=steel_pan, timpani=timpani)
DRUMS = dict(shaker=shaker, conga=conga, surdo=surdo, rim=rim, snare=snare, clap=clap, cymbal=cymbal, block=block,
             swell=swell, applause=applause, cheer=cheer, sea=sea)
