#!/usr/bin/env python3
"""The backgrounds of whole screens: title, map, battle, recruiting, and a courier's page."""
import math, random
from scenery import *


def bg_title():
    art = Art(640, 1136)
    dice = random.Random(7)
    glow = glow_def(art)
    art.fill("M0 0H640V640H0z", grad(art, ((0, "#123149"), (0.45, "#24606c"), (0.75, "#d98a5e"), (1, "#ffcf87"))))
    art.fill(
        "".join(ellipse(dice.randint(10, 630), dice.randint(10, 260), dice.choice((1.2, 1.8, 2.4))) for _ in range(34)),
        "#fff3d9",
        opacity=0.7,
    )
    art.fill(ellipse(330, 548, 230), glow_def(art, "#ffe9b0", 0.8))
    art.fill(ellipse(330, 556, 74), "#fff0c4")
    for x, y, w in ((60, 420, 130), (450, 380, 150), (250, 452, 90), (540, 470, 110)):
        art.fill(round_rect(x, y, w, 13, 6.5) + round_rect(x + 26, y - 10, w * 0.5, 13, 6.5), "#ffd9a0", opacity=0.35)
    # far headland, sea, boats
    art.fill("M0 566Q60 520 128 536T250 570L640 572V520Q560 500 470 548T380 574H0z", "#3f6f7a")
    art.fill(curve("470,552! 476,490! 490,490! 496,552!"), "#e8d9c0")
    art.fill("M474 476h18v16h-18z", "#ffe08a")
    art.fill("M470 478l13-14 13 14z", "#b23f2e")
    art.fill(ellipse(483, 484, 46), glow)
    art.fill("M0 570H640V820H0z", grad(art, ((0, "#e8a56c"), (0.18, "#4f8a8c"), (1, "#174a58"))))
    art.stroke(
        "".join(f"M{330-w} {580+i*13}h{2*w-dice.randint(0, 30)}" for i, w in enumerate((70, 54, 62, 40, 48, 30, 36, 20))),
        "#ffe2a6",
        5,
        opacity=0.75,
    )
    boat(art, 224, 618, 0.7, "#7a3a44", glow)
    boat(art, 420, 596, 0.5, "#35586f", glow)
    boat(art, 300, 664, 1, "#8a4a3c", glow)
    # the town on both sides, the most distant rows first
    for row, (y0, size, dim) in enumerate(((610, 50, 0.55), (676, 64, 0.32), (752, 80, 0.12), (846, 100, 0))):
        for side in (0, 1):
            reach = (206, 196, 178, 138)[row]
            x = -18
            while x < reach:
                w = size * dice.uniform(0.8, 1.15)
                rise = (1 - (x + 18) / (reach + 30)) * (150 - row * 14)
                h = size * dice.uniform(1.25, 1.9)
                left = x if side == 0 else 640 - x - w
                y = y0 - rise + 40
                art.fill(f"M{num(round(left-3))} {round(y)}h{round(w+6)}V{y0+90}h{-round(w+6)}z", mix("#1f5560", "#123a46", dim))
                house(art, dice, left, y, w, h, dim, shop=row == 3)
                x += w * 0.94
    # the lane
    art.fill("M0 856Q90 850 168 822Q300 776 472 822Q560 850 640 856V1136H0z", "#3a5560")
    art.fill("M168 822Q300 776 472 822L640 1010V1136H0V1000z", "#6f6b70")
    art.fill("M196 828Q310 790 446 828L640 1066V1136H0V1050z", "#8b7f78")
    stones = "".join(
        f"M{round(320+(across-.5)*(280+dy*520))} {round(836+dy*300)}h{round(26+dy*34)}"
        for dy in (0.06, 0.14, 0.24, 0.36, 0.5, 0.66, 0.84, 0.97)
        for across in [(i + dice.uniform(0.1, 0.5)) / 6 for i in range(6)]
    )
    art.stroke(stones, "#766b69", 8, opacity=0.8)
    art.fill("M150 900Q320 860 500 910L560 1136H80z", "#ffd08a", opacity=0.12)
    for x, y, scale in ((84, 880, 1.15), (566, 872, 1.1)):
        art.stroke(f"M{x} {y+60}V{y-96}q0-18 {18 if x<300 else -18}-18", "#17303c", 9)
        lantern(art, x + (18 if x < 300 else -18), y - 92, 1.3 * scale, GLOW, glow)
    for x, y, radius in ((30, 968, 44), (612, 960, 50), (-6, 1010, 40)):
        bush(art, x, y, radius, "#2f6f5a")
        bush(art, x + 14, y + 4, radius * 0.6, "#43906a")
    garland(art, -10, 380, 650, 330, 66, 9, 1.15, glow)
    art.save(f"{HERE}/bg-title.svg")


ROAD = "-30,992 130,966 340,956 510,932 588,870 530,812 360,800 180,790 74,732 116,668 290,650 470,640 584,584 536,514 360,500 180,490 72,428 126,362 300,350 476,338 576,284 520,222 350,206 190,198 96,146 170,96 330,70"


