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


def crown(s, x, y, r, c, c2, h=1.2):
    """A tree in its own colours, whatever the light."""
    mul = s.mul
    s.mul = (0.94, 0.9, 0.92)
    s.tree(x, y, r, c, c2, h=h)
    s.mul = mul


def paper_light(s, x, y, k, dim=0):
    """A flying lantern."""
    s.fill(ell(x, y, 34 * k), s.g)
    s.fill(f"M{R(x-9*k)} {R(y-13*k)}q{R(9*k)} {R(-7*k)} {R(18*k)} 0l{R(-3*k)} {R(24*k)}h{R(-12*k)}z", mix("#ffb45a", "#1a4672", dim))
    s.fill(ell(x, y + 6 * k, 5 * k, 4 * k), "#fff0b8")


def title(name):
    light, sky, water, (ground, edge, joint) = SEASONS[name]
    s = Place(light, 11)
    s.most = 50000  # a whole town
    snow = name == "winter"
    s.sky(((0, sky[0]), (0.42, sky[1]), (0.78, sky[2]), (1, sky[3])), 640)
    s.stars(40 if name in ("winter", "summer") else 18, 300, 0.7)
    if snow:
        s.aurora(((250, 150, "#62e6b4"), (350, 120, "#b58af5")), 0.34)
    s.sun(330, 552, 76, "#fff2d0", "#ffe6b0", 0.85, 3.1)
    s.clouds(
        ((50, 400, 170), (440, 350, 180), (240, 450, 110)),
        dict(winter="#e6ecff", spring="#ffe0e6", summer="#ffb48c", autumn="#ffd08a")[name],
        0.4,
    )
    if name == "summer":
        [s.firework(*q) for q in ((120, 330, 58, "#ffcf6a"), (522, 300, 66, "#ff9a8a"), (420, 396, 34, "#8fe6c8", 10))]
    s.ridge("-20,560 60,536 150,540 250,572", "#5a8a8c", 600, dim=0.4)
    s.lighthouse(470, 566, 78, 0.15)
    s.water(566, 300, *water, 22, mid=330, c="#fff0cc", o=0.7)
    if snow:
        s.fill(
            "".join(
                f"M{x} {y}q{w/2:g} -9 {w} 0q{-w/2:g} 12 {-w} 0z"
                for x, y, w in ((210, 640, 90), (350, 668, 120), (250, 706, 150), (380, 610, 60))
            ),
            "#e6f1fb",
            opacity=0.85,
        )
    s.boat(224, 626, 0.7, "#7a3a44", dim=0.1)
    s.boat(420, 600, 0.5, dim=0.25)
    s.boat(300, 676, 0.95, "#a4483e")
    # The town on both sides, the most distant rows first
    for y, size, dim, reach in ((604, 52, 0.5, 200), (676, 66, 0.28, 186), (752, 82, 0.12, 168), (846, 102, 0, 130)):
        for side in (0, 1):
            x = -18
            while x < reach:
                w = size * s.r.uniform(0.84, 1.14)
                foot = y + 40 - (1 - (x + 18) / (reach + 30)) * 130
                X = x if side == 0 else 640 - x - w
                s.f(box(X - 3, foot, w + 6, y + 90 - foot), "#4f7f80" if not snow else "#9dbce2", dim)
                s.home(X, foot, w, size * s.r.uniform(1.2, 1.8), dim, snow=snow, shop=46 if dim == 0 else 0)
                if name in ("spring", "autumn") and s.r.random() < 0.62:
                    crown(s, X + w * 0.94, foot + 8, size * 0.34, *BLOOM[name][int(s.r.random() * len(BLOOM[name]))])
                if snow and s.r.random() < 0.4:
                    s.pine(X + w * 0.94, foot + 8, size * 0.95, snow=True, dim=dim)
                x += w * 0.96
    if snow:
        s.fill("M0 846Q90 842 168 818Q300 776 472 818Q560 842 640 846V1136H0z", "#9dbce2")
    else:
        s.f(
            "M0 846Q90 842 168 818Q300 776 472 818Q560 842 640 846V1136H0z",
            dict(spring="#7fb08c", summer="#4f7f80", autumn="#c98f58")[name],
        )
    if snow:
        lane(s, 86, 262, ground, edge, joint)
    else:
        s.fill("M168 822Q300 780 472 822L640 1010V1136H0V1000z", mix(ground, edge, 0.35))
        s.fill("M196 830Q310 792 446 830L626 1136H14z", ground)
        s.stroke(
            "".join(
                f"M{R(320+(u-.5)*(270+v*430))} {R(838+v*296)}h{R(24+v*34)}"
                for v in (0.06, 0.14, 0.24, 0.36, 0.5, 0.66, 0.84)
                for u in [(i + s.r.uniform(0.1, 0.5)) / 6 for i in range(6)]
            ),
            mix(ground, joint, 0.4),
            8,
            opacity=0.8,
        )
    for x, side in ((84, 1), (566, -1)):
        s.lamp(x, 940, 166, 1.15, side)
    FRONT[name](s)
    s.garland(-10, 372, 650, 326, 64, 9, 1.15)
    if name == "summer":
        s.garland(-10, 300, 650, 392, 70, 10, 0.95)
    s.save(f"{HERE}/{name}-title.svg")


