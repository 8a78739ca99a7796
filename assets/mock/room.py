#!/usr/bin/python3
"""Puts the whole room together from the finished pieces, each where the game shows it: room.png beside this file.

    room.py [--state idle|extra|board] [--scale 2]

Places, sizes and text colours here are those of the running game; a piece that is not drawn yet is left out.
"""
import argparse

from stage import HERE, Stage, load

NUMBERS = [[3, 9, 14, 21, 25, 28, 37, 41, 44, 52, 58, 60, 71, 83, 88],
           [1, 7, 12, 18, 22, 30, 33, 39, 45, 47, 55, 63, 68, 77, 90],
           [5, 8, 15, 17, 24, 29, 36, 40, 43, 50, 56, 61, 70, 79, 85],
           [2, 10, 13, 19, 26, 27, 34, 42, 49, 53, 59, 66, 74, 81, 89]]
BALLS = [
    14, 71, 25, 36, 7, 58, 83, 41, 19, 63, 3, 90, 28, 52, 10, 77, 45, 21, 68, 33, 5, 88, 47, 12, 60, 30, 74, 9, 55, 85,
    24, 66, 1, 39
]
COLOURS = ["green", "orange", "blue", "yellow", "purple", "black"]

# the squares of the board in their order, in its own coordinates (its top lies at y 764, at 130 while it is open)
BOARD = [
    *((139 + 98 * i, 34) for i in (4, 5)), (692, 100), (694, 174), *((678 - 98 * i, 250) for i in range(7)), (74, 174),
    (76, 100), *((139 + 98 * i, 34) for i in range(4))
]
ICONS = [
    "inopower", "iextraball", "ibomb", "icashim", "ilinha2x", "inopower", "isquare", "imarker", "ishowcolor",
    "ifreeballs", "inopower", "ispecialball", "icartmarked", "iextraball", "ibonus", "inopower", "icashim"
]


