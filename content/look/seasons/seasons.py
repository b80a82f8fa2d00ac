#!/usr/bin/env python3
"""The decoration of a season: the title screen, what hangs from the map's header and lies on its footer, and what drifts through the air.

Files: SEASON-title (640 x 1136), -rim, -foot, and -bit-1 and -2, which fly.
"""
import os, sys

sys.path.insert(0, os.path.dirname(os.path.dirname(os.path.abspath(__file__))) + "/places")
from rooms import *
from titles import lane

HERE = os.path.dirname(os.path.abspath(__file__))

# Light, sky from above, water (far, near), lane with its edge and joints, plants
SEASONS = dict(
    winter=("snow", ("#141c46", "#2b4a86", "#8a9ccc", "#f0c4b4"), ("#c9b4cc", "#46689e"), ("#7389ad", "#e4f0fb", "#dcebf9")),
    spring=("rose", ("#39508a", "#9a78b4", "#f7a4ae", "#ffdcb4"), ("#f7b9b0", "#3f7f98"), ("#a9899a", "#ffdbe2", "#ffc7d4")),
    summer=("night", ("#0a1a40", "#1a4672", "#8a5c8c", "#ff9f74"), ("#e08a7c", "#133f5c"), ("#5f6474", "#8f8690", "#7f7a86")),
    autumn=("gold", ("#3f2a4c", "#9c4a4c", "#ee8a3c", "#ffd682"), ("#ffbf70", "#5c4a5c"), ("#94736a", "#e9b27a", "#d9924e")),
)


def crown(art, x, y, r, colour, light, h=1.2):
    """A tree in its own colours, whatever the light."""
    mul = art.mul
    art.mul = (0.94, 0.9, 0.92)
    art.tree(x, y, r, colour, light, h=h)
    art.mul = mul


def paper_light(art, x, y, scale, dim=0):
    """A flying lantern."""
    art.fill(ellipse(x, y, 34 * scale), art.glow)
    art.fill(
        f"M{whole(x-9*scale)} {whole(y-13*scale)}q{whole(9*scale)} {whole(-7*scale)} {whole(18*scale)} 0l{whole(-3*scale)} {whole(24*scale)}h{whole(-12*scale)}z",
        mix("#ffb45a", "#1a4672", dim),
    )
    art.fill(ellipse(x, y + 6 * scale, 5 * scale, 4 * scale), "#fff0b8")