BLOOM = dict(
    spring=(("#f28fb0", "#ffd0dc"), ("#f7a8c0", "#ffe3ea"), ("#e884aa", "#ffc4d6")),
    autumn=(("#e8622c", "#ffab4a"), ("#f29a2e", "#ffd25a"), ("#c9423a", "#f2843c")),
)


def winter(s):
    for x, y, h in ((20, 1000, 240), (624, 1010, 260), (-4, 1110, 190), (566, 1120, 120)):
        s.pine(x, y, h, snow=True)
    s.snowy("M-10 1136V1066Q60 1030 130 1066T240 1136z")
    s.snowy("M650 1136V1056Q580 1034 510 1074T420 1136z")
    s.fill("".join(ell(s.r.randint(4, 636), s.r.randint(60, 1110), s.r.choice((2, 3, 4.4))) for _ in range(84)), "#fff", opacity=0.85)


def petals(s, c, m=70, y=(360, 1120)):
    s.fill(
        "".join(
            f"M{x} {y}q{a} {-b} {a*2} 0q{-a} {b} {-a*2} 0z"
            for x, y, a, b in ((s.r.randint(4, 630), s.r.randint(*y), s.r.choice((4, 6, 7)), s.r.choice((5, 7))) for _ in range(m))
        ),
        c,
        opacity=0.9,
    )


def spring(s):
    for x, y, r in ((2, 960, 104), (640, 950, 112)):
        crown(s, x, y, r, "#f28fb0", "#ffd3df", 1.3)
    for x, r in ((30, 60), (610, 66)):
        s.bush(x, 1100, r, "#5fa878", "#a9d98a")
    petals(s, "#ffdbe5")


