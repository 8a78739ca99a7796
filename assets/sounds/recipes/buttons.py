"""What the room's buttons, stakes and purse answer."""
from recipe import *


@sound(0.1, every=0.2, top=5000)
def button_click(rng):
    return [(0, 0, 0, block, 470, 0.9), (0.001, -6, 0, tom, 210, 0.6), (0.028, -12, 0, block, 760, 0.6)]


@sound(0.4, room=0.12)
def trocar_cartela(rng):
    flicks = [(0.042 * i, -6 + i, 0.15 * (-1) ** i, paper, 0, 0.8, 0.06) for i in range(6)]
    return [*flicks, (0.27, -9, 0, block, 420, 0.6), (0.27, -2, 0, paper, 0, 0.8, 0.07)]


def stake(note):
    """A chip is set down on wood, and the wood sings."""
    return [
        (0, 0, 0, marimba, note, 0.8),
        (0, -4, 0, steel_pan, note, 0.7),
        (0, -9, 0, block, 520, 0.8),
        (0, -17, 0.1, coin, 1500, 0.6),
    ]


for bet, note in {1: "c5", 2: "d5", 3: "e5", 5: "g5", 10: "a5"}.items():
    RECIPES[f"bet{bet}"] = Recipe(lambda rng, note=note: stake(note), 0.3, room=0.12)


@sound(0.5, loop=True, room=0.1, top=5000)
def collect_prize(rng):
    """Eight coins a round, on a quiet figure that can go on for seconds."""
    parts = [(at, -18, side, jingle, 0, 0.7) for at, side in ((0, -0.5), (0.25, 0.5))]
    for i, note in enumerate("c5 g5 e5 a5 d5 g5 e5 c6".split()):
        at, side = i / 16, 0.35 * (-1) ** i
        clink = fades(coin((1760, 1976, 2093)[i % 3], 0, 0.7, rng)[: count(0.1)], 0, 0.08)
        wood = fades(marimba(pitch(note), 0, 0.5, rng)[: count(0.11)], 0, 0.07)
        parts += [(at, -3 * (i % 2), side, clink), (at, -11, -side, wood)]
    return parts


@sound(0.7, louder=5, room=0.2)
def coleta_cashim(rng):
    notes = [(0.07 * i, -3 + i, 0.2 * (-1) ** i, paper, 0, 0.9, 0.1) for i in range(4)]
    return [*notes, (0.26, -3, 0.2, steel_pan, "e5", 0.7), (0.33, -3, -0.2, steel_pan, "a5", 0.7)]