def title(name):
    light, sky, water, (ground, edge, joint) = SEASONS[name]
    art = Place(light, 11)
    art.most = 50000  # a whole town
    snow = name == "winter"
    art.sky(((0, sky[0]), (0.42, sky[1]), (0.78, sky[2]), (1, sky[3])), 640)
    art.stars(40 if name in ("winter", "summer") else 18, 300, 0.7)
    if snow:
        art.aurora(((250, 150, "#62e6b4"), (350, 120, "#b58af5")), 0.34)
    art.sun(330, 552, 76, "#fff2d0", "#ffe6b0", 0.85, 3.1)
    art.clouds(
        ((50, 400, 170), (440, 350, 180), (240, 450, 110)),
        dict(winter="#e6ecff", spring="#ffe0e6", summer="#ffb48c", autumn="#ffd08a")[name],
        0.4,
    )
    if name == "summer":
        [art.firework(*spot) for spot in ((120, 330, 58, "#ffcf6a"), (522, 300, 66, "#ff9a8a"), (420, 396, 34, "#8fe6c8", 10))]
    art.ridge("-20,560 60,536 150,540 250,572", "#5a8a8c", 600, dim=0.4)
    art.lighthouse(470, 566, 78, 0.15)
    art.water(566, 300, *water, 22, mid=330, colour="#fff0cc", opacity=0.7)
    if snow:
        art.fill(
            "".join(
                f"M{x} {y}q{w/2:g} -9 {w} 0q{-w/2:g} 12 {-w} 0z"
                for x, y, w in ((210, 640, 90), (350, 668, 120), (250, 706, 150), (380, 610, 60))
            ),
            "#e6f1fb",
            opacity=0.85,
        )
    art.boat(224, 626, 0.7, "#7a3a44", dim=0.1)
    art.boat(420, 600, 0.5, dim=0.25)
    art.boat(300, 676, 0.95, "#a4483e")
    # The town on both sides, the most distant rows first
    for y, size, dim, reach in ((604, 52, 0.5, 200), (676, 66, 0.28, 186), (752, 82, 0.12, 168), (846, 102, 0, 130)):
        for side in (0, 1):
            x = -18
            while x < reach:
                w = size * art.dice.uniform(0.84, 1.14)
                foot = y + 40 - (1 - (x + 18) / (reach + 30)) * 130
                left = x if side == 0 else 640 - x - w
                art.paint(box(left - 3, foot, w + 6, y + 90 - foot), "#4f7f80" if not snow else "#9dbce2", dim)
                art.home(left, foot, w, size * art.dice.uniform(1.2, 1.8), dim, snow=snow, shop=46 if dim == 0 else 0)
                if name in ("spring", "autumn") and art.dice.random() < 0.62:
                    crown(art, left + w * 0.94, foot + 8, size * 0.34, *BLOOM[name][int(art.dice.random() * len(BLOOM[name]))])
                if snow and art.dice.random() < 0.4:
                    art.pine(left + w * 0.94, foot + 8, size * 0.95, snow=True, dim=dim)
                x += w * 0.96
    if snow:
        art.fill("M0 846Q90 842 168 818Q300 776 472 818Q560 842 640 846V1136H0z", "#9dbce2")
    else:
        art.paint(
            "M0 846Q90 842 168 818Q300 776 472 818Q560 842 640 846V1136H0z",
            dict(spring="#7fb08c", summer="#4f7f80", autumn="#c98f58")[name],
        )
    if snow:
        lane(art, 86, 262, ground, edge, joint)
    else:
        art.fill("M168 822Q300 780 472 822L640 1010V1136H0V1000z", mix(ground, edge, 0.35))
        art.fill("M196 830Q310 792 446 830L626 1136H14z", ground)
        art.stroke(
            "".join(
                f"M{whole(320+(across-.5)*(270+dy*430))} {whole(838+dy*296)}h{whole(24+dy*34)}"
                for dy in (0.06, 0.14, 0.24, 0.36, 0.5, 0.66, 0.84)
                for across in [(i + art.dice.uniform(0.1, 0.5)) / 6 for i in range(6)]
            ),
            mix(ground, joint, 0.4),
            8,
            opacity=0.8,
        )
    for x, side in ((84, 1), (566, -1)):
        art.lamp(x, 940, 166, 1.15, side)
    FRONT[name](art)
    art.garland(-10, 372, 650, 326, 64, 9, 1.15)
    if name == "summer":
        art.garland(-10, 300, 650, 392, 70, 10, 0.95)
    art.save(f"{HERE}/{name}-title.svg")


BLOOM = dict(
    spring=(("#f28fb0", "#ffd0dc"), ("#f7a8c0", "#ffe3ea"), ("#e884aa", "#ffc4d6")),
    autumn=(("#e8622c", "#ffab4a"), ("#f29a2e", "#ffd25a"), ("#c9423a", "#f2843c")),
)


def winter(art):
    for x, y, h in ((20, 1000, 240), (624, 1010, 260), (-4, 1110, 190), (566, 1120, 120)):
        art.pine(x, y, h, snow=True)
    art.snowy("M-10 1136V1066Q60 1030 130 1066T240 1136z")
    art.snowy("M650 1136V1056Q580 1034 510 1074T420 1136z")
    art.fill(
        "".join(ellipse(art.dice.randint(4, 636), art.dice.randint(60, 1110), art.dice.choice((2, 3, 4.4))) for _ in range(84)),
        "#fff",
        opacity=0.85,
    )


def petals(art, colour, count=70, y=(360, 1120)):
    art.fill(
        "".join(
            f"M{x} {y}q{half_w} {-height} {half_w*2} 0q{-half_w} {height} {-half_w*2} 0z"
            for x, y, half_w, height in (
                (art.dice.randint(4, 630), art.dice.randint(*y), art.dice.choice((4, 6, 7)), art.dice.choice((5, 7))) for _ in range(count)
            )
        ),
        colour,
        opacity=0.9,
    )