def summer(s):
    for x, y, k in (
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
        paper_light(s, x, y, k)
    for x, r in ((20, 66), (618, 70)):
        s.bush(x, 1010, r, "#3f9468", "#7fc07a")
    for x, w, c in ((-34, 128, "#ef5a45"), (546, 128, "#2f8a8c")):
        s.awning(x, 1010, w, 66, c)


def autumn(s):
    for x, y, r, c in ((0, 960, 106, 0), (640, 950, 112, 1)):
        crown(s, x, y, r, *BLOOM["autumn"][c], 1.3)
    s.crates(20, 1066, 1.2, m=3)
    s.crates(540, 1060, 1.2, m=2)
    for x, y, k in ((120, 1070, 1), (154, 1078, 0.7), (520, 1072, 1)):
        s.f(ell(x - 12 * k, y - 16 * k, 13 * k, 16 * k) + ell(x + 12 * k, y - 16 * k, 13 * k, 16 * k), "#e8702c")
        s.f(ell(x, y - 16 * k, 13 * k, 17 * k), "#ffa23e")
        s.f(box(x - 3 * k, y - 40 * k, 6 * k, 10 * k), "#4f8a4a")
    petals(s, "#ffc04a", 40)
    petals(s, "#e8622c", 34)


FRONT = dict(winter=winter, spring=spring, summer=summer, autumn=autumn)


# ---- the home map: what hangs from the header (its upper edge is hidden) and lies on the footer ----
def needles(a, x1, y1, x2, y2, c, w=7, l=17, m=13):
    """A conifer branch, seen from below."""
    q = math.atan2(y2 - y1, x2 - x1)
    a.stroke(f"M{R(x1)} {R(y1)}L{R(x2)} {R(y2)}", "#7a5540", w * 0.8)
    a.stroke(
        "".join(
            f"M{R(x1+(x2-x1)*t)} {R(y1+(y2-y1)*t)}l{R(l*(1.15-t*.5)*math.cos(q+d))} {R(l*(1.15-t*.5)*math.sin(q+d))}"
            for t in [i / m for i in range(m + 1)]
            for d in (-0.9, 0.9)
        ),
        c,
        w,
    )


def leaf(a, x, y, r, c, turn, vein=None):
    p = move("0,-1! .34,-.46 .92,-.56! .62,-.08 .8,.4! .26,.38 0,.62 -.26,.38 -.8,.4! -.62,-.08 -.92,-.56! -.34,-.46", x, y, r, turn)
    a.fill(curve(p), c)
    if vein:
        t = math.radians(turn)
        a.stroke(f"M{n(x-math.sin(t)*r*.95)} {n(y+math.cos(t)*r*.95)}L{n(x+math.sin(t)*r*.6)} {n(y-math.cos(t)*r*.6)}", vein, r * 0.12)


def blossom(a, x, y, r, c="#ffc4d6", heart="#e8628c", turn=0):
    a.fill(
        "".join(
            ell(x + r * 0.56 * math.cos(t + turn), y + r * 0.56 * math.sin(t + turn), r * 0.46)
            for t in [i * 2 * math.pi / 5 for i in range(5)]
        ),
        c,
    )
    a.fill(ell(x, y, r * 0.24), heart)


def rim(name):
    s = Scene("night", 5, 640, 190)
    if name == "winter":
        for x1, y1, x2, y2 in ((-10, 30, 120, 118), (-10, 10, 210, 60), (650, 30, 520, 120), (650, 10, 410, 62)):
            needles(s, x1, y1, x2, y2, "#2f7f78", 8, 30, 12)
        d = "M0 0H640V24"
        x = 640
        while x > 0:
            w = s.r.randint(26, 52)
            d += f"q{-w/2:g} {s.r.randint(16, 34)} {-w} 0"
            x -= w
        s.fill(d + "V0z", "#c3dbf4")
        s.fill(d.replace("V24", "V15") + "V0z", "#ffffff")
        s.fill(
            "".join(
                P((x - 5, 24), (x + 5, 24), (x, 24 + h))
                for x, h in ((58, 44), (76, 26), (168, 36), (262, 54), (282, 30), (366, 38), (452, 52), (470, 28), (560, 42))
            ),
            "#dff0fc",
        )
        for x, y in ((64, 82), (150, 54), (560, 92), (476, 58)):
            s.lamp_bulb(x, y + 18, 0.9, ("#ef5a45", GLOW)[x % 2])
    if name == "spring":
        for side in (1, -1):
            X = lambda x: x if side > 0 else 640 - x
            s.stroke(
                f"M{X(-10)} 20Q{X(90)} 30 {X(150)} 84M{X(60)} 34Q{X(150)} 24 {X(236)} 52M{X(-10)} 40Q{X(30)} 80 {X(44)} 146M{X(120)} 62q{20*side} 36 {16*side} 64",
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
                blossom(s, X(x), y, r, s.r.choice(("#ffc4d6", "#ffdce6", "#f7a4bf")), turn=x)
    if name == "summer":
        s.garland(-10, 16, 330, 10, 40, 6, 1.25)
        s.garland(310, 10, 650, 16, 40, 6, 1.25)
        s.garland(-10, 60, 130, 4, 34, 3, 0.9)
        s.garland(510, 4, 650, 60, 34, 3, 0.9)
    if name == "autumn":
        s.stroke("M-10 14Q160 78 322 12Q480 78 650 14", "#7a5540", 7)
        m = 34
        for i in range(m):
            t = i / (m - 1) * 2
            u = t % 1 if t < 2 else 1
            x = t * 322 if t < 2 else 650
            y = 14 + 2 * u * (1 - u) * 62
            leaf(
                s,
                x + s.r.randint(-6, 6),
                y + s.r.randint(6, 22),
                s.r.randint(20, 30),
                s.r.choice(("#e8622c", "#f29a2e", "#ffc23e", "#c9423a")),
                s.r.randint(120, 240),
                "#8a3a2c",
            )
        for x in (0, 640):
            for dx, y, r in ((14, 60, 34), (36, 92, 27), (10, 116, 26), (54, 54, 28), (8, 22, 34)):
                leaf(s, abs(x - dx), y, r, s.r.choice(("#e8622c", "#f29a2e", "#c9423a")), s.r.randint(130, 230), "#8a3a2c")
    s.save(f"{HERE}/{name}-rim.svg")


def foot(name):
    s = Scene("night", 9, 640, 120)
    if name == "winter":
        s.fill("M0 120V66Q50 34 120 58T250 62T390 56T520 62T640 46V120z", "#a9c6ea")
        s.fill("M0 120V78Q50 46 120 70T250 74T390 68T520 74T640 58V120z", "#f4f9fe")
        for x, h in ((26, 96), (70, 62), (596, 92), (632, 70)):
            s.pine(x, 98, h, "#4fa098", snow=True)
    if name == "spring":
        s.fill("M0 120V84Q60 54 130 78T270 84T400 78T540 84T640 66V120z", "#58a878")
        [s.fern(x, 112, 50, "#6fc08a", 215, 325, 7) for x in (10, 92, 560, 632)]
        for i in range(44):
            x = s.r.randint(0, 640)
            blossom(s, x, s.r.randint(82, 116), s.r.randint(6, 12), s.r.choice(("#ffc4d6", "#fff3f6", "#ffe08a")), turn=i)
    if name == "summer":
        s.fill("M0 120V92Q80 74 160 90T330 92T500 88T640 82V120z", "#17505c")
        s.stroke("M20 104h70M130 112h60M250 102h90M390 112h50M480 102h80M590 112h40", "#4fb0b0", 5, opacity=0.8)
        for x, k in ((44, 1), (150, 0.75), (470, 0.75), (590, 1.05)):
            s.fill(ell(x, 78, 50 * k), s.g)
            s.fill(f"M{R(x-24*k)} 96h{R(48*k)}l{R(-8*k)} {R(12*k)}h{R(-32*k)}z", "#c98f58")
            s.fill(rr(x - 14 * k, 96 - 34 * k, 28 * k, 34 * k, 5), "#ffb45a")
            s.fill(rr(x - 7 * k, 96 - 26 * k, 14 * k, 24 * k, 5), "#fff0b8")
    if name == "autumn":
        s.fill("M0 120V92Q60 66 130 86T270 92T400 86T540 92T640 74V120z", "#a8582c")
        for i in range(56):
            x = i * 640 / 55
            leaf(
                s,
                x,
                s.r.randint(84, 112) - (12 if x < 120 or x > 520 else 0),
                s.r.randint(13, 22),
                s.r.choice(("#e8622c", "#f29a2e", "#ffc23e", "#c9423a", "#d97a2e")),
                s.r.randint(0, 359),
                "#8a3a2c" if i % 3 == 0 else None,
            )
        for x, k in ((46, 1.2), (92, 0.8), (594, 1.25)):
            y = 108
            s.fill(ell(x - 13 * k, y - 17 * k, 14 * k, 17 * k) + ell(x + 13 * k, y - 17 * k, 14 * k, 17 * k), "#d9602a")
            s.fill(ell(x, y - 17 * k, 13 * k, 18 * k), "#ff9a3a")
            s.fill(box(x - 3 * k, y - 43 * k, 6 * k, 11 * k), "#5f9a5a")
    s.save(f"{HERE}/{name}-foot.svg")


def bits(name):
    for i in (1, 2):
        s = Scene("night", 3, 48, 48)
        if name == "winter" and i == 1:
            s.fill(ell(24, 24, 15), "#ffffff")
        if name == "winter" and i == 2:
            s.stroke(
                "".join(
                    f"M{R(24+20*math.cos(t))} {R(24+20*math.sin(t))}L{R(24-20*math.cos(t))} {R(24-20*math.sin(t))}"
                    for t in (0, math.pi / 3, 2 * math.pi / 3)
                )
                + "".join(
                    f"M{R(24+13*math.cos(t))} {R(24+13*math.sin(t))}l{R(7*math.cos(t+d))} {R(7*math.sin(t+d))}"
                    for t in [k * math.pi / 3 for k in range(6)]
                    for d in (-0.9, 0.9)
                ),
                "#ffffff",
                4,
            )
        if name == "spring":
            s.fill(curve(move("0,-18! 12,-8 10,8 3,15 0,11! -3,15 -10,8 -12,-8", 24, 24)), ("#ffc4d6", "#ffe6ec")[i - 1])
        if name == "summer":
            s.fill(ell(24, 26, 22), S.glow_def(s, "#ffc46a", 0.7))
            s.fill("M14 14q10-7 20 0l-4 22h-12z", ("#ffb45a", "#ff8f5a")[i - 1])
            s.fill(ell(24, 31, 5, 4), "#fff0b8")
        if name == "autumn":
            leaf(s, 24, 26, 22, ("#f0782c", "#ffc03a")[i - 1], 180, "#a8442c")
        s.save(f"{HERE}/{name}-bit-{i}.svg")


if __name__ == "__main__":
    for name in SEASONS:
        title(name)
        rim(name)
        foot(name)
        bits(name)
