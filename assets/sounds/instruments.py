"""The fair's band. Every effect and every piece of music is played on these instruments.

An instrument is a function (note, seconds, force, rng) that returns mono samples: the note as a frequency in
hertz, how long it is held, how hard it is struck (0 to 1), and the dice for the small differences between
two strokes. Drums ignore the note. What rings after the held time is part of the answer.
"""

import numpy as np

from dsp import RATE, band, bell, count, fades, high_pass, low_pass, shape, sweep, times, wander

NOTES = {"c": 0, "d": 2, "e": 4, "f": 5, "g": 7, "a": 9, "b": 11}


def pitch(name):
    """'a4' is 440 Hz; 'f#3' and 'bb4' work too."""
    letter, accidental, octave = name[0], name[1:-1], int(name[-1])
    semitone = NOTES[letter] + accidental.count("#") - accidental.count("b")
    return 440 * 2 ** ((semitone - 9) / 12 + octave - 4)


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


# --- struck bars and pans ---------------------------------------------------------------------------


def marimba(note, seconds, force, rng):
    decay = 0.42 * (262 / note) ** 0.65
    tone = ring([note, note * 3.93, note * 9.6], [1, 0.22 * force + 0.03, 0.05 * force],
                [decay, decay * 0.22, decay * 0.07], min(decay * 6, 2.4), rng)
    mallet = knock(0.03, 300, 1500, 0.004, rng) * 0.5 * force
    tone[:len(mallet)] += mallet
    return fades(tone, 0.0018, 0.05) * force


def steel_pan(note, seconds, force, rng):
    """Octave and twelfth are tuned into the pan; they bloom a moment after the stroke and beat softly."""
    decay = 0.36 * (440 / note) ** 0.4
    t = times(min(decay * 6, 2.2))
    bend = 1 + 0.004 * force * np.exp(-t / 0.03)
    phase = 2 * np.pi * note * np.cumsum(bend) / RATE
    out = np.zeros(len(t))
    for partial, level, bloom, share in ((1, 1.0, 0.001, 1), (2, 0.62, 0.012, 0.8), (3, 0.36, 0.016, 0.55),
                                         (4, 0.24, 0.010, 0.4), (5, 0.11, 0.008, 0.3), (6.1, 0.08, 0.004, 0.18)):
        if note * partial > 9000:
            continue
        detune = rng.uniform(-0.0012, 0.0012)
        swell = 1 - np.exp(-t / bloom)
        level *= force ** (0.35 * (partial - 1))
        body = np.sin(phase * partial * (1 + detune)) + 0.35 * np.sin(phase * partial * (1 - 2 * detune) + 1)
        out += level * swell * body * np.exp(-t / (decay * share))
    stick = knock(0.02, 900, 3200, 0.003, rng) * 0.22 * force
    out[:len(stick)] += stick
    return fades(out, 0.001, 0.06) * force * 0.75


def glock(note, seconds, force, rng):
    """Small bells with soft mallets; their overtones stay low enough not to pierce."""
    decay = 0.5 * (1046 / note) ** 0.5
    tone = ring([note, note * 1.0015, note * 2.756, note * 5.4], [0.7, 0.3, 0.16 * force, 0.04 * force],
                [decay, decay * 0.8, decay * 0.3, decay * 0.08], decay * 5, rng)
    return fades(tone, 0.002, 0.05) * force


def bell_plate(note, seconds, force, rng):
    """A boat's brass bell."""
    ratios = [0.5, 1, 1.19, 1.5, 2.0, 2.52, 3.01, 4.1]
    levels = [0.35, 0.8, 0.35, 0.25, 0.55, 0.2, 0.16, 0.08]
    decays = [1.1, 0.8, 0.5, 0.4, 0.45, 0.25, 0.2, 0.1]
    return fades(ring([note * r for r in ratios], levels, decays, 3.0, rng), 0.0015, 0.2) * force * 0.6


# --- strings ----------------------------------------------------------------------------------------


