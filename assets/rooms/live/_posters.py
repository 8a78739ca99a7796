"""What the posters of all features share: 768 x 300, the subject at the left, and room for words from x 280 on."""
from kit import *

EDGE = pen()


def card(name, colour, *scene, light=0.19):
    draw(name, 768, 300, poster(0, 0, 768, 300, colour, *scene, light=light), density=0.6)


def sparkles(*places):
    return "".join(twinkle(x, y, r) for x, y, r in places)


def hoard(x, y, size):
    """Chips and notes in a heap; (x, y) is the middle of its foot."""
    return group(shadow(0, 0, 112, 14, 0.5), notes(-104, -128, 130, 98), stack(56, -22, 7, 32, PEOPLE), stack(4, -8, 5, 32, RED),
                 stack(-62, -2, 2, 32, PALM), chip(84, -28, 30), at=(x, y), scale=size / 220)