def ball_colour(number):
    return COLOURS[(number - 1) // 15]


def scenery(stage, lift=0):
    stage.quad(0, 1058 - lift, 768, 1024, "#1183CD")
    stage.image("searoom", 0, 1058 - lift, scale=2)
    stage.quad(0, -lift, 768, 850, "#5FBFFD")
    stage.image("skyroom", 0, -lift, scale=2)
    stage.image("bgboardgame", 0, 1058 - lift - stage.size("bgboardgame")[1])


def board(stage):
    """The open board: squares with their icons, the pawn, the dice on their table."""
    for i, (x, y) in enumerate(BOARD):
        base = "boardbase2" if i == 12 else "boardbase1" if 2 <= i <= 11 else "boardbase3"
        stage.image(base, x, 130 + y, centred=True)
    for i in sorted(range(17), key=lambda i: BOARD[i][1]):
        x, y = BOARD[i][0], 130 + BOARD[i][1]
        if i == 6:
            stage.image("ipeao", x, y - 36, centred=True)
        else:
            stage.image("ishadow", x, y + 1, centred=True)
            stage.image("boardbasex" if ICONS[i] == "inopower" else ICONS[i], x, y - 32, scale=0.7, centred=True)
    stage.image("board", -40, 430)
    stage.image("dice_5", 290, 515, centred=True)
    stage.image("dice_3", 400, 515, centred=True)
    stage.text("8", 540, 515, 90, "#FFFFFF")


def top_bar(stage):
    stage.image("hud_bg_zavi", 0, 0)
    middle = 36
    stage.image("btmenu_zavi", 8, middle - stage.size("btmenu_zavi")[1] / 2)
    stage.image("hud_cashim", 90, middle - stage.size("hud_cashim")[1] / 2)
    stage.text("25", 218, middle - 1, 34, "#FFFFFF")
    stage.image("hud_ficha", 298, middle - stage.size("hud_ficha")[1] / 2)
    stage.text("12,480", 459, middle - 1, 34, "#FFFFFF")
    width, height = stage.size("btn_store_hud")
    stage.image("btn_store_hud", 760 - width, middle - height / 2)
    stage.text("STORE", 760 - width / 2, middle - 4, 34, "#FFFFFF", edge="#1D5E2A", width=width - 34)


def jackpot_bar(stage):
    strip = stage.size("barrasuperior")[0]
    left = 384 - (strip + stage.size("barravipoff")[0]) / 2
    stage.image("barrasuperior", left, 74)
    stage.image("barravipoff", left + strip, 74)
    for i, value in enumerate(("12", "150", "3,000")):
        stage.text(value, left + strip / 3 * i + strip / 3 * 0.62, 96, 24, "#FFFFFF")
    stage.text("30", left + strip + 100, 96, 24, "#FFFFFF")


def card(stage, index, marked):
    x, y = 16 + 412 * (index // 2), 124 + 153 * (index % 2)
    stage.quad(x, y + 14, 324, 139, "#19232A")
    stage.image("cartela1", x, y)
    for k, number in enumerate(NUMBERS[index]):
        column, row = k // 3, k % 3
        left, top = x + 2 + 65 * column, y + 22 + 45 * row
        on = number in marked
        stage.image("squareregular" if on else "squarebase", left, top)
        stage.text(str(number), left + 30, top + 19, 36, "#8194C9" if on else "#412D1E")


def rack(stage, balls, large):
    x, y = 384, 124
    high, width = stage.size("contextras1")[1], stage.size("contnormball")[0]
    stage.image("contnormball", x - width - 32, y + high - 5)
    stage.image("contnormball", x + width + 31, y + high - 4, mirrored=True)
    stage.image("contshowtball", x - stage.size("contshowtball")[0] / 2, y + high)
    for side in (-105, 105):
        stage.image("plusoff", x + side, y + 346, centred=True)
    stage.image("contextras1", x - stage.size("contextras1")[0] / 2, y, alpha=1 if large else 0.5)
    if large:
        for k in range(6):
            stage.image("contextraball", x - 2, y + high - 38 - 49 * k, centred=True)
    for i, number in enumerate(balls):
        row, slot = i // 12, (i % 12) >> 1
        place = (346 - 48 * slot) * (1 if i % 2 else -1)
        at = x + place, y + 393 + 50 - 48 * row
        name = ball_colour(number)
        stage.image(f"s{name}ball", *at, centred=True)
        stage.text(str(number), at[0], at[1], 24.6, "#444440" if name in ("blue", "yellow", "black") else "#FFFFFF")
    if large:
        stage.image(f"ex{ball_colour(large)}ball", x, y + 393, centred=True)
        stage.text(str(large), x, y + 391, 72, "#FFFFFF", edge="#10182C")
    else:
        stage.image("contballsun1", x, y + 393, centred=True)
        stage.image("contballsun2", x, y + 393, centred=True)
        stage.image("sunface1", x - 15, y + 383, centred=True)


def play_button(stage, word):
    group = 146
    stage.image("btbase", group + 116, 620)
    stage.image("btbase", group + 360, 620, mirrored=True)
    stage.image("btidleplay", group + 125, 603)
    if word == "PLAY":
        stage.text(word, group + 238, 645, 58, "#FFF3C4", edge="#8E1010")
        stage.text("HOLD FOR AUTO", group + 238, 685, 17, "#FFD9B0")
    else:
        stage.image("btdado", group + 136, 625)
        stage.text("ROLL", group + 268, 636, 34, "#FFF3C4", edge="#8E1010")
        stage.text("THE DICE", group + 268, 670, 28, "#FFF3C4", edge="#8E1010")


def bottom_panel(stage, extra):
    y = 620
    if extra:
        group = 188
        stage.image("btbase", group + 21, y)
        stage.image("btbase", group + 360, y, mirrored=True)
        stage.image("btidleend", group + 30, 603)
        stage.text("END", group + 79, 603 + 49, 40, "#FFFFFF", width=78)
        stage.image("btidleextra", group + 125, 603)
        stage.text("EXTRA", group + 238, 632, 40, "#FFFFFF", edge="#1D5E2A")
        stage.image("ficha57_sk", group + 125 + 66, 654, scale=0.75)
        stage.text("250", group + 125 + 116, 676, 36, "#FFFFFF", align="start", edge="#1D5E2A")
    else:
        play_button(stage, "PLAY")
    stage.quad(106, y + 62, 92, 15, "#112232")
    stage.quad(106, y + 62, 60, 15, "#FFCC41")
    stage.image("contpowerup", 8, y)
    stage.image("iextraball", 12, y - 2)
    stage.text("MORE", 152, y + 23, 20, "#A6CDD3")
    stage.text("BALLS", 152, y + 44, 20, "#A6CDD3")
    stage.image("contpayout", 560, y)
    stage.text("CHANGE BET", 660, y + 22, 22, "#A6CDD3", width=170)
    stage.text("1", 660, y + 56, 45, "#FFFFFF")
    stage.image("bthelp", 33, y + 94)
    stage.text("HELP", 108, y + 94 + 20, 28, "#FFFFFF")


def footer(stage):
    y = 926
    stage.image("lv_up_bottomhud_bg", 0, y)
    stage.image("lv_up_container", 8, y + 11)
    stage.text("LEVEL", 46, y + 34, 15, "#FFFFFF")
    stage.text("7", 46, y + 56, 30, "#FFFFFF")
    stage.text("Go up a level and win a bonus!", 210, y + 28, 17, "#FFFFFF", width=236)
    stage.image("lv_up_bar", 90, y + 50)
    stage.quad(93, y + 53, 150, 24, "#FFC52E")
    stage.image("bonus_collect_bt", 348, y + 6)
    stage.text("COLLECT", 414, y + 29, 18, "#FFFFFF", edge="#1D5E2A")
    stage.image("ficha_lvup_bottomhud", 362, y + 41, scale=0.8)
    stage.text("500", 432, y + 57, 26, "#FFFFFF", edge="#1D5E2A")
    stage.image("cross_bottomhud_bg", 424 + 66, y + 3, scale=0.8)
    stage.image("how_to_play", 500, y + 16)
    stage.text("How to play", 650, y + 40, 24, "#FFFFFF")


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("--state", choices=("idle", "extra", "board"), default="idle")
    parser.add_argument("--scale", type=float, default=1)
    parser.add_argument("--out", default=str(HERE / "room.png"))
    arguments = parser.parse_args()
    load()
    playing = arguments.state == "extra"
    stage = Stage(768, 1024, arguments.scale)
    if arguments.state == "board":
        scenery(stage, lift=634)
        board(stage)
        top_bar(stage)
        play_button(stage, "ROLL THE DICE")
        footer(stage)
        return stage.surface.write_to_png(arguments.out)
    scenery(stage)
    jackpot_bar(stage)
    rack(stage, BALLS if playing else [], 39 if playing else None)
    for index in range(4):
        card(stage, index, BALLS if playing else [])
    bottom_panel(stage, playing)
    top_bar(stage)
    footer(stage)
    stage.surface.write_to_png(arguments.out)


if __name__ == "__main__":
    main()
