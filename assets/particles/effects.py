"""Every particle effect: its picture, and how the particles move. Degrees run clockwise from the right, 90 is down."""
from kit import *


def spark(colour="#FFFFFF"):
    return circle(16, 16, 16, fill=glow(colour, (0.25, clear(colour, 0.9)), (0.5, clear(colour, 0.28)),
                                        clear(colour, 0)))


def light(size=64):
    h = size / 2
    return circle(h, h, h, fill=glow("#FFFFFF", (0.3, "#FFFFFFA0"), (0.65, "#FFFFFF30"), "#FFFFFF00"))


gold_star = star(16, 17, 15)
white_star = star(16, 17, 15, WHITE)
gleam = circle(16, 16, 9, fill=glow("#FFFFFFC0", "#FFFFFF00")) + twinkle(16, 16, 16)
coin = chip(16, 16, 15.5)
bill = group(note(29, 17), at=(16, 16), turn=-12)
WARM, FADED = "#FFB43CFF", "#FF6A1E00"  # added to a blue ground these glow golden

# prizes of the room
particle("coin", 32, 32, coin, maxNumParticles=70, lifespan=1.3, lifespanVariance=0.3, emitterXVariance=46,
         emitterYVariance=14, emitAngle=270, emitAngleVariance=48, speed=430, speedVariance=160, gravityY=980,
         startSize=40, startSizeVariance=9, endSize=8, endRotation=300, endRotationVariance=260,
         startColor="#FFFFFFFF", endColor="#FFFFFF60")
particle("explosion", 32, 32, spark(), maxNumParticles=120, lifespan=0.55, lifespanVariance=0.2, emitterXVariance=10,
         emitterYVariance=10, emitAngleVariance=180, speed=330, speedVariance=170, radialAcceleration=-240,
         startSize=30, startSizeVariance=12, endSize=4, startColor=WARM, endColor="#FF7A1E00", blendMode="add")
particle("bingostars", 32, 32, gold_star, maxNumParticles=60, lifespan=3.4, lifespanVariance=0.8, emitterXVariance=400,
         emitterYVariance=20, emitAngle=90, emitAngleVariance=14, speed=120, speedVariance=45, gravityY=26,
         startSize=24, startSizeVariance=10, endSize=12, endRotation=160, endRotationVariance=160,
         startColor="#FFFFFFFF", endColor="#FFFFFF00")
particle("bingobg", 64, 64, light(), maxNumParticles=46, lifespan=2.2, lifespanVariance=0.6, emitterXVariance=390,
         emitterYVariance=90, emitAngle=270, emitAngleVariance=30, speed=70, speedVariance=40, startSize=16,
         startSizeVariance=12, endSize=66, startColor="#FFF3A0C0", endColor="#FF9A1E00", blendMode="add")
streak = ellipse(32, 32, 31, 5, fill=glow("#FFFFFF", (0.4, "#FFFFFF90"), "#FFFFFF00"))
particle("linhabg", 64, 64, streak, maxNumParticles=44, lifespan=0.9, lifespanVariance=0.3, emitterXVariance=380,
         emitterYVariance=80, emitAngle=0, emitAngleVariance=4, speed=620, speedVariance=200, startSize=70,
         startSizeVariance=26, endSize=96, startColor="#BFE8FFD0", endColor="#5FBFFD00", blendMode="add")
particle("square", 32, 32, white_star, maxNumParticles=70, lifespan=1.3, lifespanVariance=0.4, emitterXVariance=300,
         emitterYVariance=16, emitAngle=270, emitAngleVariance=60, speed=190, speedVariance=80, gravityY=170,
         startSize=20, startSizeVariance=8, endSize=5, endRotation=200, endRotationVariance=200, startColor="#FFE27AFF",
         endColor="#F5822000")

# on the cards
smoke = "".join(
    circle(x, y, r, fill=glow("#FFFFFF90", (0.5, "#FFFFFF50"), "#FFFFFF00"))
    for x, y, r in ((24, 30, 20), (42, 34, 19), (32, 22, 17), (32, 42, 17)))