def spring(art):
    for x, y, r in ((2, 960, 104), (640, 950, 112)):
        crown(art, x, y, r, "#f28fb0", "#ffd3df", 1.3)
    for x, r in ((30, 60), (610, 66)):
        art.bush(x, 1100, r, "#5fa878", "#a9d98a")
    petals(art, "#ffdbe5")


def summer(art):
    for x, y, scale in (
        (60, 250, 0.8),
        (150, 420, 0.6),
        (230, 330, 0.5),
        (300, 230, 0.9),
        (390, 480, 0.5),
        (470, 190, 0.7),
        (560, 440, 0.8),
        (610, 250, 0.6),
        (350, 330, 0.6),
        (240, 510, 0.45),
        (190, 200, 0.5),
        (520, 520, 0.5),
    ):
        paper_light(art, x, y, scale)
    for x, r in ((20, 66), (618, 70)):
        art.bush(x, 1010, r, "#3f9468", "#7fc07a")
    for x, w, colour in ((-34, 128, "#ef5a45"), (546, 128, "#2f8a8c")):
        art.awning(x, 1010, w, 66, colour)


def autumn(art):
    for x, y, r, tone in ((0, 960, 106, 0), (640, 950, 112, 1)):
        crown(art, x, y, r, *BLOOM["autumn"][tone], 1.3)
    art.crates(20, 1066, 1.2, count=3)
    art.crates(540, 1060, 1.2, count=2)
    for x, y, scale in ((120, 1070, 1), (154, 1078, 0.7), (520, 1072, 1)):
        art.paint(
            ellipse(x - 12 * scale, y - 16 * scale, 13 * scale, 16 * scale)
            + ellipse(x + 12 * scale, y - 16 * scale, 13 * scale, 16 * scale),
            "#e8702c",
        )
        art.paint(ellipse(x, y - 16 * scale, 13 * scale, 17 * scale), "#ffa23e")
        art.paint(box(x - 3 * scale, y - 40 * scale, 6 * scale, 10 * scale), "#4f8a4a")
    petals(art, "#ffc04a", 40)
    petals(art, "#e8622c", 34)


FRONT = dict(winter=winter, spring=spring, summer=summer, autumn=autumn)


# ---- the home map: what hangs from the header (its upper edge is hidden) and lies on the footer ----
def needles(art, x1, y1, x2, y2, colour, w=7, length=17, count=13):
    """A conifer branch, seen from below."""
    angle = math.atan2(y2 - y1, x2 - x1)
    art.stroke(f"M{whole(x1)} {whole(y1)}L{whole(x2)} {whole(y2)}", "#7a5540", w * 0.8)
    art.stroke(
        "".join(
            f"M{whole(x1+(x2-x1)*t)} {whole(y1+(y2-y1)*t)}l{whole(length*(1.15-t*.5)*math.cos(angle+spread))} {whole(length*(1.15-t*.5)*math.sin(angle+spread))}"
            for t in [i / count for i in range(count + 1)]
            for spread in (-0.9, 0.9)
        ),
        colour,
        w,
    )


def leaf(art, x, y, r, colour, turn, vein=None):
    points = move("0,-1! .34,-.46 .92,-.56! .62,-.08 .8,.4! .26,.38 0,.62 -.26,.38 -.8,.4! -.62,-.08 -.92,-.56! -.34,-.46", x, y, r, turn)
    art.fill(curve(points), colour)
    if vein:
        t = math.radians(turn)
        art.stroke(
            f"M{num(x-math.sin(t)*r*.95)} {num(y+math.cos(t)*r*.95)}L{num(x+math.sin(t)*r*.6)} {num(y-math.cos(t)*r*.6)}", vein, r * 0.12
        )


def blossom(art, x, y, r, colour="#ffc4d6", heart="#e8628c", turn=0):
    art.fill(
        "".join(
            ellipse(x + r * 0.56 * math.cos(t + turn), y + r * 0.56 * math.sin(t + turn), r * 0.46)
            for t in [i * 2 * math.pi / 5 for i in range(5)]
        ),
        colour,
    )
    art.fill(ellipse(x, y, r * 0.24), heart)


