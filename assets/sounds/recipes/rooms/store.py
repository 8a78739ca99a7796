"""The store, its wheels and the piggy bank."""
from recipe import *


def _chips(count, seconds, start=0.0):
    return [(start + seconds * i / count, -4 - i % 3, (i * 7 % 5 - 2) * 0.2, coin, 0, 0.7) for i in range(count)]


@sound(0.2)
def PURCHASE_TABS(rng):
    """A card is turned over."""
    return [(0, 0, 0, block, "g5", 0.5), (0, -6, 0, paper, 0, 0.6, 0.1)]


@sound(2.0, room=0.3)
def mirsolen_tela_loja_03(rng):
    """The bell over the shop's door."""
    return [*run(celesta, "e6 c6 g6", 0.12, 0.7), (0.36, -3, 0, steel_pan, "c5", 0.7), (0.36, -5, 0, marimba, "c4", 0.7)]


@sound(2.0, room=0.3)
def mirsolen_2x1_v2(rng):
    """A call, and the same once more."""
    return [(at + step, -2, side, steel_pan, note, 0.8)
            for at, side in ((0, -0.3), (0.5, 0.3)) for step, note in ((0, "g4"), (0.12, "c5"), (0.24, "e5"))]


@sound(3.0, room=0.3)
def mirsolen_buy_melody(rng):
    """Money pours in."""
    return [*run(steel_pan, "c5 e5 g5 e5 g5 a5 c6", 0.15, 0.8), *_chips(14, 1.5, 0.6), (0.9, -4, 0, marimba, "c4", 0.9),
            (0.9, -8, 0, sparkle, 0, 0.8)]


@sound(3.0, room=0.3)
def mirsolen_daily_melody(rng):
    """Roll up, roll up: the wheel drops in."""
    return [*run(marimba, "g4 a4 c5 d5 e5 g5", 0.13, 0.7), (0.78, -2, 0, horns, "c5", 0.8, 0.14), (0.78, -4, 0, surdo, 0, 0.8),
            (1.14, -2, 0, horns, "e5", 0.9, 0.5), (1.14, -4, 0.2, steel_pan, "g5", 0.8)]


@sound(1.0, loop=True)
def mirsolen_daily_deal_spin(rng):
    """The pointer rattles over the pegs."""
    return [(i / 10, -2 * (i % 2), 0, block, "a5" if i % 2 else "g5", 0.5) for i in range(10)]


@sound(1.0, room=0.3)
def mirsolen_daily_deal_stop(rng):
    """There it is."""
    return [*run(steel_pan, "e5 g5 c6", 0.09, 0.9), (0.18, -4, 0, marimba, "c4", 0.9), (0.18, -8, 0, clap, 0, 0.7)]


@sound(1.5, room=0.3)
def mirsolen_lucky_spin_start(rng):
    """The sun comes up."""
    return [*run(harp, "c4 e4 g4 a4 c5 e5 g5 a5", 0.07, 0.8), (0.6, -4, 0, flute, "c6", 0.7, 0.4)]


@sound(1.0, room=0.3)
def mirsolen_lucky_spin_prize(rng):
    """A little win."""
    return [*run(marimba, "g5 c6 e6", 0.08, 0.9), *_chips(3, 0.3, 0.3)]


@sound(2.0, room=0.3)
def mirsolen_lucky_spin_deal(rng):
    """A roll, and the offer is there."""
    return [*((i * 0.07, -16 + i * 0.7, 0, snare, 0, 0.5) for i in range(14)), (1.0, -2, 0, horns, "c5", 0.9, 0.5),
            (1.0, -3, 0.2, steel_pan, "g5", 0.9), (1.0, -11, 0, sparkle, 0, 0.8)]


@sound(1.0, room=0.2)
def quebra_zivovo(rng):
    """The pot cracks."""
    return [(0, -2, 0, rim, 0, 0.9), (0, -3, 0, tom, "g3", 0.8), (0.03, 0, 0, block, "c5", 0.8), *_chips(6, 0.5, 0.1)]


@sound(1.0, room=0.2)
def coleta_pequena(rng):
    """Some savings."""
    return [*_chips(5, 0.5), *run(marimba, "c5 e5", 0.2, 0.7)]


@sound(1.5, room=0.2)
def coleta_media(rng):
    """Good savings."""
    return [*_chips(11, 0.9), *run(marimba, "c5 e5 g5", 0.25, 0.7)]


@sound(2.0, room=0.2)
def coleta_grande(rng):
    """A full pot."""
    return [*_chips(20, 1.4), *run(steel_pan, "c5 e5 g5 a5 c6", 0.25, 0.8)]
