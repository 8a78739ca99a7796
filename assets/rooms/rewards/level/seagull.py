"""The seagull that drops on the machine's lever. Both follow the steps of `SeagullLandsOnLever`: the bird begins on
its frame 50, and the lever jumps to its frame 28 when the bird lets itself fall."""
from kit import *

EDGE = pen(round_ends=True)
FLIGHT = 26  # steps
# Where the bird's feet are after each step from then on, in the lever's picture.
FEET = [y - 330 for y in (281, 317, 353, 389, 425, 460, 481, 481, 481, 481, 421, 418, 415, 412, 409, 406, 403, 418, 433, 448)]


def wing(lift, colour):
    """1 is straight up, -1 down."""
    return group(path("M10 0C16 -30 0 -62 -34 -72C-26 -60 -34 -56 -40 -54C-28 -44 -36 -38 -40 -34C-28 -22 -30 -8 -22 2Z",
                      fill=colour, **EDGE), at=(80, 84), scale=(1, lift))


def seagull(lift=None, legs=0.0, startled=False):
    """Without a lift its wings are folded."""
    feet = "".join(path(f"M{x} 116l{-14 * (1 - legs)} {10 + 18 * legs}h12", fill="none", stroke=colour, stroke_width=width,
                        stroke_linecap="round", stroke_linejoin="round")
                   for x in (74, 90) for colour, width in ((INK, 8), ("#F58220", 4)))
    body = path("M14 84L44 88C60 72 84 78 96 70C94 36 140 34 140 66C140 100 120 122 84 122C56 122 34 108 14 84Z",
                fill=fade(WHITE, (0.6, WHITE), "#C9D6EC"), **EDGE)
    beak = path("M136 58Q160 58 165 72Q150 70 137 73Z", fill=fade(GOLD, "#F58220"), **EDGE)
    eye = circle(123, 57, 8 if startled else 6, fill=WHITE, stroke=INK, stroke_width=2) + circle(125, 57, 3.2, fill=INK)
    if lift is None:
        return feet + body + beak + eye + path("M100 88C80 76 52 88 28 92C52 116 96 116 100 88Z", fill="#A9BAD2", **EDGE)
    return group(wing(lift * 0.9, "#8497B3"), at=(14, -2)) + feet + body + beak + eye + wing(lift, "#B9C8DE")


BEAT = (1, 0.7, 0.25, -0.4, -0.7, -0.4, 0.25, 0.7)
for frame in range(106):
    step = max(0, frame - 50)
    if step <= FLIGHT:
        bird = seagull(BEAT[step % len(BEAT)])
    elif step < FLIGHT + len(FEET):
        bird = seagull(1 if step < FLIGHT + 10 else BEAT[step % 2], legs=1, startled=True)
    else:
        bird = seagull(legs=1)
    draw(f"gaivotavoo{frame + 1:04}", 170, 150, bird, density=0.7)

for frame in range(58):
    knob = max(22, FEET[min(max(frame - 28, 0), len(FEET) - 1)]) + 20
    arm = f"M134 110L45 {knob}"
    draw(f"alavanca{frame + 1:04}", 150, 200, path(arm, stroke=INK, stroke_width=15), path(arm, stroke="#DCE4F0", stroke_width=9),
         rect(116, 80, 30, 60, 12, fill=BRASS, stroke=INK, stroke_width=LINE), sphere(45, knob, 23, RED), density=0.7)
