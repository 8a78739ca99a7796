"""The decorations that the host offers for the lobby: the summer party, all the year round."""
from kit import *

THEME = "tematic/summer"
CONFIG = """<config>
  <tematic>
    <theme name="summer" workingLanguages="en_US,pt_BR" particle="petals"
           startDay="0" startMonth="0" endDay="32" endMonth="11">
      <game name="lobby">
        <top><img name="top.png" y="52"/></top>
        <bottom><img name="bottom.png"/></bottom>
      </game>
    </theme>
  </tematic>
</config>
"""
DRAWN.append(("tematic/config.xml", 0, 0, "", {"text": CONFIG}))


def lantern(x, y, r, colour):
    ribs = (ellipse(x, y + r, r * k, r * 0.94, fill="none", stroke=clear(darker(colour, 0.3), 0.6), stroke_width=1.2) for k in (0.3, 0.68))
    return (ellipse(x, y + r, r, r * 0.94, fill=glow(lighter(colour, 0.7), colour, darker(colour, 0.15), focus=(0.4, 0.4))) +
            "".join(ribs) + "".join(rect(x - r * 0.36, top, r * 0.72, 5, 2, fill=WOOD_DEEP) for top in (y - 1, y + r * 1.84)))


def garland():
    """It hangs in the upper left corner."""
    places = ((34, 68, 21, RED), (98, 59, 19, GOLD), (158, 40, 17, VIP), (210, 17, 14, PALM))
    return path("M-4 70Q120 70 244 -2", fill="none", stroke="#19232A90", stroke_width=2) + "".join(lantern(*one) for one in places)


def blossom(x, y, r, colour):
    petals = (ellipse(x, y - r * 0.55, r * 0.42, r * 0.55, fill=fade(lighter(colour, 0.3), colour),
                      transform=f"rotate({i * 72 + x} {x} {y})") for i in range(5))
    return "".join(petals) + circle(x, y, r * 0.24, fill=SAND)


def flower_bed():
    dice = random.Random(5)
    leaves = "".join(tuft(x, 134, dice.uniform(70, 104), dice.choice((PALM, PALM_SHADE))) for x in range(0, 800, 36))
    return leaves + "".join(
        blossom(x + dice.randint(-10, 10), dice.randint(68, 108), dice.uniform(17, 25), (RED, GOLD, "#F07AA8", CREAM)[i % 4])
        for i, x in enumerate(range(24, 768, 52)))


draw_for_screens(f"{THEME}/lobby", "top.png", 768, 120, garland(), group(garland(), at=(768, 0), scale=(-1, 1)))
draw_for_screens(f"{THEME}/lobby", "bottom.png", 768, 130, flower_bed())

particle(f"{THEME}/particles/petals.png", 24, 24, blossom(12, 12, 11, "#F9A8C8"), maxNumParticles=22, lifespan=5,
         lifespanVariance=1, emitterXVariance=384, emitAngle=80, emitAngleVariance=20, speed=110, speedVariance=40,
         gravityX=6, startSize=22, startSizeVariance=6, endSize=18, endRotation=240, endRotationVariance=240,
         startColor="#FFFFFFFF", endColor="#FFFFFF00")
