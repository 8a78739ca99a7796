"""The emoticons: pictures of the drawer, and characters of the chat's fonts."""
from kit import *

BROWN, ROSE, TEAR = "#6B3410", "#E5304F", "#45B4F5"
EDGED = pen(1.8, BROWN)
SKIN = fade("#FFE27A", GOLD, "#F5A623")


def line(d, width=2.6, colour=BROWN):
    return stroke(d, colour, width)


def solid(d, colour):
    return path(d, fill=fade(lighter(colour, 0.3), colour), **EDGED)


def face(*features):
    light = glow("#FFF3A6", (0.4, "#FFDD55"), (0.85, GOLD), "#F79A1E", focus=(0.36, 0.28), radius=0.56)
    return circle(24, 24, 22, fill=light, stroke="#B8690F", stroke_width=1.8) + "".join(features)


def eye(x, y=19):
    return ellipse(x, y, 2.7, 3.8, fill=BROWN)


def heart(x, y, size, colour=ROSE, edge=1.8):
    return group(path("M0 19C-30 -1 -19 -26 0 -11C19 -26 30 -1 0 19Z", fill=fade(lighter(colour, 0.25), colour),
                      stroke=darker(colour, 0.45), stroke_width=edge / size, stroke_linejoin="round"), at=(x, y), scale=size)


def tear(x, y, turn=0):
    return group(path("M0 -6Q6 2 4 5Q0 9 -4 5Q-6 2 0 -6Z", fill=TEAR, stroke="#1B6FB0", stroke_width=1.2), at=(x, y), turn=turn)


def finger(d, width=7):
    return line(d, width + 3.6) + line(d, width, "#FFCF45")


def thumb():
    return (path("M15 23Q22 17 23 6Q30 3 30 12L29 19H39Q45 21 42 26Q44 30 41 33Q42 37 39 39Q39 44 33 44H15Z", fill=SKIN, **EDGED) +
            line("M35 26H41M35 33H40M34 39H38", 1.4) + rect(4, 21, 11, 24, 3, fill=PEOPLE, **EDGED))


EYES, GLAD = eye(16.5) + eye(31.5), line("M12 20Q16.5 13 21 20M27 20Q31.5 13 36 20")
SMILE = line("M14 29Q24 40 34 29")
OPEN = "M11 27H37Q36 41 24 41Q12 41 11 27Z"
LAUGH = path(OPEN, fill="#8E1B1B") + inside(path(OPEN), rect(10, 26, 28, 5, fill=WHITE), ellipse(24, 42, 8, 5, fill="#F2705E"))
TONGUE = path("M19 32V38Q24 46 30 38V32Z", fill="#F2566E", stroke="#A32138", stroke_width=1.4) + line("M13 29Q24 36 35 29")
WINK = eye(16.5) + line("M27 20Q31.5 16 36 20")


def asleep():
    return face(line("M10 24Q15 28 20 24M26 24Q31 28 36 24"), ellipse(23, 35, 3, 3.5, fill=BROWN),
                line("M34 3H44L34 14H45", 5.5, WHITE), line("M34 3H44L34 14H45", 2.8, CALM_BLUE))


def telephone():
    return (solid("M14 20H34L42 37V43H6V37Z", RED) +
            solid("M3 20Q2 6 24 6Q46 6 45 20H34L32 14H16L14 20Z", RED) +
            circle(24, 31, 8, fill=CREAM, **EDGED) +
            circle(24, 31, 2.5, fill=BROWN))


def lips():
    return group(solid("M2 25Q12 8 20 12L24 15L28 12Q36 8 46 25Q37 40 24 40Q11 40 2 25Z", ROSE),
                 path("M8 25Q17 21 24 24Q31 21 40 25Q24 32 8 25Z", fill="#7D1228"), turn=-12, about=(24, 24))


def hundred():
    return group(letters("100", 24, 24, 27, "round", fill=RED), line("M6 34H42M12 41H38", 3.4, RED), turn=-8, about=(24, 24))


def amazed():
    return face(*(circle(x, 19, 5.5, fill=WHITE) + circle(x, 19, 2.4, fill=BROWN) for x in (16, 32)), ellipse(24, 35, 5, 6.5, fill="#8E1B1B"))


def okay():
    return (finger("M28 28L24 6", 5.5) +
            finger("M32 29L33 8", 5.5) +
            finger("M36 32L41 14", 5) +
            path("M16 34Q26 20 39 28Q41 45 28 45Q19 45 16 34Z", fill=SKIN, **EDGED) +
            finger("M24 28A8 8 0 1 0 22 36", 5))


def victory():
    return (finger("M21 26L14 7") +
            finger("M28 26L33 7") +
            path("M13 28Q13 22 22 23H32Q39 24 38 33Q37 45 25 45Q13 45 13 28Z", fill=SKIN, **EDGED) +
            finger("M15 33L26 31", 5) +
            line("M33 25V33", 1.4))


def rose():
    return (line("M24 26V45", 3.4, PALM_SHADE) +
            solid("M25 40Q28 30 39 31Q37 41 25 40Z", PALM) +
            solid("M23 37Q20 29 10 30Q12 38 23 37Z", PALM) +
            solid("M15 8Q24 -1 33 8L30 18H18Z", RED_SHADE) +
            solid("M11 7Q26 9 31 26Q11 32 11 7Z", ROSE) +
            solid("M37 7Q22 12 20 27Q38 30 37 7Z", ROSE))