particle("Bomb", 64, 64, smoke, maxNumParticles=300, lifespan=0.8, lifespanVariance=0.25, emitterXVariance=24,
         emitterYVariance=14, emitAngleVariance=180, speed=150, speedVariance=90, radialAcceleration=-90, gravityY=-60,
         startSize=26, startSizeVariance=12, endSize=86, endRotation=60, endRotationVariance=80, startColor="#FFC04AF0",
         endColor="#4A403C00")
particle("Marcador", 32, 32, gleam, maxNumParticles=46, lifespan=0.75, lifespanVariance=0.25, emitterXVariance=16,
         emitterYVariance=10, emitAngle=270, emitAngleVariance=60, speed=40, speedVariance=26, gravityY=90,
         startSize=22, startSizeVariance=9, endSize=3, endRotation=120, endRotationVariance=90, startColor="#9CF57AFF",
         endColor="#3DAA4B00")
particle("Cashim", 32, 32, bill, maxNumParticles=110, lifespan=0.8, lifespanVariance=0.2, emitterXVariance=8,
         emitterYVariance=6, emitAngle=270, emitAngleVariance=70, speed=200, speedVariance=70, gravityY=420,
         startSize=30, startSizeVariance=6, endSize=20, startRotationVariance=30, endRotation=140,
         endRotationVariance=200, startColor="#FFFFFFFF", endColor="#FFFFFF00")

# in the rack
particle("bolaextra", 32, 32, spark(), maxNumParticles=170, lifespan=0.42, lifespanVariance=0.14, emitterXVariance=14,
         emitterYVariance=6, emitAngle=270, emitAngleVariance=80, speed=170, speedVariance=70, gravityY=240,
         startSize=18, startSizeVariance=6, endSize=3, startColor="#FFFFFFFF", endColor="#5FBFFD00", blendMode="add")
particle("RadovBall", 32, 32, gleam, maxNumParticles=22, lifespan=1.1, lifespanVariance=0.35, emitterXVariance=56,
         emitterYVariance=56, emitAngleVariance=180, speed=24, speedVariance=14, tangentialAcceleration=40,
         startSize=26, startSizeVariance=10, endSize=2, endRotation=120, endRotationVariance=60, startColor="#FFF3A0FF",
         endColor="#FFC52E00")
flame = star(16, 16, 15, WHITE, points=8, inner=0.6)  # looks right whichever way it flies
particle("sun", 32, 32, flame, maxNumParticles=420, lifespan=0.55, lifespanVariance=0.18, emitAngleVariance=180,
         speed=420, speedVariance=130, radialAcceleration=-420, startSize=24, startSizeVariance=14, endSize=4,
         startRotationVariance=180, startColor="#FFE36AFF", endColor="#F7741680")

# the kart race
particle("sparkles", 32, 32, spark(), maxNumParticles=60, lifespan=0.5, lifespanVariance=0.2, emitterYVariance=10,
         emitAngle=188, emitAngleVariance=16, speed=420, speedVariance=140, gravityY=240, startSize=18,
         startSizeVariance=8, endSize=3, startColor=WARM, endColor="#E8321E00", blendMode="add")
particle("smoke", 64, 64, smoke, maxNumParticles=26, lifespan=0.9, lifespanVariance=0.3, emitterYVariance=3,
         emitAngle=190, emitAngleVariance=14, speed=110, speedVariance=40, gravityY=-70, startSize=14,
         startSizeVariance=5, endSize=56, endRotation=50, endRotationVariance=60, startColor="#E4EAF0B0",
         endColor="#9AA8B400")
# not added to the ground, where a bright sky would make every colour white
particle("fogos", 32, 32, twinkle(16, 16, 16, thin=0.17), maxNumParticles=170, lifespan=1.2, lifespanVariance=0.3,
         emitAngleVariance=180, speed=260, speedVariance=70, radialAcceleration=-130, gravityY=110, startSize=30,
         startSizeVariance=8, endSize=4, endRotationVariance=180, startColor="#FFC52EFF", endColor="#FFFFFFC0")
particle("SelectedItem", 32, 32, spark(), maxNumParticles=40, lifespan=0.9, lifespanVariance=0.3, emitterXVariance=44,
         emitterYVariance=44, emitAngle=270, emitAngleVariance=30, speed=34, speedVariance=16, startSize=18,
         startSizeVariance=8, endSize=3, startColor=WARM, endColor=FADED, blendMode="add")

