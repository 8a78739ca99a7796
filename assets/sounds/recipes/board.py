"""The dice board, and what its power-ups do on the cards."""
from recipe import *


@sound(0.5, room=0.15)
def board_transition(rng):
    return [(0, 0, 0, whoosh, 0, 0.9, 0.4), (0.37, -10, 0, tom, 150, 0.5), (0.37, -16, 0, block, 330, 0.6)]


@sound(1.75, room=0.15)
def roll_dice(rng):
    """Each die is heard where it touches the table; the second comes to rest at 1.6 s."""
    parts = []
    for side, tone, touches in (
        (0.3, 1020, (0, 0.2, 0.4, 0.6, 0.7, 0.8, 1.0, 1.3)),
        (-0.3, 860, (0.2, 0.4, 0.6, 0.8, 1.0, 1.3, 1.6)),
    ):
        for i, at in enumerate(touches):
            softer = -1.1 * i + (3 if at == touches[-1] else 0)
            late = 0.012 if side < 0 and at < 1.25 else 0
            parts += [
                (at + late, softer, side, block, tone * rng.uniform(0.94, 1.06), 0.8),
                (at + late, softer - 7, side, tom, 170, 0.4),
                (at + late + rng.uniform(0.03, 0.05), softer - 8, side, block, tone * 1.12, 0.6),
            ]
    return parts


@sound(0.4, room=0.12)
def dice_count(rng):
    return run(marimba, "c5 d5 e5 g5 a5 c6", 0.05, 0.7, rise=0.8)


@sound(0.1, every=0.2, top=4500)
def board_walker(rng):
    return [(0, 0, 0, block, 587, 0.8), (0, -8, 0, tom, 220, 0.7)]


@sound(1.0, room=0.3)
def collect_board_item(rng):
    return [
        *run(steel_pan, "c5 e5 g5", 0.07, 0.75, rise=0.5),
        (0.21, 0, 0, steel_pan, "c6", 0.85),
        (0.21, -5, -0.3, steel_pan, "e5", 0.7),
        (0.21, -4, 0, marimba, "c4", 0.8),
        (0.3, -11, 0.4, celesta, "g6", 0.5),
        (0.38, -12, -0.4, celesta, "c7", 0.5),
    ]


@sound(0.6, room=0.12)
def collect_board_empty_item(rng):
    """No blame: a soft, damped bar."""
    dull = low_pass(marimba(pitch("d4"), 0, 0.6, rng), 900)
    return [(0, 0, 0, dull), (0, -8, 0, tom, 147, 0.4)]


@sound(1.0, room=0.25)
def powerup_bomb(rng):
    """A stage explosion: a thud, a puff of smoke, some splinters."""
    t = times(1.0)
    smoke = sweep(rng.standard_normal(len(t)), 260 + 2100 * np.exp(-t / 0.09), 1.3) * np.exp(-t / 0.16)
    splinters = [
        (0.12 + rng.exponential(0.13), -17 - 3 * rng.random(), rng.uniform(-0.8, 0.8), block, rng.uniform(500, 1100))
        for _ in range(9)
    ]
    return [(0, -3, 0, boom, 110, 1), (0, -4, 0, tom, 82, 1), (0, -6, 0, fades(smoke, 0.003, 0.1)), *splinters]


@sound(1.2, room=0.35)
def powerup_hammer(rng):
    """A feather falls: small bells run down in moving air."""
    falling = run(celesta, "c7 a6 g6 e6 d6 c6 a5 g5 e5 d5 c5", 0.062, 0.7, rise=-0.3)
    t = times(0.85)
    air = sweep(rng.standard_normal(len(t)), 2600 * 0.2 ** (t / 0.85), 0.7) * np.sin(np.pi * t / 0.85) ** 1.5
    return [*falling, (0, -12, 0, sparkle, 0, 0.7), (0, -5, 0, air)]
