"""The pictures of the promos that the host runs."""
from kit import *
from rooms.lobby._promenade import host, numbered

W, H = 596, 244


def shore(horizon, sand):
    return (rect(0, 0, W, H, fill=fade("#2E9FF0", SKY_PALE)) + cloud(110, horizon - 26, 190, 4) + cloud(500, horizon - 50, 150, 9) +
            rect(0, horizon, W, H, fill=fade("#2BA6D8", (0.3, "#8BE3E6"))) +
            path(f"M0 {sand}Q150 {sand - 22} 300 {sand - 4}T{W} {sand - 12}V{H + 9}H0Z", fill=fade("#FFF3CC", SAND_SHADE),
                 stroke=WHITE, stroke_width=5))


def sun(x, y, r):
    return group(sun_rays(0, 0, 85), at=(x, y), scale=r / 65) + host(x, y, r)


draw("promo/promo_zavi8Promo.jpg", W, H, shore(120, 176), sun(300, 84, 58), parasol(110, 226, 92), sandcastle(480, 226, 100),
     beach_ball(230, 206, 26), crab(356, 218, 64))
draw("promo/promo_zavi9Promo.jpg", W, H, rect(0, 0, W, H, fill=glow(lighter(VIP, 0.2), darker(VIP, 0.4), radius=0.7)),
     rays(W / 2, H / 2, 360, strength=0.4), die(222, 126, 118, [("y", 30), ("x", -32), ("z", -14)]),
     die(384, 122, 118, [("x", 90), ("y", -34), ("x", -30), ("z", 12)]), star(76, 80, 30, line=LINE), star(526, 168, 34, line=LINE))
draw("promo/promo_zavi11Promo.jpg", W, H, shore(130, 280), sun(470, 84, 52), sail(220, 212, 190, RED), sail(380, 180, 80, GOLD),
     numbered(76, 190, 36, "green", 7, -10), numbered(540, 204, 30, "orange", 21, 12))