def pluck(note, length, force, rng, where=0.22, bright=5.0, decay=0.5):
    """A plucked string as the sum of its harmonics; high ones die first, and softer play is darker."""
    t = times(length)
    out = np.zeros(len(t))
    for n in range(1, int(min(7000 / note, 28)) + 1):
        level = np.sin(np.pi * n * where) / n ** 1.15 * np.exp(-n * note / (1200 + 4200 * force))
        life = decay / (1 + (n / bright) ** 1.3)
        stiff = n * np.sqrt(1 + 0.00006 * n * n)
        out += level * np.sin(2 * np.pi * note * stiff * t + rng.uniform(-0.1, 0.1)) * np.exp(-t / life)
    return fades(out, 0.0012, 0.03)


def ukulele(note, seconds, force, rng):
    damped = min(seconds + 0.08, 1.2)
    tone = pluck(note, damped, force, rng, decay=0.38 * (330 / note) ** 0.4)
    tone = bell(tone, 420, 4, 1.2)
    return fades(tone, 0.001, min(0.07, damped / 3)) * force * 1.3


def bass(note, seconds, force, rng):
    """Fingers on a round-wound string, with enough overtones for a phone's loudspeaker."""
    length = seconds + 0.07
    tone = pluck(note, length, 0.45 + 0.4 * force, rng, where=0.31, bright=7, decay=0.95)
    tone = np.tanh(1.6 * tone) / 1.3
    finger = knock(0.02, 200, 900, 0.004, rng) * 0.12
    tone[:len(finger)] += finger[:len(tone)]
    return fades(tone, 0.004, 0.06) * force


# --- winds ------------------------------------------------------------------------------------------


def vibrato(t, rate, depth, delay, rng):
    """Phase factor of a player's vibrato that comes in late."""
    rise = np.clip((t - delay) / 0.25, 0, 1)
    return 1 + depth * rise * np.sin(2 * np.pi * rate * t + rng.uniform(0, 6))


def whistle(note, seconds, force, rng):
    """A wooden flute, half breath."""
    t = times(seconds + 0.09)
    glide = 1 - 0.018 * np.exp(-t / 0.025)
    phase = 2 * np.pi * note * np.cumsum(glide * vibrato(t, 5.2, 0.006, 0.18, rng)) / RATE
    tone = np.sin(phase) + 0.16 * np.sin(2 * phase) + 0.07 * np.sin(3 * phase)
    breath = band(rng.standard_normal(len(t)), note * 0.9, min(note * 3, 5500)) * (0.05 + 0.12 * np.exp(-t / 0.03))
    swell = shape([(0, 0), (0.03, 0.85), (0.12, 1), (max(seconds, 0.13), 0.9), (seconds + 0.09, 0)], seconds + 0.09)
    return fades((tone + breath) * swell, 0.004, 0.02) * force * 0.6


def brass(note, seconds, force, rng):
    """Three players of one section. Louder is brighter, and the high harmonics speak a little later."""
    length = seconds + 0.1
    t = times(length)
    swell = shape([(0, 0), (0.022, 0.9), (0.05, 1.0), (0.14, 0.78), (max(seconds, 0.15), 0.8),
                   (max(seconds, 0.15) + 0.09, 0), (length + 1, 0)], length)
    out = np.zeros(len(t))
    for player in range(3):
        tuning = 1 + rng.uniform(-0.0022, 0.0022)
        scoop = 1 - 0.022 * np.exp(-t / (0.016 + 0.008 * player))
        phase = 2 * np.pi * note * tuning * np.cumsum(scoop * vibrato(t, 5.0 + 0.3 * player, 0.0035, 0.25, rng)) / RATE
        lips = np.roll(swell, count(0.004 * player))
        for n in range(1, int(min(6500 / note, 18)) + 1):
            colour = np.exp(-(n - 1) * note / (700 + 1500 * force))
            out += colour / n ** 0.25 * lips ** (1 + 0.18 * (n - 1)) * np.sin(n * phase + player)
    out = bell(out, 1200, 3, 1.0)
    return fades(out, 0.003, 0.02) * force * 0.22