def rim(name):
    art = Scene("night", 5, 640, 190)
    if name == "winter":
        for x1, y1, x2, y2 in ((-10, 30, 120, 118), (-10, 10, 210, 60), (650, 30, 520, 120), (650, 10, 410, 62)):
            needles(art, x1, y1, x2, y2, "#2f7f78", 8, 30, 12)
        path = "M0 0H640V24"
        x = 640
        while x > 0:
            w = art.dice.randint(26, 52)
            path += f"q{-w/2:g} {art.dice.randint(16, 34)} {-w} 0"
            x -= w
        art.fill(path + "V0z", "#c3dbf4")
        art.fill(path.replace("V24", "V15") + "V0z", "#ffffff")
        art.fill(
            "".join(
                polygon((x - 5, 24), (x + 5, 24), (x, 24 + h))
                for x, h in ((58, 44), (76, 26), (168, 36), (262, 54), (282, 30), (366, 38), (452, 52), (470, 28), (560, 42))
            ),
            "#dff0fc",
        )
        for x, y in ((64, 82), (150, 54), (560, 92), (476, 58)):
            art.lamp_bulb(x, y + 18, 0.9, ("#ef5a45", GLOW)[x % 2])
    if name == "spring":
        for side in (1, -1):
            placed = lambda x: x if side > 0 else 640 - x
            art.stroke(
                f"M{placed(-10)} 20Q{placed(90)} 30 {placed(150)} 84M{placed(60)} 34Q{placed(150)} 24 {placed(236)} 52M{placed(-10)} 40Q{placed(30)} 80 {placed(44)} 146M{placed(120)} 62q{20*side} 36 {16*side} 64",
                "#7a5560",
                8,
            )
            for x, y, r in (
                (20, 30, 26),
                (62, 40, 24),
                (96, 56, 26),
                (128, 74, 22),
                (152, 92, 20),
                (140, 128, 17),
                (120, 30, 22),
                (164, 32, 22),
                (204, 44, 20),
                (238, 56, 16),
                (30, 74, 24),
                (42, 112, 21),
                (46, 150, 17),
                (4, 62, 20),
                (84, 20, 20),
            ):
                blossom(art, placed(x), y, r, art.dice.choice(("#ffc4d6", "#ffdce6", "#f7a4bf")), turn=x)
    if name == "summer":
        art.garland(-10, 16, 330, 10, 40, 6, 1.25)
        art.garland(310, 10, 650, 16, 40, 6, 1.25)
        art.garland(-10, 60, 130, 4, 34, 3, 0.9)
        art.garland(510, 4, 650, 60, 34, 3, 0.9)
    if name == "autumn":
        art.stroke("M-10 14Q160 78 322 12Q480 78 650 14", "#7a5540", 7)
        count = 34
        for i in range(count):
            t = i / (count - 1) * 2
            part = t % 1 if t < 2 else 1
            x = t * 322 if t < 2 else 650
            y = 14 + 2 * part * (1 - part) * 62
            leaf(
                art,
                x + art.dice.randint(-6, 6),
                y + art.dice.randint(6, 22),
                art.dice.randint(20, 30),
                art.dice.choice(("#e8622c", "#f29a2e", "#ffc23e", "#c9423a")),
                art.dice.randint(120, 240),
                "#8a3a2c",
            )
        for x in (0, 640):
            for dx, y, r in ((14, 60, 34), (36, 92, 27), (10, 116, 26), (54, 54, 28), (8, 22, 34)):
                leaf(art, abs(x - dx), y, r, art.dice.choice(("#e8622c", "#f29a2e", "#c9423a")), art.dice.randint(130, 230), "#8a3a2c")
    art.save(f"{HERE}/{name}-rim.svg")