def poo():
    return (solid("M9 44Q0 42 4 34Q6 31 9 30Q6 21 15 19Q14 12 21 11Q25 9 24 3Q36 9 33 19Q42 21 39 30Q46 33 45 39Q44 44 39 44Z", "#A0622D") +
            "".join(ellipse(x, 25, 4.4, 5, fill=WHITE) + circle(x, 25.5, 2.2, fill=INK) for x in (18, 30)) +
            path("M15 34H33Q31 41 24 41Q17 41 15 34Z", fill=WHITE))


def in_love():
    return face(heart(15, 19, 0.36, edge=1), heart(33, 19, 0.36, edge=1), path("M14 30H34Q32 40 24 40Q16 40 14 30Z", fill="#8E1B1B"))


def cool():
    return face(path("M4 14H44V18H42Q42 27 33 27Q26 27 25 18H23Q22 27 15 27Q6 27 6 18H4Z", fill=INK),
                line("M10 18L14 17M29 18L33 17", 1.6, "#FFFFFFB0"), line("M16 33Q25 40 33 32"))


def trophy():
    return (finger("M13 10H6Q5 22 16 23M35 10H42Q43 22 32 23", 2) +
            solid("M12 4H36Q37 26 27 30V37H21V30Q11 26 12 4Z", GOLD) +
            rect(13, 37, 22, 8, 2, fill=WOOD, **EDGED) +
            star(24, 15, 6.5, WHITE))


def present():
    return (rect(7, 21, 34, 24, 2, fill=RED, **EDGED) +
            rect(4, 14, 40, 9, 2, fill=lighter(RED, 0.2), **EDGED) +
            rect(20, 14, 8, 31, fill=GOLD, **EDGED) +
            solid("M24 14Q8 14 12 5Q19 1 24 14Q29 1 36 5Q40 14 24 14Z", GOLD))


def coffee():
    return (ellipse(23, 40, 20, 5, fill=SKY_PALE, **EDGED) +
            line("M35 23Q46 22 43 29Q41 34 32 34", 3) +
            solid("M8 20H37Q37 40 22.5 40Q8 40 8 20Z", PAPER) +
            ellipse(22.5, 20, 14.5, 4, fill=WOOD_DEEP, **EDGED) +
            line("M17 12Q13 8 18 3M27 12Q23 8 28 3", 2, OFF))


def beer():
    return (line("M33 19H41Q44 19 44 23V32Q44 36 41 36H33", 3.4) +
            rect(7, 12, 27, 33, 4, fill=fade(GOLD, "#E88A12"), **EDGED) +
            line("M14 24V39M21 24V39M28 24V39", 2, "#FFE9A8") +
            solid("M5 14Q2 6 11 6Q16 0 23 5Q36 1 36 11Q36 18 27 16Q24 23 19 17Q7 20 5 14Z", WHITE))


def cake():
    return (rect(5, 23, 38, 21, 4, fill=SAND_SHADE, **EDGED) +
            solid("M5 27Q5 21 11 21H37Q43 21 43 27V31Q38 37 34 31Q29 37 24 31Q19 37 14 31Q10 37 5 31Z", "#F58AAE") +
            "".join(line(f"M{x} 13V20", 3, PEOPLE) + ellipse(x, 6.5, 2.4, 4, fill=TOURNEYS) for x in (14, 24, 34)))


def music():
    return group(path("M16 37V10L42 4V32H38V13L20 17V37Z"), ellipse(12.5, 38, 7.5, 6), ellipse(34.5, 33, 7.5, 6), fill=VIP)


DRAWER = [
    face(EYES, LAUGH),  # laughing
    face(WINK, SMILE),  # winking
    asleep(),
    telephone(),
    lips(),
    hundred(),
    group(thumb(), at=(0, 48), scale=(1, -1)),  # thumb down
    thumb(),  # thumb up
    amazed(),
    heart(24, 25, 1.05) + ellipse(13, 16, 4, 2.4, fill="#FFFFFFA0", transform="rotate(-40 13 16)"),  # red heart
    face(GLAD, LAUGH, tear(6, 26, 35), tear(42, 26, -35)),  # tears of joy
    okay(),
    victory(),
    rose(),
    poo(),
    face(EYES, SMILE),  # smiling
    in_love(),
    face(WINK, line("M22 28Q30 30 24 33Q30 36 22 38"), heart(38, 35, 0.36, edge=1)),  # kissing
    face(EYES, line("M11 14L19 11M37 14L29 11", 2), line("M16 36Q24 28 32 36"), tear(12, 30)),  # crying
    face(line("M11 20H20M28 20H37M16 33H32", 3)),  # bored
    face(eye(16.5, 21), eye(31.5, 21), line("M11 15L19 12M37 15L29 12", 2), line("M15 37Q24 28 33 37")),  # sad
    cool(),
    face(EYES, TONGUE),  # cheeky
    trophy(),
    present(),
    coffee(),
    beer(),
    cake(),
    music(),
    heart(19, 28, 0.82, "#F2609A") + heart(36, 13, 0.48),  # two hearts
]
for place, picture in enumerate(DRAWER, 1):
    draw(f"zuvemoticon_{place:02}", 48, 48, picture, glyph=700 + place)

# These can only be typed.
TYPED = {
    624: face(line("M12 15L20 19L12 23M36 15L28 19L36 23"), TONGUE),
    628: star(24, 25, 22, line=1.8),
    629: chip(24, 23, 21),
    630: circle(24, 24, 21, fill=RED, **EDGED) + circle(24, 24, 16, fill=WHITE) + line("M24 13V24L32 29", 3),
}
for code, picture in TYPED.items():
    draw(f"zuvemoticon_{code}", 48, 48, picture, glyph=code)

draw("emoji-icon", 48, 48, face(EYES, SMILE))
