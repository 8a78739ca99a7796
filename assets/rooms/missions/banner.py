"""The banner that tells how far a mission has come, and the signs of the tasks on it."""
from kit import *

EDGE = pen(round_ends=True)
FACE = rect(8, 8, 324, 104, 17)
PLATE = rect(1.5, 1.5, 337, 117, 23, fill=BRASS, **EDGE) + rect(8, 8, 324, 104, 17, fill=CREAM)


def field(colour):
    return inside(FACE, rect(112, 0, 230, 120, fill=fade(colour, (0.45, mix(colour, "#000000", 0.12)), mix(colour, "#000000", 0.3))))


draw("mission_plate", 340, 120, PLATE)
draw("mission_texture", 340, 120, field("#E8E8E8"))  # tinted
draw("progress_m_sk", 340, 120, PLATE, field(TOURNEYS))
draw("progress_o_sk", 340, 120, PLATE, field(VIP))
draw("missaofeita_sk", 100, 90, circle(50, 45, 42, fill=fade(lighter(PALM, 0.2), PALM_SHADE), stroke=WHITE, stroke_width=5),
     glyph("check", 50, 45, 56))

PATTERNS = {"line": ("_____", "XXXXX", "_____"), "double_line": ("XXXXX", "_____", "XXXXX"),
            "box": ("_XXX_",) * 3, "full": ("XXXXX",) * 3}
for name, rows in PATTERNS.items():
    squares = (rect(5.5 + x * 15, 23 + y * 15, 13, 13, 2, fill=RED if mark == "X" else PAPER)
               for y, row in enumerate(rows) for x, mark in enumerate(row))
    draw(f"zavi_pattern_{name}_sk", 84, 84, rect(1, 12, 82, 59, 7, fill=INK), rect(5, 15, 74, 5, 2, fill=GOLD), *squares)

bubble = path("M28 24H56Q65 24 65 33V44Q65 53 56 53H42L29 64L31 53Q19 53 19 44V33Q19 24 28 24Z", fill=WHITE, **EDGE)
SIGNS = {
    "bonus": (REWARDS, rect(23, 36, 38, 27, 3, fill=RED, **EDGE) + rect(20, 28, 44, 11, 3, fill=RED, **EDGE) +
              rect(38, 29, 8, 33, fill=GOLD) + path("M42 27Q26 12 28 26ZM42 27Q58 12 56 26Z", fill=GOLD, **EDGE)),
    "sollex": (VIP, ball(42, 42, 22, RED, WHITE)),
    "rate": (PEOPLE, star(42, 43, 27, line=LINE)),
    "tutorial": (RED, path("M33 25L61 42L33 59Z", fill=WHITE, **EDGE)),
    "face": (PEOPLE, path("M23 63Q23 46 42 46Q61 46 61 63Z", fill=WHITE, **EDGE) + circle(42, 32, 11, fill=WHITE, **EDGE)),
    "gamecenter": (PALM, path("M21 60V42H35V28H49V48H63V60Z", fill=GOLD, **EDGE)),
    "mobile": (SEA, rect(28, 18, 28, 48, 5, fill=WHITE, **EDGE) + rect(32, 24, 20, 32, fill=SKY)),
    "chat": (TOURNEYS, bubble), "zuv": ("#EC3F9E", bubble), "vip": (VIP, gem(4, 42, 42, 24)),
    "km": (PALM, letters("KM", 30, 42, 53, fill=WHITE)),
}
for name, (colour, sign_) in SIGNS.items():
    draw(f"torneioic{name}_sk", 84, 84, circle(42, 42, 39, fill=fade(lighter(colour, 0.2), darker(colour, 0.15)), **EDGE), sign_)