# the foot of the screen
particle("singles_bonus_colect_glow", 64, 64, light(), maxNumParticles=18, lifespan=1.4, lifespanVariance=0.4,
         emitterXVariance=58, emitterYVariance=34, emitAngleVariance=180, speed=14, speedVariance=8, startSize=110,
         startSizeVariance=20, endSize=170, startColor="#FFC52ED0", endColor="#FF7A1E00", blendMode="add")
particle("singles_bonus_chips", 32, 32, coin, maxNumParticles=36, lifespan=1.0, lifespanVariance=0.2,
         emitterXVariance=40, emitterYVariance=8, emitAngle=270, emitAngleVariance=34, speed=380, speedVariance=110,
         gravityY=820, startSize=36, startSizeVariance=7, endSize=7, endRotation=240, endRotationVariance=220,
         startColor="#FFFFFFFF", endColor="#FFFFFF50")
particle("singles_bonus_unavailable", 32, 32, gleam, maxNumParticles=5, lifespan=1.5, lifespanVariance=0.5,
         emitterXVariance=42, emitterYVariance=24, emitAngleVariance=180, speed=3, startSize=4, endSize=20,
         endSizeVariance=8, endRotation=60, startColor="#FFFFFFC0", endColor="#FFE36A00", blendMode="add")
particle("singles_cross_btn_glow", 64, 64, light(), maxNumParticles=14, lifespan=1.4, lifespanVariance=0.4,
         emitterXVariance=50, emitterYVariance=12, emitAngleVariance=180, speed=10, startSize=30, startSizeVariance=10,
         endSize=70, startColor="#BFFFB060", endColor="#3DAA4B00", blendMode="add")
particle("btenviar", 32, 32, gleam, maxNumParticles=12, lifespan=0.9, lifespanVariance=0.3, emitterXVariance=40,
         emitterYVariance=20, emitAngleVariance=180, speed=10, startSize=16, startSizeVariance=6, endSize=3,
         endRotation=90, startColor="#FFFFFFE0", endColor="#5FBFFD00", blendMode="add")

# gifts, missions, savings, big wins
particle("StarsBrinde", 32, 32, gold_star, maxNumParticles=26, lifespan=1.2, lifespanVariance=0.4, emitterXVariance=50,
         emitterYVariance=40, emitAngle=270, emitAngleVariance=60, speed=70, speedVariance=30, gravityY=50,
         startSize=20, startSizeVariance=8, endSize=4, endRotation=160, endRotationVariance=120, startColor="#FFFFFFFF",
         endColor="#FFFFFF00")
particle("MissionParticle", 32, 32, gold_star, maxNumParticles=90, lifespan=0.9, lifespanVariance=0.3,
         emitAngleVariance=180, speed=260, speedVariance=110, gravityY=260, startSize=22, startSizeVariance=8,
         endSize=5, endRotation=240, endRotationVariance=180, startColor="#FFFFFFFF", endColor="#FFFFFF00")
particle("missionCollect", 32, 32, gleam, maxNumParticles=8, lifespan=1.6, lifespanVariance=0.5, emitterXVariance=46,
         emitterYVariance=34, emitAngleVariance=180, speed=8, startSize=5, endSize=22, endSizeVariance=8,
         endRotation=70, startColor="#FFFFFFE0", endColor="#FFE36A00", blendMode="add")
particle("DBChargingParticle", 32, 32, spark(), maxNumParticles=36, lifespan=0.5, lifespanVariance=0.2,
         emitterYVariance=9, emitAngle=180, emitAngleVariance=50, speed=90, speedVariance=40, startSize=14,
         startSizeVariance=5, endSize=2, startColor=WARM, endColor=FADED, blendMode="add")
particle("DBCollectParticle", 32, 32, spark(), maxNumParticles=60, lifespan=0.8, lifespanVariance=0.3,
         emitterXVariance=120, emitterYVariance=10, emitAngle=270, emitAngleVariance=30, speed=70, speedVariance=40,
         startSize=18, startSizeVariance=7, endSize=2, startColor=WARM, endColor=FADED, blendMode="add")