def organ(note, seconds, force, rng):
    """The pipes of a fairground organ, soft behind the others."""
    t = times(seconds + 0.08)
    phase = 2 * np.pi * note * np.cumsum(vibrato(t, 6.0, 0.0025, 0.0, rng)) / RATE
    tone = np.sin(phase) + 0.45 * np.sin(2 * phase + 1) + 0.16 * np.sin(3 * phase) + 0.12 * np.sin(4 * phase + 2)
    chiff = band(rng.standard_normal(len(t)), 1200, 3200) * np.exp(-t / 0.012) * 0.18
    return fades(tone + chiff, 0.025, 0.07) * force * 0.4


# --- drums and small percussion ---------------------------------------------------------------------


def shaker(note, seconds, force, rng):
    t = times(0.09)
    beads = rng.standard_normal(len(t)) * shape([(0, 0), (0.018, 1), (0.034, 0.45), (0.09, 0)], 0.09)
    return fades(low_pass(band(beads, 3000, 6200), 7500), 0.004, 0.02) * force * 0.9


def conga(note, seconds, force, rng):
    """The open stroke; the pitch falls as the skin comes to rest."""
    note = note or 196
    t = times(0.34)
    fall = note * (1 + 0.12 * np.exp(-t / 0.018))
    phase = 2 * np.pi * np.cumsum(fall) / RATE
    tone = (np.sin(phase) * np.exp(-t / 0.085) + 0.35 * np.sin(1.59 * phase) * np.exp(-t / 0.04)
            + 0.16 * np.sin(2.3 * phase) * np.exp(-t / 0.022))
    hand = knock(0.03, 500, 2400, 0.005, rng) * (0.25 + 0.35 * force)
    tone[:len(hand)] += hand
    return fades(tone, 0.0015, 0.03) * force


def surdo(note, seconds, force, rng):
    """The deep drum of the parade, kept off the lowest octave."""
    t = times(0.4)
    phase = 2 * np.pi * np.cumsum(86 + 50 * np.exp(-t / 0.016)) / RATE
    tone = np.sin(phase) * np.exp(-t / 0.1) + 0.22 * np.sin(2.1 * phase) * np.exp(-t / 0.035)
    felt = knock(0.03, 150, 900, 0.006, rng) * 0.35
    tone[:len(felt)] += felt
    return fades(tone, 0.002, 0.04) * force


def block(note, seconds, force, rng):
    """A hollow wood block."""
    note = note or 880
    tone = ring([note, note * 1.52, note * 2.7], [1, 0.45, 0.2 * force], [0.018, 0.011, 0.005], 0.12, rng)
    tick = knock(0.012, 900, 3600, 0.0016, rng) * 0.35
    tone[:len(tick)] += tick
    return fades(tone, 0.0008, 0.02) * force


def rim(note, seconds, force, rng):
    """A stick across the edge of a small drum."""
    tone = ring([410, 980, 1720], [0.6, 0.7, 0.35], [0.02, 0.012, 0.007], 0.1, rng)
    snap = knock(0.05, 1300, 4200, 0.007, rng) * 0.7
    tone[:len(snap)] += snap
    return fades(tone, 0.0008, 0.02) * force * 0.8


def snare(note, seconds, force, rng):
    t = times(0.2)
    wires = band(rng.standard_normal(len(t)), 1100, 5200) * np.exp(-t / 0.045) * 0.9
    skin = np.sin(2 * np.pi * np.cumsum(185 + 60 * np.exp(-t / 0.01)) / RATE) * np.exp(-t / 0.05)
    return fades(wires + 0.6 * skin, 0.001, 0.03) * force * 1.2


def cymbal(note, seconds, force, rng):
    """A dark crash with a soft edge."""
    length = 1.9
    t = times(length)
    wash = low_pass(band(rng.standard_normal(len(t)), 1800, 5600), 7500) * np.exp(-t / 0.38)
    metal = ring(rng.uniform(900, 5200, 14), rng.uniform(0.05, 0.12, 14), rng.uniform(0.2, 0.6, 14), length, rng)
    return fades(wash * 0.9 + metal * 0.5, 0.004, 0.3) * force * 0.6


def swell(note, seconds, force, rng):
    """A cymbal rolled with soft mallets up to the next beat."""
    t = times(seconds)
    rise = (t / seconds) ** 2.6
    wash = low_pass(band(rng.standard_normal(len(t)), 1200, 5200), 7000)
    return fades(wash * rise, 0.01, 0.03) * force * 0.8


