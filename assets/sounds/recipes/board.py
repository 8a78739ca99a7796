"""The dice board, and what its power-ups do on the cards."""
from recipe import *


@sound(0.5)
def board_transition(rng):
    return in_room(mix(0.5, (0, 0, 0, whoosh(0, 0.4, 0.9, rng)), (0.37, -10, 0, tom(150, 0, 0.5, rng)),
                       (0.37, -16, 0, block(330, 0, 0.6, rng))), 0.15, 0.3)


@sound(1.75)
def roll_dice(rng):
    """Each die is heard where it touches the table; the second comes to rest at 1.6 s."""
    parts = []
    for side, tone, touches in ((0.3, 1020, (0, 0.2, 0.4, 0.6, 0.7, 0.8, 1.0, 1.3)),
                                (-0.3, 860, (0.2, 0.4, 0.6, 0.8, 1.0, 1.3, 1.6))):
        for i, at in enumerate(touches):
            softer = -1.1 * i + (3 if at == touches[-1] else 0)
            late = 0.012 if side < 0 and at < 1.25 else 0
            parts += [(at + late, softer, side, block(tone * rng.uniform(0.94, 1.06), 0, 0.8, rng)),
                      (at + late, softer - 7, side, tom(170, 0, 0.4, rng)),
                      (at + late + rng.uniform(0.03, 0.05), softer - 8, side, block(tone * 1.12, 0, 0.6, rng))]
    return in_room(mix(1.75, *parts), 0.15, 0.3)


@sound(0.4)
def dice_count(rng):
    return in_room(mix(0.4, *run(marimba, "c5 d5 e5 g5 a5 c6", 0.05, rng, 0.7, rise=0.8)), 0.12, 0.3)


@sound(0.1, every=0.2)
def board_walker(rng):
    return low_pass(mix(0.1, (0, 0, 0, block(587, 0, 0.8, rng)), (0, -8, 0, tom(220, 0, 0.7, rng))), 4500)


@sound(1.0)
def collect_board_item(rng):
    return in_room(mix(1.0, *run(steel_pan, "c5 e5 g5", 0.07, rng, 0.75, rise=0.5),
                       (0.21, 0, 0, steel_pan(pitch("c6"), 0, 0.85, rng)), (0.21, -5, -0.3, steel_pan(pitch("e5"), 0, 0.7, rng)),
                       (0.21, -4, 0, marimba(pitch("c4"), 0, 0.8, rng)),
                       (0.3, -11, 0.4, celesta(pitch("g6"), 0, 0.5, rng)), (0.38, -12, -0.4, celesta(pitch("c7"), 0, 0.5, rng))), 0.3)


@sound(0.6)
def collect_board_empty_item(rng):
    """No blame: a soft, damped bar."""
    dull = low_pass(marimba(pitch("d4"), 0, 0.6, rng), 900)
    return in_room(mix(0.6, (0, 0, 0, dull), (0, -8, 0, tom(147, 0, 0.4, rng))), 0.12, 0.3)


@sound(1.0)
def powerup_bomb(rng):
    """A stage explosion: a thud, a puff of smoke, some splinters."""
    t = times(1.0)
    smoke = sweep(rng.standard_normal(len(t)), 260 + 2100 * np.exp(-t / 0.09), 1.3) * np.exp(-t / 0.16)
    splinters = [(0.12 + rng.exponential(0.13), -17 - 3 * rng.random(), rng.uniform(-0.8, 0.8),
                  block(rng.uniform(500, 1100), 0, 0.7, rng)) for _ in range(9)]
    return in_room(mix(1.0, (0, -3, 0, boom(110, 0, 1, rng)), (0, -4, 0, tom(82, 0, 1, rng)),
                       (0, -6, 0, fades(smoke, 0.003, 0.1)), *splinters), 0.25)


@sound(1.2)
def powerup_hammer(rng):
    """A feather falls: small bells run down in moving air."""
    falling = run(celesta, "c7 a6 g6 e6 d6 c6 a5 g5 e5 d5 c5", 0.062, rng, 0.7, rise=-0.3)
    t = times(0.85)
    air = sweep(rng.standard_normal(len(t)), 2600 * 0.2 ** (t / 0.85), 0.7) * np.sin(np.pi * t / 0.85) ** 1.5
    return in_room(mix(1.2, *falling, (0, -12, 0, sparkle(0, 0, 0.7, rng)), (0, -5, 0, air)), 0.35, 0.7)
