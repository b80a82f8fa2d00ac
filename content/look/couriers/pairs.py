#!/usr/bin/env python3
"""Two couriers on one bike, the small one on the other's head: busts, faces and figures like those of
couriers.py, and `sit-`, `nap-` and `blink-` in hideout/ like those of hideout.py. Run these two scripts first."""
import os, sys

HERE = os.path.dirname(os.path.abspath(__file__))
LOOK = os.path.dirname(HERE)
sys.path[:0] = [LOOK, LOOK + "/keepsakes"]
import keepsakes as K
from kit import *

C, HERE = K.C, os.path.dirname(os.path.abspath(__file__))
PAIRS = dict(  # below, above, colour
    breakfast=("bram", "pip", "green"),
    schemers=("corin", "ines", "purple"),
    prototype=("oskar", "sable", "blue"),
    victory=("rufus", "lumi", "red"),
)
C.EXPR["shut"] = (0, 0, "shut", 0, 0, "")


def rider(a, who, x, y, s, e, pose="wave"):
    """Draws a courier who sits at x, y."""
    K.courier(a, who, x, y + 88 * s, s, expr=e, stance="sit", pose="up" if e == "attack" else pose)


def bust(name, below, above, e):
    a = Art(440, 480, line=6)
    a.raw(f'<image href="{below}-{e}.svg" x="2" y="124" width="418" height="456"/>')
    rider(a, above, 226, 232, 0.75 if above == "lumi" else 0.8, e)  # smaller, to leave room for Lumi's ears
    a.save(f"{HERE}/{name}-{e}.svg")


def face(name, below, above, colour, e):
    a = Art(200, 200, line=5)
    base, light, dark = COL[colour]
    a.fill("M0 0h200v200h-200z", mix(base, dark, 0.35))
    a.fill(ell(100, 112, 104), base)
    a.fill(ell(100, 112, 80), mix(base, light, 0.6))
    # Otherwise, Corin's ears would hide her eyes.
    up, down = ((148, 58), (66, 154)) if above == "ines" else ((138, 64), (76, 142))
    for who, (x, y), k in ((above, up, 0.44), (below, down, 0.5)):
        c = K.CREW[who]
        side = 1 if float(c["turn"]) > 0 else -1
        a.open(transform=f"translate({x} {y+74*k/.5:.0f}) scale({k})")
        a.line = 5 / k
        b = C.Body(a, c, side, "rest")
        b.arm(0)
        b.arm(1)
        b.trunk()
        b.collar()
        a.close()
        a.open(transform=f"translate({x} {y}) rotate({-4*side}) scale({k})")
        C.head(a, c, e)
        a.close()
    a.save(f"{HERE}/{name}-face{C.mood(e)}.svg")


def whole(path, picture, ground, above, e):
    """Draws a figure with another one on its head. ground: the y that stays in place while the figure is scaled down."""
    a = Art(360, 470)
    s = 0.78 if ground > 400 else 0.7
    a.raw(f'<image href="{picture}.svg" x="{n(180-180*s)}" y="{n(ground-ground*s)}" width="{n(360*s)}" height="{n(470*s)}"/>')
    rider(a, above, 184, ground - (ground - 106) * s, s * 0.68, e)
    a.save(f"{LOOK}/{path}.svg")


if __name__ == "__main__":
    for name, (below, above, colour) in PAIRS.items():
        for e in ("default", "smile", "attack", "damage"):
            bust(name, below, above, e)
            face(name, below, above, colour, e)
            whole(f"couriers/{name}-figure{C.mood(e)}", f"{below}-figure{C.mood(e)}", 438, above, e)
        for e in ("default", "smile", "attack", "damage"):
            whole(f"hideout/sit-{name}{C.mood(e)}", f"sit-{below}{C.mood(e)}", 350, above, e)
        for kind, ground, e in (("nap", 350, "shut"), ("blink", 438, "shut")):
            whole(f"hideout/{kind}-{name}", f"{kind}-{below}", ground, above, e)
