"""The two kinds of money beside an amount, and the arrows of a row of pages."""
from kit import *

for name, width, height in (("cashinhud_sk", 80, 62), ("cashin38_sk", 38, 30), ("cashin52_sk", 52, 40),
                            ("cashins175_sk", 175, 136), ("cashins245_sk", 245, 190)):
    draw(name, width, height, notes(0, 0, width, height, 3 if width < 60 else 5))
for name, size in (("fichahud_sk", 56), ("ficha30_sk", 30), ("ficha202_sk", 202)):
    draw(name, size, size, chip(size / 2, size / 2, size / 2))
for name, colour in (("lobby-arrow1", GOLD), ("lobby-arrow2", GOLD_SHADE)):
    draw(name, 45, 80, glyph("right", 23, 40, 62, colour))
