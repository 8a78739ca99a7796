"""The settings drawer: plates, and signs for music and effects."""
from kit import *

for name, look, colour in (("botaosettingsnormal", "up", "#E9F1FA"), ("botaosettingsclique", "down", "#2F66C4")):
    draw(name, 150, 60, plate(0, 0, 150, 60, colour, look, radius=17))
draw("popupfundoiconechat", 84, 84, circle(42, 42, 40.5, fill=BRASS, stroke=INK, stroke_width=LINE),
     circle(42, 42, 33, fill="#7A4312"), circle(42, 42, 31.5, fill=glow("#4A7BD8", NIGHT, centre=(0.4, 0.3),
                                                                        radius=0.8)))
light = fade("#FFFFFF", "#DCE8F5")
tune = "M20 12L46 6V36M20 12V41"
edge = {"stroke_linejoin": "round", "stroke_linecap": "round"}
draw("settingsmusica", 54, 54, path("M20 20L46 14", stroke=INK, stroke_width=13, **edge),
     path(tune, stroke=INK, stroke_width=10, fill="none", **edge), ellipse(14, 41, 10, 8, fill=INK),
     ellipse(40, 36, 10, 8, fill=INK), path("M20 14L46 8V12L20 18Z", fill=WHITE, stroke=WHITE, stroke_width=3, **edge),
     path(tune, stroke=WHITE, stroke_width=4.5, fill="none", **edge), ellipse(14, 41, 7.2, 5.4, fill=WHITE),
     ellipse(40, 36, 7.2, 5.4, fill=WHITE))
horn = "M6 20H15L27 9V45L15 34H6Z"
rings = "M34 19Q39 27 34 35M40 13Q49 27 40 41"
draw("settingsefeitos", 54, 54, path(horn, fill=INK, stroke=INK, stroke_width=8, **edge),
     path(rings, stroke=INK, stroke_width=9.5, fill="none", **edge),
     path(horn, fill=light, stroke=WHITE, stroke_width=2, **edge),
     path(rings, stroke=WHITE, stroke_width=4.5, fill="none", **edge))
draw("settingsdesligado", 54, 54, circle(27, 27, 19, fill="none", stroke=INK, stroke_width=12),
     path("M14 14L40 40", stroke=INK, stroke_width=12),
     circle(27, 27, 19, fill="none", stroke="#FF6A4C", stroke_width=6.5),
     path("M14 14L40 40", stroke="#FF6A4C", stroke_width=6.5))