def clap(note, seconds, force, rng):
    """Four pairs of hands, not quite together."""
    out = np.zeros(count(0.2))
    for hands in range(4):
        start = count(0.002 + rng.uniform(0, 0.016))
        hit = knock(0.12, 700 + 200 * hands, 2600 + 300 * hands, rng.uniform(0.008, 0.016), rng)
        out[start:start + len(hit)] += hit[:len(out) - start]
    return fades(out, 0.001, 0.03) * force * 2


# --- the people -------------------------------------------------------------------------------------


def applause(note, seconds, force, rng):
    """Many hands, dense at first and thinning out."""
    out = np.zeros(count(seconds + 0.2))
    hands = [knock(0.07, rng.uniform(600, 1100), rng.uniform(2000, 3600), rng.uniform(0.006, 0.014), rng)
             for _ in range(24)]
    moment = 0.0
    while moment < seconds:
        hit = hands[rng.integers(len(hands))] * rng.uniform(0.25, 1)
        start = count(moment)
        out[start:start + len(hit)] += hit[:len(out) - start]
        moment += rng.exponential(1 / 90)
    crowd = shape([(0, 0), (0.35, 1), (seconds * 0.6, 0.85), (seconds + 0.2, 0)], seconds + 0.2)
    return out * crowd * force * 2


def cheer(note, seconds, force, rng):
    """A crowd that calls out: many throats, each with its own pitch, vowel and moment."""
    length = seconds + 0.3
    out = np.zeros(count(length))
    for _ in range(26):
        start, life = rng.uniform(0, 0.35), rng.uniform(0.55, 1.0) * seconds
        t = times(life)
        top = rng.choice([rng.uniform(190, 290), rng.uniform(310, 480)])
        tone = top * (0.78 + 0.22 * np.sin(np.pi * np.clip(t / life, 0, 1) ** 0.6)) * vibrato(t, 4.5, 0.012, 0.1, rng)
        phase = 2 * np.pi * np.cumsum(tone) / RATE
        first, second = rng.choice([(760, 1250), (650, 1500), (560, 1750)])
        voice = np.zeros(len(t))
        for n in range(1, 13):
            f = n * top
            level = 1 / (1 + ((f - first) / 160) ** 2) + 0.6 / (1 + ((f - second) / 220) ** 2) + 0.04
            voice += level / n ** 0.3 * np.sin(n * phase + rng.uniform(0, 6))
        voice *= np.sin(np.pi * np.clip(t / life, 0, 1) ** 0.5) ** 1.2
        at = count(start)
        out[at:at + len(voice)] += voice[:len(out) - at] * rng.uniform(0.4, 1)
    breath = band(rng.standard_normal(len(out)), 700, 3200) * 0.5
    breath *= shape([(0, 0), (0.3, 1), (seconds * 0.6, 0.8), (length, 0)], length)
    return fades(out * 0.3 + breath, 0.03, 0.1) * force * 0.4


# --- things -----------------------------------------------------------------------------------------


def coin(note, seconds, force, rng):
    """A coin on other coins: thin metal, quickly damped, its brightest modes held back."""
    note = (note or 2100) * rng.uniform(0.985, 1.015)
    tone = ring([note, note * 1.48, note * 2.17], [0.8, 0.5, 0.16], [0.055, 0.035, 0.014], 0.26, rng)
    tick = knock(0.01, 1800, 5200, 0.0012, rng) * 0.35
    tone[:len(tick)] += tick
    return fades(tone, 0.0008, 0.04) * force * 0.7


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
    out = np.tanh(out * (0.5 + load))
    puffs = np.maximum(np.sin(phase), 0) ** 3
    exhaust = band(rng.standard_normal(len(revs)), 300, 2400) * puffs * 0.5
    out = bell(bell(out + exhaust, 320, 5, 1.2), 950, 3, 1.0)
    return high_pass(low_pass(out, 3600), 90)


BAND = {instrument.__name__: instrument for instrument in (
    marimba, steel_pan, glock, bell_plate, ukulele, bass, whistle, brass, organ, shaker, conga, surdo, block, rim,
    snare, cymbal, swell, clap, applause, cheer, coin, paper, whoosh)}