def foot(name):
    art = Scene("night", 9, 640, 120)
    if name == "winter":
        art.fill("M0 120V66Q50 34 120 58T250 62T390 56T520 62T640 46V120z", "#a9c6ea")
        art.fill("M0 120V78Q50 46 120 70T250 74T390 68T520 74T640 58V120z", "#f4f9fe")
        for x, h in ((26, 96), (70, 62), (596, 92), (632, 70)):
            art.pine(x, 98, h, "#4fa098", snow=True)
    if name == "spring":
        art.fill("M0 120V84Q60 54 130 78T270 84T400 78T540 84T640 66V120z", "#58a878")
        [art.fern(x, 112, 50, "#6fc08a", 215, 325, 7) for x in (10, 92, 560, 632)]
        for i in range(44):
            x = art.dice.randint(0, 640)
            blossom(art, x, art.dice.randint(82, 116), art.dice.randint(6, 12), art.dice.choice(("#ffc4d6", "#fff3f6", "#ffe08a")), turn=i)
    if name == "summer":
        art.fill("M0 120V92Q80 74 160 90T330 92T500 88T640 82V120z", "#17505c")
        art.stroke("M20 104h70M130 112h60M250 102h90M390 112h50M480 102h80M590 112h40", "#4fb0b0", 5, opacity=0.8)
        for x, scale in ((44, 1), (150, 0.75), (470, 0.75), (590, 1.05)):
            art.fill(ellipse(x, 78, 50 * scale), art.glow)
            art.fill(f"M{whole(x-24*scale)} 96h{whole(48*scale)}l{whole(-8*scale)} {whole(12*scale)}h{whole(-32*scale)}z", "#c98f58")
            art.fill(round_rect(x - 14 * scale, 96 - 34 * scale, 28 * scale, 34 * scale, 5), "#ffb45a")
            art.fill(round_rect(x - 7 * scale, 96 - 26 * scale, 14 * scale, 24 * scale, 5), "#fff0b8")
    if name == "autumn":
        art.fill("M0 120V92Q60 66 130 86T270 92T400 86T540 92T640 74V120z", "#a8582c")
        for i in range(56):
            x = i * 640 / 55
            leaf(
                art,
                x,
                art.dice.randint(84, 112) - (12 if x < 120 or x > 520 else 0),
                art.dice.randint(13, 22),
                art.dice.choice(("#e8622c", "#f29a2e", "#ffc23e", "#c9423a", "#d97a2e")),
                art.dice.randint(0, 359),
                "#8a3a2c" if i % 3 == 0 else None,
            )
        for x, scale in ((46, 1.2), (92, 0.8), (594, 1.25)):
            y = 108
            art.fill(
                ellipse(x - 13 * scale, y - 17 * scale, 14 * scale, 17 * scale)
                + ellipse(x + 13 * scale, y - 17 * scale, 14 * scale, 17 * scale),
                "#d9602a",
            )
            art.fill(ellipse(x, y - 17 * scale, 13 * scale, 18 * scale), "#ff9a3a")
            art.fill(box(x - 3 * scale, y - 43 * scale, 6 * scale, 11 * scale), "#5f9a5a")
    art.save(f"{HERE}/{name}-foot.svg")


def bits(name):
    for i in (1, 2):
        art = Scene("night", 3, 48, 48)
        if name == "winter" and i == 1:
            art.fill(ellipse(24, 24, 15), "#ffffff")
        if name == "winter" and i == 2:
            art.stroke(
                "".join(
                    f"M{whole(24+20*math.cos(t))} {whole(24+20*math.sin(t))}L{whole(24-20*math.cos(t))} {whole(24-20*math.sin(t))}"
                    for t in (0, math.pi / 3, 2 * math.pi / 3)
                )
                + "".join(
                    f"M{whole(24+13*math.cos(t))} {whole(24+13*math.sin(t))}l{whole(7*math.cos(t+spread))} {whole(7*math.sin(t+spread))}"
                    for t in [i * math.pi / 3 for i in range(6)]
                    for spread in (-0.9, 0.9)
                ),
                "#ffffff",
                4,
            )
        if name == "spring":
            art.fill(curve(move("0,-18! 12,-8 10,8 3,15 0,11! -3,15 -10,8 -12,-8", 24, 24)), ("#ffc4d6", "#ffe6ec")[i - 1])
        if name == "summer":
            art.fill(ellipse(24, 26, 22), scenery.glow_def(art, "#ffc46a", 0.7))
            art.fill("M14 14q10-7 20 0l-4 22h-12z", ("#ffb45a", "#ff8f5a")[i - 1])
            art.fill(ellipse(24, 31, 5, 4), "#fff0b8")
        if name == "autumn":
            leaf(art, 24, 26, 22, ("#f0782c", "#ffc03a")[i - 1], 180, "#a8442c")
        art.save(f"{HERE}/{name}-bit-{i}.svg")


if __name__ == "__main__":
    for name in SEASONS:
        title(name)
        rim(name)
        foot(name)
        bits(name)
