"""The signs of the VIP club that many screens show: gems, seals, padlocks, and the star that it all is paid in."""
from rooms.vip._club import *

for level, lock in enumerate(("ametista", "topazio", "esmeralda", "opal"), 1):
    draw(f"gem{level}", 130, 120, gem(level, 65, 60, 58))
    draw(f"gauge-{level}gemG_sk", 70, 70, gem(level, 35, 35, 33))
    draw(f"{lock}_lock_sk", 110, 130, padlock(110, 130, gem(level, 0, 0, 32)))
    draw(f"vipjack{level}_sk", 120, 110, seal(60, 50, 49), star_row(level, 60, 93, 16, 27))

draw("vip_star", 40, 38, star(20, 20.5, 20, line=2))
draw("vipseal_sk", 120, 120, seal(60, 60, 59))
draw("vipseal2_sk", 120, 120, seal(60, 60, 59, "#C3CDDC", TONES[0]))
draw("viplock_sk", 100, 120, padlock(100, 120, circle(0, 0, 27, fill=VIP, stroke=INK, stroke_width=2) + star(0, 1, 23)))
draw("vippass_sk", 240, 160, poster(0, 0, 240, 160, VIP, seal(70, 80, 52), star_row(3, 172, 58, 16, 32),
                                    groove(132, 88, 80, 14), groove(132, 108, 56, 14)))

GLINT = circle(16, 16, 9, fill=glow("#FFFFFFC0", "#FFFFFF00")) + twinkle(16, 16, 16)
SPARK = circle(16, 16, 16, fill=glow(WHITE, (0.25, "#FFFFFFE0"), (0.5, "#FFFFFF48"), "#FFFFFF00"))
for name, (colour, _) in zip(JEWELS[:3], GEMS):
    particle(name, 32, 32, GLINT, maxNumParticles=14, lifespan=0.9, lifespanVariance=0.3, emitterXVariance=34,
             emitterYVariance=30, emitAngleVariance=180, speed=16, startSize=24, startSizeVariance=8, endSize=2,
             endRotation=90, startColor=lighter(colour, 0.6) + "FF", endColor=colour + "00")
particle("vip_star_glimmer", 32, 32, star(16, 17, 15), maxNumParticles=34, lifespan=0.9, lifespanVariance=0.3,
         emitterXVariance=80, emitterYVariance=24, emitAngle=270, emitAngleVariance=24, speed=150, speedVariance=60,
         startSize=26, startSizeVariance=8, endSize=6, endRotation=160, startColor="#FFFFFFFF", endColor="#FFFFFF00")
particle("vipRiseBarShine", 32, 32, GLINT, maxNumParticles=36, lifespan=0.5, lifespanVariance=0.2, emitterYVariance=10,
         emitAngle=180, emitAngleVariance=70, speed=90, speedVariance=40, startSize=28, startSizeVariance=8, endSize=4,
         startColor="#FFF3A0FF", endColor="#FFB43C00")

# a new level
particle("vipLvUpComet", 32, 32, SPARK, maxNumParticles=40, lifespan=0.15, speed=10, emitAngleVariance=180, startSize=70,
         endSize=30, startColor="#FFF3C0FF", endColor="#FFB43C00", blendMode="add")
particle("vipLvUpCometTrail", 32, 32, GLINT, maxNumParticles=120, lifespan=0.55, lifespanVariance=0.2, speed=30,
         emitAngleVariance=180, gravityY=80, startSize=26, endSize=2, startColor="#FFE27AFF", endColor="#F5822000")
particle("vipLvUpFireworks", 32, 32, GLINT, maxNumParticles=260, lifespan=0.8, lifespanVariance=0.2, speed=260,
         speedVariance=110, emitAngleVariance=180, radialAcceleration=-200, gravityY=90, startSize=30,
         startSizeVariance=10, endSize=4, startColor="#FFE27AFF", endColor="#FF7ADC00")
particle("vipLvUpStarflux", 32, 32, star(16, 17, 15), maxNumParticles=44, lifespan=1.1, lifespanVariance=0.3,
         emitterXVariance=40, emitAngle=90, emitAngleVariance=40, speed=90, speedVariance=40, gravityY=160, startSize=26,
         startSizeVariance=8, endSize=6, endRotation=200, startColor="#FFFFFFFF", endColor="#FFFFFF00")
particle("vipLvUpConfeti", 32, 32, rect(8, 11, 16, 10, 2, fill=WHITE), maxNumParticles=130, lifespan=3,
         lifespanVariance=0.6, emitterXVariance=500, emitAngle=90, emitAngleVariance=24, speed=190, speedVariance=70,
         gravityY=40, startSize=30, startSizeVariance=8, endSize=24, endRotation=500, endRotationVariance=500,
         startColor="#FFB0D0FF", startColorVariance="#40808000", endColor="#FFD060A0")
