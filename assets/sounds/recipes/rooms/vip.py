"""The VIP club: harp and celesta, and horns for a new level."""
from recipe import *


@sound(3.0, room=0.4)
def mirsolen_vip_screen_v5(rng):
    """The curtain opens."""
    return [*run(harp, "c4 e4 g4 a4 c5 e5 g5", 0.07, 0.7), (0.6, -3, 0.2, celesta, "c6", 0.6), (0.6, -6, -0.2, celesta, "g5", 0.6)]


@sound(2.0, room=0.3)
def mirsolen_vip_rise_bar(rng):
    return run(marimba, "c4 d4 e4 g4 a4 c5 d5 e5 g5 a5 c6", 0.15, 0.6, rise=0.4)


@sound(1.5, room=0.3)
def estrela_subindo(rng):
    """Stars fly off, and a package is the player's."""
    return [*run(celesta, "e5 g5 a5 c6 e6", 0.08, 0.7), (0.4, 0, 0, steel_pan, "c5", 0.8), (0.4, -2, 0.2, steel_pan, "g5", 0.8)]


@sound(1.5, room=0.3)
def mirsolen_star_exchange_game(rng):
    return [(0.3, -4, 0, whoosh, 0, 0.7, 0.4), (0.6, 0, -0.2, marimba, "g4", 0.8), (0.72, 0, 0.2, marimba, "c5", 0.8)]


@sound(7.0, room=0.4)
def mirsolen_trilha_viplvup(rng):
    """The gem sets off, arrives at 1.7 s, shows a benefit every 0.7 s, and lands at 6.3 s."""
    def chord(at, notes, seconds):
        return [(at, -5, (i - 1) * 0.3, horns, note, 0.8, seconds) for i, note in enumerate(notes.split())]

    flight = [(at + 0.8, *rest) for at, *rest in run(harp, "c4 d4 e4 g4 a4 c5 d5 e5 g5", 0.1, 0.7, rise=0.5)]
    benefits = [(2.4 + 0.7 * i, -1, 0.4 * (-1) ** i, steel_pan, note, 0.8) for i, note in enumerate("e5 g5 a5 c6".split())]
    return [(0, -3, 0, celesta, "g5", 0.8), *flight, *chord(1.7, "c4 g4 e5", 0.6), (1.7, -3, 0, timpani, "c3", 0.9),
            (1.7, -15, 0, applause, 0, 0.7, 3.4), *benefits, *chord(5.9, "g3 d4 g4", 0.2), *chord(6.2, "c4 e4 c5", 0.45)]


@sound(1.0, room=0.3)
def barra_crescendo(rng):
    return run(marimba, "c5 d5 e5 g5 a5", 0.12, 0.6)


@sound(1.0, room=0.3)
def vip_upgrade(rng):
    return [(0, 0, 0, horns, "g4", 0.8, 0.1), (0.13, 0, 0, horns, "c5", 0.9, 0.4)]


@sound(2.0, top=5000)
def vip_palmas(rng):
    return [(0, 0, 0, applause, 0, 0.8, 1.9)]
