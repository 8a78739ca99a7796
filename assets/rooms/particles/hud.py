"""The effects of the HUD and its screens. Degrees run clockwise from the right, 90 is down."""
from kit import *

gleam = circle(16, 16, 9, fill=glow("#FFFFFFC0", "#FFFFFF00")) + twinkle(16, 16, 16)
gold_star = star(16, 17, 15)
scraps = (rect(3, 4, 13, 7, 1, fill=RED, transform="rotate(-20 9 7)") + rect(18, 9, 7, 12, 1, fill=GOLD) +
          rect(5, 20, 12, 7, 1, fill="#5FB8FF", transform="rotate(25 11 23)") + circle(25, 27, 3.5, fill="#6FDC7A"))
FADING = {"startColor": "#FFFFFFFF", "endColor": "#FFFFFF00"}


def glints(name, colour, across, down, count=16, size=26):
    """Lights that come and go over an area."""
    particle(name, 32, 32, gleam, maxNumParticles=count, lifespan=0.9, lifespanVariance=0.3, emitterXVariance=across,
             emitterYVariance=down, emitAngle=270, emitAngleVariance=180, speed=14, startSize=size,
             startSizeVariance=size / 3, endSize=2, endRotation=90, startColor=f"{colour}FF", endColor=f"{colour}40")


glints("profile", "#FFF3B0", 150, 150)
glints("Brilho", "#FFFFFF", 40, 24, 8)

particle("bubbles", 32, 32, circle(16, 16, 14, fill="#FFFFFF30", stroke="#FFFFFFC0", stroke_width=2),
         ellipse(11, 10, 4, 2.5, fill=WHITE), maxNumParticles=16, lifespan=1.8, lifespanVariance=0.5, emitterXVariance=30,
         emitAngle=270, emitAngleVariance=14, speed=60, speedVariance=24, gravityY=-24, startSize=8, startSizeVariance=4,
         endSize=22, **FADING)
particle("stars", 32, 32, gold_star, maxNumParticles=26, lifespan=0.9, lifespanVariance=0.3, emitterXVariance=20,
         emitterYVariance=10, emitAngleVariance=180, speed=110, speedVariance=50, gravityY=120, startSize=18,
         startSizeVariance=6, endSize=4, endRotation=180, endRotationVariance=180, **FADING)
particle("tourneyStartConfeti", 32, 32, scraps, maxNumParticles=110, lifespan=1.9, lifespanVariance=0.4,
         emitterXVariance=460, emitAngle=90, emitAngleVariance=30, speed=180, speedVariance=120, gravityY=260,
         startSize=32, startSizeVariance=8, endSize=26, startRotationVariance=180, endRotation=400,
         endRotationVariance=400, startColor="#FFFFFFFF", endColor="#FFFFFF50")
