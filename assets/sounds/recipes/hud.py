"""Buttons, money and small windows around the room. These files ship with the program."""
from recipe import *


@sound(0.1, every=0.2, top=3800)
def CLICK_01(rng):
    return [(0, 0, 0, block, 640, 0.5), (0.001, -8, 0, tom, 260, 0.4)]


@sound(1.0, room=0.3)
def CASH_HELPER(rng):
    """Two friendly bars, the second a question."""
    return [
        (0, 0, -0.1, marimba, "e5", 0.6),
        (0.17, 0, 0.1, marimba, "a5", 0.6),
        (0.17, -8, 0, flute, "a5", 0.6, 0.28),
    ]


@sound(0.3, every=0.17, room=0.12)
def COLLECT_CHIPS(rng):
    """Clay on clay."""
    chip = ring([1180, 1840, 2900], [1, 0.6, 0.2], [0.016, 0.011, 0.005], 0.12, rng)
    return [
        (0, 0, 0, fades(chip, 0.001, 0.02)),
        (0.031, -7, 0.1, fades(chip, 0.001, 0.02)),
        (0, -9, 0, marimba, "g5", 0.6),
    ]


@sound(0.3, every=0.17, room=0.12)
def COLLECT_CASH(rng):
    return [(0, 0, 0, paper, 0, 0.9, 0.09), (0.06, -6, 0, marimba, "c5", 0.6)]


@sound(0.4)
def mirsolen_navigation_v5(rng):
    return [(0, 0, 0, whoosh, 0, 0.8, 0.36)]


@sound(2.0, room=0.3)
def mirsolen_popup_melody_v2(rng):
    """Money has come."""
    return [
        *run(steel_pan, "g4 c5 e5 a5", 0.14, 0.75),
        (0.7, 0, 0, steel_pan, "g5", 0.75),
        (0.7, 0, -0.3, steel_pan, "c5", 0.75),
        (0.7, -4, 0, marimba, "c4", 0.7),
        (0.8, -12, 0.4, celesta, "c7", 0.4),
        (0.9, -13, -0.4, celesta, "e7", 0.4),
    ]


@sound(1.5, room=0.3)
def mirsolen_profile_screen_v3(rng):
    """A question, asked kindly."""
    return [
        *run(marimba, "c5 g5", 0.16, 0.65),
        (0.32, -2, 0, marimba, "d5", 0.65),
        (0.32, -5, 0, marimba, "a4", 0.6),
    ]


@sound(1.0, room=0.3)
def LEVEL_UP_FX(rng):
    """Light runs over the bar."""
    return [(0, 0, 0, whoosh, 0, 0.8, 0.45), (0.05, -3, 0, sparkle, 0, 0.9), *run(celesta, "g5 c6 e6 g6", 0.07, 0.8)]


@sound(1.0, room=0.3)
def mirsolen_mission_complete(rng):
    """Ticked off."""
    return [
        (0, -4, -0.2, horns, "g4", 0.8, 0.09),
        (0.11, -4, -0.2, horns, "c5", 0.8, 0.09),
        (0.22, -2, 0, horns, "e5", 0.9, 0.3),
        (0.22, -3, 0.2, steel_pan, "c5", 0.9),
        (0.22, -3, 0.1, marimba, "c4", 0.9),
        (0.22, -8, 0, clap, 0, 0.7),
    ]