def bg_map():
    art = Art(640, 1136)
    dice = random.Random(21)
    glow = glow_def(art)
    road = curve(ROAD, closed=False, smoothness=0.4)
    art.fill("M0 0H640V1136H0z", grad(art, ((0, "#4a8f86"), (0.5, "#2c7274"), (1, "#1c5560"))))
    for x, y, w in (
        (320, 270, 250),
        (130, 560, 190),
        (520, 430, 180),
        (300, 720, 260),
        (470, 880, 220),
        (140, 880, 170),
        (90, 290, 130),
        (560, 120, 150),
    ):
        art.fill(ellipse(x, y, w, w * 0.2), "#5aa58a", opacity=0.28)
    art.fill("M0 1012Q160 992 330 1004T640 968V1136H0z", "#6f6a66")
    art.fill("M0 1026Q160 1006 330 1018T640 982V1136H0z", "#23687a")
    art.stroke("M60 1060h60M180 1042h40M420 1040h70M540 1018h50M300 1074h60", "#7fc4c8", 5, opacity=0.6)

    def row(y, xs, low=46, high=70, dim=0):
        for x in xs:
            w = dice.randint(low, high)
            house(art, dice, x, y + dice.randint(-5, 5), w, dice.randint(48, 74), dim, shop=dice.random() < 0.3)

    def trees(places):
        for x, y, size in places:
            art.fill(ellipse(x, y + 2, size * 1.05, size * 0.28), "#123a46", opacity=0.3)
            bush(art, x, y, size, "#2a7358")
            bush(art, x - size * 0.2, y - size * 0.22, size * 0.55, "#46976a")

    trees(((560, 172, 26), (30, 122, 30), (450, 168, 20)))
    row(168, (226, 300, 372), dim=0.18)
    row(312, (8, 78), dim=0.1)
    trees(((620, 372, 30),))
    art.stroke(road, "#123f4a", 54, transform="translate(0 17)")
    art.stroke(road, "#1b4f5a", 54, transform="translate(0 11)")
    art.stroke(road, "#a5836a", 54)
    art.stroke(road, "#e3c197", 43)
    art.stroke(road, "#f3d9b0", 25, opacity=0.55)
    art.stroke(road, "#c79f78", 5, stroke_dasharray="16 22", opacity=0.7)
    for x, y, h in ((148, 236, 90), (494, 384, 80), (118, 384, 78), (486, 538, 80), (344, 690, 82), (140, 690, 84), (356, 842, 92)):
        art.fill(f"M{x} {y}h34l8 {h}h-50z", "#8d7a74")
        art.stroke("".join(f"M{x-i*8/h*11+3:.0f} {y+6+i*11}h{28+i*16/h*11:.0f}" for i in range(h // 11)), "#c9b09a", 5)
        art.stroke(f"M{x-2} {y}l-8 {h}M{x+36} {y}l8 {h}", "#5d5560", 5)
    row(300, (196, 268, 340, 408), dim=0.1)
    row(452, (214, 292, 412))
    row(456, (574,))
    row(604, (26, 150, 226, 362))
    trees(((320, 606, 26), (440, 604, 22), (370, 456, 24)))
    row(752, (200, 270, 404, 476))
    row(756, (566,))
    trees(((60, 810, 22),))
    row(910, (24, 98, 214, 290, 424))
    trees(((180, 912, 24), (492, 912, 22), (618, 1000, 24)))
    for x, y in ((262, 240), (470, 376), (140, 536), (408, 686), (230, 836), (560, 984), (40, 780)):
        art.stroke(f"M{x} {y}v-44", "#17303c", 5)
        lantern(art, x, y - 50, 0.85, GLOW, glow)
    art.fill("M342 606V500H390V606z", "#8a6f78")
    art.fill("M374 606V500H390V606z", "#5f4a63")
    art.fill("M334 502L366 452L398 502z", "#6b3440")
    art.fill("M366 452L398 502H372z", "#4a2238")
    art.fill("M352 540V522a14 14 0 0 1 28 0V540z", "#ffd27a")
    art.fill("M358 536q0-14 8-14t8 14z", "#b4752a")
    art.fill("M358 606v-22a8 8 0 0 1 16 0v22z", "#143643")
    art.fill(ellipse(366, 528, 40), glow)
    boat(art, 560, 1030, 0.7, "#8a4a3c", glow)
    art.save(f"{HERE}/bg-map.svg")


def bg_battle():
    """a quay at night; the board covers everything below y = 420"""
    art = Art(640, 1136)
    dice = random.Random(5)
    glow = glow_def(art)
    art.fill("M0 0H640V420H0z", grad(art, ((0, "#173a50"), (0.6, "#3a7f84"), (1, "#e0a070"))))
    art.fill(ellipse(474, 190, 150), glow_def(art, "#ffe9b0", 0.7))
    art.fill(ellipse(474, 190, 44), "#fff0c4")
    x = -30
    while x < 660:
        w = dice.randint(52, 76)
        house(art, dice, x, 330, w, dice.randint(90, 150), 0.5)
        x += w * 0.96
    x = -20
    while x < 200:
        w = dice.randint(78, 96)
        house(art, dice, x, 350, w, dice.randint(130, 180), 0.1, shop=44)
        x += w * 1.02
    x = 660
    while x > 470:
        w = dice.randint(78, 96)
        x -= w * 1.02
        house(art, dice, x, 350, w, dice.randint(120, 170), 0.1, shop=44)
    art.fill("M0 348H640V440H0z", "#7a6d6c")
    art.fill("M0 348H640V356H0z", "#a08d82")
    art.stroke("".join(f"M{dice.randint(-10, 620)} {y}h{dice.randint(30, 60)}" for y in (372, 390, 408) for _ in range(6)), "#685d62", 6)
    art.fill("M0 420H640V1136H0z", grad(art, ((0, "#1a4a57"), (1, NIGHT))))
    garland(art, -10, 96, 650, 110, 44, 8, 1, glow)
    art.save(f"{HERE}/bg-battle.svg")


def rays(art, cx, cy, colour, count=18, opacity=0.5):
    art.fill(
        "".join(
            f"M{cx} {cy}L{cx+1300*math.cos((i+.3)*2*math.pi/count):.0f} {cy+1300*math.sin((i+.3)*2*math.pi/count):.0f}L{cx+1300*math.cos((i+.8)*2*math.pi/count):.0f} {cy+1300*math.sin((i+.8)*2*math.pi/count):.0f}z"
            for i in range(count)
        ),
        colour,
        opacity=opacity,
    )


def bg_recruit():
    art = Art(640, 1136)
    dice = random.Random(12)
    glow = glow_def(art)
    art.fill("M0 0H640V1136H0z", grad(art, ((0, "#1d2550"), (0.45, "#5a3f78"), (0.72, "#b4607a"), (1, "#3a2c50"))))
    art.fill(
        "".join(ellipse(dice.randint(10, 630), dice.randint(90, 420), dice.choice((1.3, 2, 2.6))) for _ in range(40)),
        "#fff3d9",
        opacity=0.75,
    )
    x = -20
    while x < 650:
        w = dice.randint(60, 84)
        house(art, dice, x, 700, w, dice.randint(120, 210), 0.45)
        x += w * 0.95
    for x in (-34, 66, 500, 596):
        house(art, dice, x, 760, 100, dice.randint(190, 250), 0.05, shop=50)
    art.fill("M0 752H640V1136H0z", "#3d2f56")
    art.fill("M130 752H510L640 1010V1136H0V1010z", "#554066")
    art.fill(ellipse(320, 560, 330), glow_def(art, "#ffc86a", 0.75))
    places = []
    while len(places) < 16:
        x, y = dice.randint(*((10, 200), (440, 630))[len(places) % 2]), dice.randint(110, 560)
        if all(math.hypot(x - other_x, y - other_y) > 64 for other_x, other_y in places):
            places.append((x, y))
    for x, y in places:
        lantern(art, x, y, dice.uniform(0.5, 1.25), dice.choice((LANTERN, "#ef5a45", GLOW)), glow)
    art.save(f"{HERE}/bg-recruit.svg")


def bg_courier():
    """The background of a courier's page: the colour of their pieces, with rays and stars."""
    for family, (deep, mid, ray, star, glow) in dict(
        purple=("#2c2460", "#6a45ac", "#8f63d6", SHADES["purple"][1], "#e6ccff"),
        red=("#4a1526", "#b8403a", "#df6a4f", SHADES["red"][1], "#ffd9b0"),
        blue=("#122c5c", "#2b73b8", "#4f9be0", SHADES["blue"][1], "#cdeaff"),
        green=("#103c34", "#2f8453", "#55ab6c", SHADES["green"][1], "#dcf7c4"),
        yellow=("#4e2c17", "#c0811f", "#e0a83a", SHADES["yellow"][1], "#fff0b8"),
    ).items():
        art = Art(640, 1136)
        art.fill("M0 0H640V1136H0z", grad(art, ((0, deep), (0.5, mid), (1, deep))))
        rays(art, 320, 340, ray, 14, 0.3)
        for i in range(15):
            x, y = 40 + (i % 5) * 140 + (i // 5 % 2) * 70, 130 + (i // 5) * 170
            art.fill(round_polygon(star_points(x, y, 26, 5, 0.58), 5), star, opacity=0.16)
        art.fill(ellipse(320, 350, 270), glow_def(art, glow, 0.5))
        art.save(f"{HERE}/bg-courier-{family}.svg")


if __name__ == "__main__":
    for draw in (bg_title, bg_map, bg_battle, bg_recruit, bg_courier):
        draw()
