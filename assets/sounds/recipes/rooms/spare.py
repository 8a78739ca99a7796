"""What the packs of the bar name and no screen of this app plays: kept for the rooms to come."""
from recipe import *


def _notes(name, seconds, instrument, notes, step=0.08, **how):
    """A sound that is no more than a few notes."""
    RECIPES[name] = Recipe(lambda rng: run(instrument, notes, step, 0.6), seconds, room=0.15, **how)


_notes("CLICK_02", 0.1, block, "a5", every=0.2)
_notes("ACHIEVEMENT_CLICK", 0.1, block, "e5", every=0.2)
_notes("mirsolen_touch_positive", 0.3, marimba, "c5 g5")
_notes("mirsolen_touch_fail", 0.3, marimba, "a4 e4")
_notes("zuv_receive_message_01", 0.3, marimba, "e5 a5")
_notes("plim", 0.5, celesta, "c6")
_notes("ESTRELA", 0.7, celesta, "g5 c6 e6")
_notes("SPIN_BOTAO", 0.5, block, "c5 e5 g5")
_notes("SPIN_STOP", 0.3, steel_pan, "g4")
_notes("roleta_premio", 1.0, steel_pan, "c5 e5 g5 c6")
_notes("HEART_BUBBLES", 1.0, marimba, "c5 g5 e5 a5 g5 c6", 0.11)


def _ratchet(name, pegs):
    """A second of a wheel."""
    RECIPES[name] = Recipe(lambda rng: [(i / pegs, -3 * (i % 2), 0, block, 0, 0.5) for i in range(pegs)], 1.0, loop=True)


_ratchet("SPIN_LOOP", 14)
_ratchet("roleta_girando_looping", 10)


def _chips(name, count):
    RECIPES[name] = Recipe(lambda rng: [(0.7 * i / count, -(i % 3), (i % 3 - 1) * 0.3, coin, 0, 0.7) for i in range(count)], 1.0,
                           top=4500)


_chips("mirsolen_collect_chips_cr1", 5)
_chips("mirsolen_collect_chips_cr2", 10)


@sound(0.3)
def ACHIEVEMENTS_CHANGE_PAGE(rng):
    return [(0, 0, 0, paper, 0, 0.7, 0.22)]


@sound(1.0)
def BIRTHDAYCARD_SIGN(rng):
    """A pen on a card."""
    return [(at, -3, at - 0.4, paper, 0, 0.5, 0.12) for at in (0, 0.16, 0.38, 0.52, 0.74)]


@sound(2.0, room=0.3, top=5000)
def BIRTHDAYCARD_PARTY(rng):
    return [(0, -3, 0, horns, "g4", 0.8, 0.1), (0.14, 0, 0, horns, "c5", 0.9, 0.4), (0.1, -6, 0, applause, 0, 0.7, 1.7)]


RECIPES["B"] = RECIPES["BIRTHDAYCARD_PARTY"]
