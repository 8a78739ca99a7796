#!/usr/bin/python3
"""The other screens of the game from their finished pieces, side by side: screens.png beside this file."""
import argparse

import room
from stage import HERE, Stage, load


def backdrop(stage):
    """The room, drawn as it stands while something lies over it."""
    room.scenery(stage)
    room.jackpot_bar(stage)
    room.rack(stage, room.BALLS, 39)
    for index in range(4):
        room.card(stage, index, room.BALLS)
    room.bottom_panel(stage, False)
    room.footer(stage)


def bingo(stage):
    backdrop(stage)
    top = 300
    stage.image("fitalinhadupla", 0, top - 40)
    stage.image("faixabingo", 0, top)
    widths = [(letter, stage.size(letter)[0]) for letter in "BINGO"]
    x = (768 - sum(width + 6 for _, width in widths)) / 2
    for i, (letter, width) in enumerate(widths):
        stage.image(letter, x, top + 20 + (-8, 6, -4, 8, -6)[i])
        x += width + 6
    for i, (x, y) in enumerate(((60, 290), (190, 520), (330, 270), (470, 530), (620, 280), (720, 500))):
        stage.image(f"estrela{i * 2 + 1:04}", x, y, centred=True)


def track(stage):
    stage.image("ceu_kart", -100, 80, scale=16, tall=1 / 16)
    for x in (0, 511):
        stage.image("mar_kart", x, 230)
    stage.image("ilha_bg", 120, 200)
    for i, name in enumerate(("stone_a", "top_b", "stone_c", "top_a")):
        stage.image(name, 40 + i * 210, 395, centred=True)
    stage.image("ground_gradient", -100, 430, scale=16, tall=1 / 16)
    stage.image("road", -120, 400)
    stage.image("linha_chegada", 560, 405)
    for x in (0, 511):
        stage.image("kart_foreground", x, 600)
    stage.quad(0, 700, 768, 400, "#5F1202")


def race(stage):
    track(stage)
    stage.image("checkpoint", 440, 270, scale=0.8)
    stage.image("checkpoint", 420, 360)
    stage.image("sombra_kart", 90, 548)
    stage.image("kart_full0003", 80, 380)
    stage.image("kart_color0003", 80, 380)
    stage.image("hud_up_display", 10, 90)
    stage.image("cronometro_kart", 26, 108)
    stage.text(":24", 120, 137, 44, "#FFFFFF")
    stage.image("path_mapinha", 192, 120)
    for i, x in enumerate((8, 89, 176, 254, 348)):
        stage.image("greendot_mapinha" if i < 2 else "reddot_mapinha", 192 + x, 142, centred=True)
    stage.image("capacete_mapinha", 192 + 120, 140, centred=True)
    stage.image("hud_up_display", 586, 90)
    stage.image("hud_up_fichas", 600, 116)
    stage.text("150", 696, 137, 40, "#FFFFFF")
    stage.image("hud_go", 9, 740)
    for i in range(5):
        stage.image(("pneu_stop_go", "pneu_stop_go", "pneu_stop_go", "x_stop_go", "pneu_move_go")[i], 33 + i * 98, 766)
        if i < 3:
            stage.image("slot_1", 33 + i * 98, 888)
    stage.image("botao_go_idle", 532, 758)
    stage.text("GO!", 637, 826, 70, "#FFFFFF", edge="#1D5E2A")
    stage.image("setanew_sk", 690, 700)


def choice(stage):
    track(stage)
    stage.image("flag_kart", 74, 130)
    stage.text("CHOOSE YOUR PRIZE!", 384, 183, 40, "#FFFFFF", edge="#7E0D12", width=500)
    for i, (colour, word, amount) in enumerate(
        (("red", "ALL COINS", "600"), ("green", "ALL CASH", "30"), ("yellow", "BOTH", "300 + 15"))):
        x = 20 + i * 246
        stage.image("board_escolher", x, 260)
        stage.image("select_kart_base", x + 13, 290, scale=0.5)
        stage.image("select_kart_color_over", x + 13, 290, scale=0.5)
        stage.text(word, x + 118, 445, 24, "#A6CDD3")
        stage.text(amount, x + 118, 485, 40, "#FFFFFF", width=190)
        stage.image("fichas_group", x + 83, 515)
        stage.image("botao_escolher", x + 23, 612)
        stage.text("CHOOSE", x + 118, 640, 28, "#FFFFFF", edge="#1D5E2A")
    stage.image("logo_kart_full", 384, 850, centred=True)


def store(stage):
    backdrop(stage)
    stage.image("bgstore", 0, 200)
    stage.image("btn_back_sk", 2, 100)
    for i, (icon, amount, price) in enumerate((("icficha", "12,000", "$ 4.99"), ("icficha", "30,000", "$ 9.99"),
                                               ("iccashim", "120", "$ 9.99"), ("iccashim", "300", "$ 19.99"))):
        y = 325 + i * 170
        stage.image("btbuy", 412, y)
        stage.image(icon, 412 + 60, y + 68, centred=True)
        stage.text(amount, 412 + 222, y + 38, 46, "#FFFFFF", edge="#1D5E2A", width=200)
        stage.text(f"{price}  BUY", 412 + 222, y + 92, 30, "#FFF3C4", width=200)


def notice(stage):
    backdrop(stage)
    stage.quad(0, 0, 768, 1024, "#000000", 0.55)
    stage.image("popupgenerico05", 384 - 232, 230, scale=0.75)
    stage.image("sconexao", 384, 340, centred=True)
    stage.text("Oops...", 384, 470, 46, "#D8322B")
    stage.text("Internet connection failed.", 384, 530, 24, "#412D1E", face="sans")
    stage.image("botao_escolher", 289, 610)
    stage.text("TRY AGAIN", 384, 638, 26, "#FFFFFF", edge="#1D5E2A")


SCREENS = [bingo, race, choice, store, notice]


def main():
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument("--only", choices=[screen.__name__ for screen in SCREENS])
    parser.add_argument("--out", default=str(HERE / "screens.png"))
    arguments = parser.parse_args()
    load()
    shown = [screen for screen in SCREENS if arguments.only in (None, screen.__name__)]
    sheet = Stage(778 * len(shown), 1024, 1)
    for i, screen in enumerate(shown):
        stage = Stage(768, 1024, 1)
        screen(stage)
        if screen is not notice:
            room.top_bar(stage)
        sheet.context.set_source_surface(stage.surface, i * 778, 0)
        sheet.context.paint()
    sheet.surface.write_to_png(arguments.out)


if __name__ == "__main__":
    main()
