#!/usr/bin/env python3
"""Bosses in costumes for the end of a region: boss-NAME-GUISE, 420 square like the bosses themselves."""
import math, os, sys

HERE = os.path.dirname(os.path.abspath(__file__))
LOOK = os.path.dirname(HERE)
sys.path[:0] = [LOOK, LOOK + "/screens"]
from kit import *
import scenery

HERE = os.path.dirname(os.path.abspath(__file__))


def lights(art):
    """The Night Tram with lanterns and a star."""
    glow = scenery.glow_def(art, GLOW, 0.7)
    for x1, y1, x2, y2, sag, lamps in ((86, 96, 334, 96, 26, 6), (88, 232, 332, 232, 22, 6)):
        scenery.garland(art, x1, y1, x2, y2, sag, lamps, 0.9, glow)
    art.fill(ellipse(250, 40, 60), glow)
    art.part((round_polygon(star_points(250, 40, 30, 5, 0.55), 5), "#ffe24d"))
    art.fill(round_polygon(star_points(246, 36, 14, 5, 0.55), 3), "#fffbe0")


def isles(art):
    """The Night Tram on holiday, with a surfboard on the roof and blossoms around the bumper."""
    art.open(transform="rotate(-7 210 60)")
    art.part((curve("36,62! 110,36 300,34 392,58! 300,84 110,86"), "#ffb84d"))
    art.stroke("M60 61H366", "#ef5a45", 9)
    art.stroke("M110 46Q200 38 290 44", "#fff3c8", 5)
    art.close()
    for i in range(13):
        t = i / 12
        x, y = 66 + 288 * t, 236 + 4 * t * (1 - t) * 44
        colour = ("#ff8fb0", "#fff3d9", "#ffc04d")[i % 3]
        art.part(
            (
                " ".join(
                    ellipse(x + 11 * math.cos(angle), y + 11 * math.sin(angle), 10)
                    for angle in [number * 2 * math.pi / 5 + i for number in range(5)]
                ),
                colour,
            ),
            line=3.4,
        )
        art.fill(ellipse(x, y, 5.5), "#e8702c")


def sun(art):
    """Madame Tide at the beach."""
    for x in (168, 252):
        path = curve(f"{x-42},186! {x+42},186! {x+38},222 {x+12},240 {x-14},240 {x-38},222")
        art.part((path, "#17304a"))
        art.stroke(f"M{x-24} 198L{x-8} 226M{x-8} 198L{x+4} 218", "#6fb7cf", 6)
    art.stroke("M204 194Q210 188 216 194", width=8)
    art.open(transform="translate(360 214) rotate(-13) scale(.62)")
    art.stroke("M0 60V-70", width=13)
    art.stroke("M0 60V-70", "#d9a96c", 6)
    path = "M-92-62Q-84-136 0-140Q84-136 92-62Q62-82 46-60Q24-82 0-60Q-24-82-46-60Q-62-82-92-62z"
    art.part((path, "#fff3d9"))
    art.within(path)
    art.fill("M0-150L-46-50H0zM0-150L92-50H46zM0-150L-120-50H-92z", "#ef5a45")
    art.close()
    art.close()


def snow(art):
    """Madame Tide in winter, with eight different mittens and a very long scarf."""
    path = curve("112,286 160,270 210,286 262,270 308,286 312,318 262,330 210,324 158,332 108,318")
    art.part((curve("250,312! 300,316! 306,398! 258,404!"), "#c9363a"), (path, "#ef5a45"))
    art.within(path)
    art.fill("".join(f"M{x} 260h16l-12 80h-16z" for x in range(126, 320, 44)), "#fff3d9")
    art.close()
    art.stroke("M262 404l2 12M278 403l2 12M294 401l2 12", "#c9363a", 6)
    art.stroke("M258 352L304 348M257 376L305 372", "#fff3d9", 8)
    art.part((curve("142,66 160,36 196,26 236,28 268,44 282,70 262,80 244,66 224,82 200,66 178,84 160,68"), "#f4fcff"))
    art.part(
        (curve("92,128 128,108 170,104 210,102 250,104 292,108 330,128 306,138 282,124 250,136 212,122 172,136 136,124 114,140"), "#f4fcff")
    )
    for x, y, colour in (
        (46, 124, "#2f9df0"),
        (372, 120, "#4fb848"),
        (116, 386, "#ffc922"),
        (304, 386, "#9a5ee6"),
        (42, 262, "#ff8fb0"),
        (380, 250, "#2fb0a8"),
    ):
        art.part((ellipse(x, y, 21, 18), colour), line=4.5)
        art.stroke(f"M{x-12} {y+13}H{x+12}", "#fff3d9", 5)


if __name__ == "__main__":
    for boss, guise in (("night-tram", lights), ("night-tram", isles), ("madame-tide", sun), ("madame-tide", snow)):
        for mood, tilt in (("", ""), ("-hurt", "translate(210 399) rotate(4) scale(.96) translate(-210 -399)")):
            art = Art(420, 420, line=6)
            art.raw(f'<image href="boss-{boss}{mood}.svg" x="0" y="0" width="420" height="420"/>')
            art.open(transform=tilt) if tilt else None
            guise(art)
            art.close() if tilt else None
            art.save(f"{HERE}/boss-{boss}-{guise.__name__}{mood}.svg")
