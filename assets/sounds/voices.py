"""The announcer: speaks the lines of voices.tsv.

The speech program talks in one tone. Each vowel then gets its own pitch and length from the table, as somebody
calls who is glad for you, and the fair's loudspeakers carry it.
"""
import ctypes
import sys
from dataclasses import dataclass
from functools import lru_cache
from pathlib import Path

import numpy as np

from dsp import RATE, band, bell, count, db, echo_of, fades, high_pass, low_pass, place, stereo, times

TABLE = Path(__file__).with_name("voices.tsv")
HUD_TABLE = Path(__file__).with_name("hud_voices.tsv")  # of the app with many rooms, where the woman speaks alone
SPOKEN = {"en_US": "en-us", "es_LA": "es-419", "fr_FR": "fr", "it_IT": "it", "pt_BR": "pt-br"}
# how each speaker is called by the program, its tone there, and the pitch that the tunes start from, in hertz
SPEAKERS = {"male": ("m3", 99, 158), "female": ("f2", 80, 232)}
PEOPLE = [("m1", 99, 150), ("m5", 99, 170), ("m7", 99, 140), ("f1", 80, 230), ("f4", 80, 250), ("f5", 80, 270)]
VOWELS = "aeiouyAEIOUYV@03&WQ"
SPEECH_RATE = 22050


@dataclass
class Line:
    locale: str
    name: str
    words: str
    tune: list  # (semitones, how much longer) for each vowel
    people: int  # who join in
    speaker: str
    table: Path


def rows(table, speakers):
    for row in table.read_text(encoding="utf-8").splitlines():
        if row and not row.startswith("#"):
            locale, name, words, tune, people = row.split("\t")
            notes = [(float(note.rstrip("~")), 1 + 0.45 * note.count("~")) for note in tune.split()]
            yield from (Line(locale, name, words, notes, int(people), speaker, table) for speaker in speakers)


def lines():
    """All recordings as {"pt_BR/male/bingo_prize": Line}."""
    return {**{f"{line.locale}/{line.speaker}/{line.name}": line for line in rows(TABLE, SPEAKERS)},
            **{f"rooms/{line.locale[:2].upper()}_{line.name}_CLASS": line for line in rows(HUD_TABLE, ["female"])}}


def say(entry, rng):
    line = lines()[entry]
    try:
        return called(line, rng)
    except Exception as error:  # no voice is worth a build that ends here
        print(f"{entry} is played, since it cannot be spoken: {error}", file=sys.stderr)
        return stereo(played(line))


def played(line):
    """The line's tune alone, as plain tones."""
    starts = 0.18 * np.cumsum([0] + [longer for _, longer in line.tune])
    out = np.zeros(count(starts[-1] + 0.4))
    for start, (semitones, _) in zip(starts, line.tune):
        time = times(0.4)
        place(out, np.sin(2 * np.pi * 523 * 2 ** (semitones / 12) * time) * np.exp(-9 * time), start)
    return out


def called(line, rng):
    variant, tone, pitch = SPEAKERS[line.speaker]
    speech, sounds = speak(f"{SPOKEN[line.locale]}+{variant}", line.words, tone)
    voice = loudspeakers(call(speech, sounds, line.tune, pitch, rng))
    return voice + db(-13) * crowd(line, len(voice), rng) if line.people else voice


def crowd(line, length, rng):
    """People around who call the same, a moment later and each in his own way."""
    out = np.zeros((length, 2))
    for _ in range(line.people):
        variant, tone, pitch = PEOPLE[rng.integers(len(PEOPLE))]
        speech, sounds = speak(f"{SPOKEN[line.locale]}+{variant}", line.words, tone, int(rng.uniform(125, 150)))
        voice = call(speech, sounds, line.tune, pitch * rng.uniform(0.85, 1.15), rng)
        voice = band(voice / np.abs(voice).max(), 250, 3000) * rng.uniform(0.5, 1)
        place(out, stereo(voice, rng.uniform(-0.9, 0.9)), rng.uniform(0.03, 0.14))
    return fades(out + 0.3 * echo_of(out, 0.6), 0.01, 0.15)


# --- the speech program -----------------------------------------------------------------------------


class Event(ctypes.Structure):
    _fields_ = [("type", ctypes.c_int), ("id", ctypes.c_uint), ("text", ctypes.c_int), ("length", ctypes.c_int),
                ("time", ctypes.c_int), ("sample", ctypes.c_int), ("user", ctypes.c_void_p),
                ("name", ctypes.c_char * 8)]


@lru_cache(maxsize=1)
def program():
    library = ctypes.CDLL("libespeak-ng.so.1")
    if library.espeak_Initialize(2, 0, None, 1) != SPEECH_RATE:  # answers here, and tells each speech sound
        raise OSError("the speech program does not start")
    return library


