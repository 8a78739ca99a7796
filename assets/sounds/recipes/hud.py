"""Buttons, money and small windows around the room. These files ship with the program."""
from recipe import *


@sound(0.1, every=0.2)
def CLICK_01(rng):
    return low_pass(mix(0.1, (0, 0, 0, block(640, 0, 0.5, rng)), (0.001, -8, 0, tom(260, 0, 0.4, rng))), 3800)


@sound(1.0)
def CASH_HELPER(rng):
    """Two friendly bars, the second a question."""
    return in_room(mix(1.0, (0, 0, -0.15, marimba(pitch("e5"), 0, 0.6, rng)), (0.17, 0, 0.15, marimba(pitch("a5"), 0, 0.6, rng)),
                       (0.17, -8, 0, flute(pitch("a5"), 0.28, 0.6, rng))), 0.3)


@sound(0.3, every=0.17)
def COLLECT_CHIPS(rng):
    """Clay on clay."""
    chip = ring([1180, 1840, 2900], [1, 0.6, 0.2], [0.016, 0.011, 0.005], 0.12, rng)
    return in_room(mix(0.3, (0, 0, 0, fades(chip, 0.001, 0.02)), (0.031, -7, 0.1, fades(chip, 0.001, 0.02)),
                       (0, -9, 0, marimba(pitch("g5"), 0, 0.6, rng))), 0.12, 0.3)


@sound(0.3, every=0.17)
def COLLECT_CASH(rng):
    return in_room(mix(0.3, (0, 0, 0, paper(0, 0.09, 0.9, rng)), (0.06, -6, 0, marimba(pitch("c5"), 0, 0.6, rng))), 0.12, 0.3)


@sound(0.4)
def mirsolen_navigation_v5(rng):
    return mix(0.4, (0, 0, 0, whoosh(0, 0.36, 0.8, rng)))


@sound(2.0)
def mirsolen_popup_melody_v2(rng):
    """Money has come."""
    tune = [(at, 0, pan, steel_pan(pitch(note), 0, 0.75, rng)) for at, pan, note in (
        (0, -0.2, "g4"), (0.14, 0, "c5"), (0.28, 0.1, "e5"), (0.42, 0.2, "a5"), (0.7, 0, "g5"), (0.7, -0.3, "c5"))]
    return in_room(mix(2.0, *tune, (0.7, -4, 0, marimba(pitch("c4"), 0, 0.7, rng)),
                       (0.8, -12, 0.4, celesta(pitch("c7"), 0, 0.4, rng)), (0.9, -13, -0.4, celesta(pitch("e7"), 0, 0.4, rng))), 0.3, 0.7)


@sound(1.5)
def mirsolen_profile_screen_v3(rng):
    """A question, asked kindly."""
    return in_room(mix(1.5, *run(marimba, "c5 g5", 0.16, rng, 0.65), (0.32, -2, 0.1, marimba(pitch("d5"), 0, 0.65, rng)),
                       (0.32, -5, -0.2, marimba(pitch("a4"), 0, 0.6, rng))), 0.3, 0.6)


@sound(1.0)
def LEVEL_UP_FX(rng):
    """Light runs over the bar."""
    return in_room(mix(1.0, (0, 0, 0, whoosh(0, 0.45, 0.8, rng)), (0.05, -3, 0, sparkle(0, 0, 0.9, rng)),
                       *run(celesta, "g5 c6 e6 g6", 0.07, rng, 0.8)), 0.3)


@sound(1.0)
def mirsolen_mission_complete(rng):
    """Ticked off."""
    return in_room(mix(1.0, (0, -4, -0.2, horns(pitch("g4"), 0.09, 0.8, rng)), (0.11, -4, -0.2, horns(pitch("c5"), 0.09, 0.8, rng)),
                       (0.22, -2, 0, horns(pitch("e5"), 0.3, 0.9, rng)), (0.22, -3, 0.2, steel_pan(pitch("c5"), 0, 0.9, rng)),
                       (0.22, -3, 0.1, marimba(pitch("c4"), 0, 0.9, rng)), (0.22, -8, 0, clap(0, 0, 0.7, rng))), 0.3)
