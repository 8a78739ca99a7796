"""Reads the scores in music/ and plays them on the band of instruments.py.

    tempo 180                     quarter notes a minute; a bar has four
    player pan steel_pan -8 0.2   name, instrument, level in dB, place from left (-1) to right (1), lowest note
    piece ID seconds=48 loop play=A,B   also start=-1.5 (of the first bar) and louder=8 (dB than the others)
    [A]
    chords | C | Am | F G |
    pan    | e5 . g5 - | % | a4+c5 . |

A bar's tokens share its time evenly. A note ('e5'), or the chord's root ('1') or fifth ('5'), starts there,
'-' holds it, '.' rests, 'x' strikes a drum or strums the chord, '%' repeats the bar before under its own chord.
'!' after a token plays it stronger, '?' softer, '+' joins notes. A line shorter than its section starts over, and
a second line of the same player goes on where the first ended. 'pan@-4' plays 4 dB softer in its section, '[B]@-2'
is a softer section.
"""
from dataclasses import dataclass
from zlib import crc32

import numpy as np

import instruments
from dsp import bell_response, count, db, echo_of, high_pass_response, low_pass_response, place, respond, stereo

# What sounds above the bass is pentatonic throughout, so that every prize and bell of the game fits over it.
# A chord is its root, its fifth, and what a hand grips.
CHORDS = {"C": "c g ceg", "Am": "a e ace", "F": "f c ace", "G": "g d gad", "Em": "e b egd"}
FORCE = {"!": 1.0, "": 0.78, "?": 0.5}


@dataclass
class Player:
    instrument: str
    level: float
    pan: float
    lowest: str = "g3"  # the hand's place: tones of a chord are taken from here up


@dataclass
class Piece:
    id: str
    players: dict
    book: dict  # section name: how much softer it is, its lines
    sections: list
    loop: bool
    seconds: float
    tempo: float
    start: float = 0.0
    louder: float = 0.0  # dB above other music, for what the game plays at a fraction of its volume

    @property
    def bar(self):
        return 240 / self.tempo


@dataclass
class Stroke:
    at: float
    seconds: float
    notes: tuple  # names; none for a drum
    force: float


def read(path):
    """All pieces of a score file by id."""
    tempo, players, pieces, book, section = 120, {}, {}, {}, None
    for line in path.read_text(encoding="utf-8").splitlines():
        word, *rest = line.split() or "#"
        if word.startswith("#"):
            continue
        if line.startswith("["):
            name, _, softer = line[1:].partition("]")
            section = []
            book[name] = float(softer.lstrip("@") or 0), section
        elif "|" in line:
            section.append(line)
        elif word == "tempo":
            tempo = rest[0]
        elif word == "player":
            name, instrument, level, pan, *lowest = rest
            players[name] = Player(instrument, float(level), float(pan), *lowest)
        elif word == "piece":
            options = dict([("tempo", tempo)] + [option.split("=") for option in rest if "=" in option])
            sections = options.pop("play").split(",")
            numbers = {name: float(value) for name, value in options.items()}
            pieces[rest[0]] = Piece(rest[0], players, book, sections, "loop" in rest, **numbers)
        else:
            raise ValueError(f"{path}: {line}")
    return pieces


def bars_of(lines):
    """The section's lines by player, each with its bars, and how much softer it plays."""
    parts = {}
    for line in lines:
        head, *bars = [part.strip() for part in line.strip("| ").split("|")]
        name, _, softer = head.partition("@")
        held = parts.setdefault(name, ([], float(softer or 0)))
        held[0].extend(bars)
    return parts


def strokes(bars, chords, start, bar, lowest, drum):
    """The strokes of one player in one section."""
    found, previous = [], ""
    for index, chord_bar in enumerate(chords):
        tokens = bars[index % len(bars)]
        tokens = previous if tokens == "%" else tokens
        previous = tokens
        tokens = tokens.split()
        if len(tokens) not in (1, 2, 3, 4, 6, 8, 12, 16):
            raise ValueError(f'a bar of {len(tokens)}: {" ".join(tokens)}')
        step = bar / len(tokens)
        for place_in_bar, token in enumerate(tokens):
            at = start + index * bar + place_in_bar * step
            if token == "-":
                if found:
                    found[-1].seconds += step
                continue
            if token == ".":
                continue
            mark = token[-1] if token[-1] in "!?" else ""
            chord = chord_bar[place_in_bar * len(chord_bar) // len(tokens)]
            notes = () if drum else tuple(note for part in token.rstrip("!?").split("+")
                                          for note in notes_of(part, chord, lowest))
            found.append(Stroke(at, step, notes, FORCE[mark]))
    return found


def notes_of(token, chord, lowest):
    """A token's note names: itself, root or fifth of the chord, or the chord as one hand grips it."""
    root, fifth, grip = CHORDS[chord].split()
    tones = {"1": root, "5": fifth, "x": grip}.get(token)
    return [from_lowest(tone, lowest) for tone in tones] if tones else [token]


def from_lowest(tone, lowest):
    """The tone in the octave that starts at the lowest note, so that chords hardly jump when they change."""
    return f"{tone}{int(lowest[1]) + (instruments.NOTES[tone] < instruments.NOTES[lowest[0]])}"


def play(piece, rng):
    """The piece as stereo samples of exactly its length."""
    dry = np.zeros((count(piece.seconds), 2))
    at = piece.start
    known = {}
    for name in piece.sections:
        quiet, lines = piece.book[name]
        parts = bars_of(lines)
        chords = [bar.split() for bar in parts.pop("chords")[0]]
        for who, (bars, softer) in parts.items():
            player = piece.players[who]
            drum = player.instrument in instruments.DRUMS
            for stroke in strokes(bars, chords, at, piece.bar, player.lowest, drum):
                strike(dry, piece, player, stroke, softer + quiet, known, rng)
        at += len(chords) * piece.bar
    if piece.loop and abs(at - piece.start - piece.seconds) > 1e-6:
        raise ValueError(f"{piece.id}: the bars last {at - piece.start} s")
    return finish(dry, piece.loop)


def strike(canvas, piece, player, stroke, softer, known, rng):
    """Plays one stroke; a strummed chord runs over the strings, and nobody is quite on the beat."""
    force = stroke.force * rng.uniform(0.92, 1.04)
    late = rng.normal(0, 0.0022)
    for string, note in enumerate(stroke.notes or (None,)):
        # three takes of each note are enough to keep a repeated one alive
        take = int(rng.integers(3))
        key = (player.instrument, note, round(stroke.seconds, 4), stroke.force, take)
        if key not in known:
            instrument = {**instruments.TUNED, **instruments.DRUMS}[player.instrument]
            dice = np.random.default_rng(crc32(repr(key).encode()))
            known[key] = instrument(instruments.pitch(note) if note else 0, stroke.seconds, stroke.force, dice)
        level = db(player.level + softer) * force / stroke.force / max(len(stroke.notes), 1) ** 0.5
        spread = 0.011 * string if player.instrument == "ukulele" else 0
        at = max(stroke.at + late + spread, 0) if not piece.loop else stroke.at + late + spread
        place(canvas, stereo(known[key] * level, player.pan), at, piece.loop)


def finish(dry, loop):
    """The desk: a cut below what a phone plays, a dip where voices speak, and the bandstand around it."""
    def desk(f):
        return bell_response(f, 1900, -2.5, 0.6) * high_pass_response(f, 62) * low_pass_response(f, 11000)
    mix = respond(dry, desk, loop)
    return mix + 0.22 * echo_of(mix, 0.7, loop)