def speak(voice, words, tone, pace=135):
    """The words in one tone, and their speech sounds as (start in seconds, name)."""
    waves, sounds = [], []

    def receive(wave, length, events):
        if wave and length:
            waves.append(np.ctypeslib.as_array(wave, (length,)).copy())
        index = 0
        while events[index].type:
            if events[index].type == 7:
                name = events[index].name.decode().lstrip("',")  # newer versions mark the stress in front
                sounds.append((events[index].time / 1000, name))
            index += 1
        return 0

    library = program()
    kind = ctypes.CFUNCTYPE(ctypes.c_int, ctypes.POINTER(ctypes.c_short), ctypes.c_int, ctypes.POINTER(Event))
    receiver = kind(receive)
    library.espeak_SetSynthCallback(receiver)
    if library.espeak_SetVoiceByName(voice.encode()):
        raise ValueError(f"no voice {voice}")
    for setting, value in ((1, pace), (3, tone), (4, 0)):
        library.espeak_SetParameter(setting, value, 0)
    text = words.encode()
    library.espeak_Synth(text, ctypes.c_size_t(len(text) + 1), 0, 1, 0, 1, None, None)
    speech = np.concatenate(waves) / 32768
    bins = np.fft.rfft(speech)
    return np.fft.irfft(np.append(bins, np.zeros(len(speech) - len(bins) + 1)), 2 * len(speech)) * 2, sounds


# --- a new tune for it ------------------------------------------------------------------------------


def call(speech, sounds, tune, pitch, rng):
    """Cuts the speech into single vibrations of the voice and lays them out anew in the tune's time and pitch."""
    starts = [start for start, _ in sounds] + [len(speech) / RATE]
    vowels = [i for i, (_, name) in enumerate(sounds) if name[0] in VOWELS]
    if len(vowels) != len(tune):
        heard = " ".join(name for _, name in sounds)
        raise ValueError(f"{len(vowels)} vowels in {heard}, but a tune for {len(tune)}")
    longer = dict(zip(vowels, (factor for _, factor in tune)))
    lengths = [(end - start) * longer.get(i, 1) for i, (start, end) in enumerate(zip(starts, starts[1:]))]
    new = np.concatenate([[0], np.cumsum(lengths)]) + starts[0]

    points = []
    for vowel, (semitones, _) in zip(vowels, tune):
        length = new[vowel + 1] - new[vowel]
        points += [(new[vowel] + 0.25 * length, semitones - 0.5), (new[vowel] + 0.6 * length, semitones)]
    points.append((new[vowels[-1] + 1], tune[-1][0] - 3))
    at, semitones = np.array(points).T.copy()

    marks, period = vibrations(speech)
    starts, window = np.array(starts), np.hanning(2 * period)
    voiced_at = lru_cache(maxsize=None)(lambda mark: is_voiced(speech, mark, period))
    out = np.zeros(count(new[-1] + 0.05))
    now, trembling = starts[0], rng.uniform(0, 6)
    while now < new[-1]:
        nearest = np.abs(marks - np.interp(now, new, starts) * RATE).argmin()
        mark = int(marks[nearest])
        grain = speech[max(mark - period, 0):mark + period]
        voiced = voiced_at(mark)
        wanted = pitch * 2 ** ((np.interp(now, at, semitones) + 0.25 * np.sin(34 * now + trembling)) / 12)
        step = 1 / wanted * rng.uniform(0.993, 1.007) if voiced else period / RATE
        if len(grain) == 2 * period:
            level = (step * RATE / period) ** 0.5 * rng.uniform(0.93, 1.07)
            place(out, grain * window * level, max(now - period / RATE, 0))
        now += step
    last = new[vowels[-1]]
    return out * np.interp(np.arange(len(out)) / RATE, [last + 0.55 * (new[-1] - last), new[-1]], [1, 0.15])


def vibrations(speech):
    """Where the voice's vibrations peak, and their distance, which is the same throughout."""
    middle = speech[len(speech) // 8:]
    likeness = np.fft.irfft(np.abs(np.fft.rfft(middle, 2 * len(middle))) ** 2)
    period = RATE // 400 + int(np.argmax(likeness[RATE // 400:RATE // 90]))
    smooth = band(speech, 80, 900)
    marks, mark = [], int(np.argmax(smooth[:4 * period]))
    while mark < len(speech) - period:
        marks.append(mark)
        search = mark + period - period // 6
        mark = search + int(smooth[search:search + period // 3].argmax())
    return np.array(marks), period


def is_voiced(speech, mark, period):
    here, there = speech[max(mark - period, 0):mark], speech[mark:mark + period]
    if len(here) != len(there):
        return False
    return here @ there > 0.5 * np.sqrt((here @ here) * (there @ there) + 1e-9)


# --- over the fair ----------------------------------------------------------------------------------


def loudspeakers(voice):
    """Levels the call, makes it clear, and lets it come from two masts and a little from the houses."""
    voice = bell(bell(low_pass(high_pass(voice, 150), 8500), 2600, 4, 0.8), 350, -2, 1.0)
    power = np.convolve(voice ** 2, np.hanning(count(0.04)) / count(0.02), "same")
    voice = voice / (np.sqrt(power) + 0.12 * np.sqrt(power.max())) ** 0.6
    voice = fades(np.tanh(1.2 * voice / np.abs(voice).max()), 0.003, 0.03)
    canvas = np.zeros((len(voice) + count(0.35), 2))
    place(canvas, stereo(voice), 0)
    place(canvas, stereo(voice * db(-11), -0.8), 0.017)
    place(canvas, stereo(voice * db(-11), 0.8), 0.026)
    place(canvas, stereo(low_pass(voice, 3000) * db(-17)), 0.13)
    return canvas + 0.16 * echo_of(canvas, 0.6)
