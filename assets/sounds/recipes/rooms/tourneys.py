"""A tournament comes and goes, and the player moves in it."""
from recipe import *


@sound(1.0, room=0.3)
def vai_comecar_v2(rng):
    """Three knocks: come closer."""
    return [(0.22 * i, 0, 0, marimba, note, 0.7) for i, note in enumerate(("g4", "g4", "d5"))]


@sound(1.0, room=0.3)
def comecou(rng):
    return [*run(steel_pan, "g4 c5 e5", 0.08, 0.75), (0.28, 0, 0, steel_pan, "g5", 0.85), (0.28, -3, -0.3, steel_pan, "c5", 0.8),
            (0.28, -4, 0, marimba, "c4", 0.8)]


@sound(1.0, room=0.3)
def terminou(rng):
    return [*run(steel_pan, "a5 g5 e5", 0.11, 0.7), (0.38, 0, 0, steel_pan, "c5", 0.8), (0.38, -4, 0, marimba, "c4", 0.7)]


@sound(0.5, room=0.2)
def sobe_posicao(rng):
    return run(marimba, "e5 g5 c6", 0.07, 0.7, rise=1)


@sound(0.5, room=0.2)
def cai_posicao(rng):
    return run(marimba, "d5 a4", 0.11, 0.55)