particle("AccountFireworks", 32, 32, gold_star, maxNumParticles=70, lifespan=1.3, lifespanVariance=0.3,
         emitAngleVariance=180, speed=330, speedVariance=80, radialAcceleration=-190, gravityY=130, startSize=34,
         startSizeVariance=10, endSize=12, endRotation=120, endRotationVariance=180, startColor="#FFFFFFFF",
         endColor="#FFFFFF60")
drop = path("M16 2Q27 17 24 24A9 9 0 0 1 8 24Q5 17 16 2Z", fill=fade("#FFFFFF", "#8FD9F5"))
particle("zivovoFlushA", 32, 32, drop, maxNumParticles=70, lifespan=0.9, lifespanVariance=0.3, emitAngle=270,
         emitAngleVariance=70, speed=300, speedVariance=110, gravityY=760, startSize=20, startSizeVariance=8, endSize=8,
         startColor="#FFFFFFFF", endColor="#6EC6F000")
splinter = polygon([(6, 8), (26, 12), (20, 25)], fill=fade("#FFC0A8", "#E8604A"))
particle("zivovoFlushB", 32, 32, splinter, maxNumParticles=46, lifespan=0.9, lifespanVariance=0.3,
         emitAngleVariance=180, speed=280, speedVariance=110, gravityY=620, startSize=18, startSizeVariance=8,
         endSize=10, endRotation=400, endRotationVariance=300, startColor="#FFFFFFFF", endColor="#FFFFFF00")
particle("zivovoExplode", 32, 32, coin, maxNumParticles=90, lifespan=1.3, lifespanVariance=0.3, emitAngle=270,
         emitAngleVariance=80, speed=420, speedVariance=170, gravityY=900, startSize=38, startSizeVariance=8,
         endSize=8, endRotation=300, endRotationVariance=260, startColor="#FFFFFFFF", endColor="#FFFFFF50")
particle("leprechaumFireworks", 32, 32, spark(), maxNumParticles=110, lifespan=0.8, lifespanVariance=0.2,
         emitAngleVariance=180, speed=210, speedVariance=50, gravityY=90, startSize=16, startSizeVariance=5, endSize=2,
         startColor="#E0FFB0FF", endColor="#3DAA4B00", blendMode="add")
particle("storeStar", 32, 32, gold_star, maxNumParticles=60, lifespan=0.5, lifespanVariance=0.15, emitAngleVariance=180,
         speed=230, speedVariance=80, startSize=22, startSizeVariance=8, endSize=4, endRotation=160,
         endRotationVariance=120, startColor="#FFFFFFFF", endColor="#FFFFFF00")
particle("classicbigwinchiprain", 32, 32, coin, maxNumParticles=70, lifespan=2.4, lifespanVariance=0.5,
         emitterXVariance=390, emitAngle=90, emitAngleVariance=8, speed=260, speedVariance=80, gravityY=300,
         startSize=36, startSizeVariance=12, endSize=36, endRotation=300, endRotationVariance=280,
         startColor="#FFFFFFFF", endColor="#FFFFFFFF")
particle("classicbigwinfireworks", 32, 32, spark(), maxNumParticles=220, lifespan=1.3, lifespanVariance=0.3,
         emitAngleVariance=180, speed=300, speedVariance=70, radialAcceleration=-110, gravityY=120, startSize=22,
         startSizeVariance=7, endSize=2, startColor="#FFB43CFF", endColor="#FF3A1E00", blendMode="add")
particle("classicbigwinsparkitem", 32, 32, gleam, maxNumParticles=30, lifespan=1.0, lifespanVariance=0.4,
         emitterXVariance=180, emitterYVariance=60, emitAngleVariance=180, speed=10, startSize=6, endSize=26,
         endSizeVariance=10, endRotation=80, startColor="#FFFFFFFF", endColor="#FFE36A00", blendMode="add")
particle("vipIconShine", 32, 32, gleam, maxNumParticles=5, lifespan=1.8, lifespanVariance=0.5, emitterXVariance=24,
         emitterYVariance=20, emitAngleVariance=180, speed=3, startSize=3, endSize=18, endSizeVariance=6,
         endRotation=50, startColor="#FFFFFFE0", endColor="#BFE8FF00", blendMode="add")
