#!/usr/bin/env python3
"""Two couriers on one bike, the small one on the other's head: busts, faces and figures like those of
couriers.py, and `sit-`, `nap-` and `blink-` in hideout/ like those of hideout.py. Run these two scripts first."""
import os, sys

HERE = os.path.dirname(os.path.abspath(__file__))
LOOK = os.path.dirname(HERE)
sys.path[:0] = [LOOK, LOOK + "/keepsakes"]
import keepsakes
from kit import *

couriers, HERE = keepsakes.couriers, os.path.dirname(os.path.abspath(__file__))
PAIRS = dict(  # below, above, colour
    breakfast=("bram", "pip", "green"),
    schemers=("corin", "ines", "purple"),
    prototype=("oskar", "sable", "blue"),
    victory=("rufus", "lumi", "red"),
)
couriers.EXPR["shut"] = (0, 0, "shut", 0, 0, "")


def rider(art, who, x, y, scale, expression):
    """Draws a courier who sits at x, y."""
    keepsakes.courier(art, who, x, y + 88 * scale, scale, expr=expression, stance="sit", pose="up" if expression == "attack" else "wave")


def bust(name, below, above, expression):
    art = Art(440, 480, line=6)
    art.raw(f'<image href="{below}-{expression}.svg" x="2" y="124" width="418" height="456"/>')
    rider(art, above, 226, 232, 0.75 if above == "lumi" else 0.8, expression)  # smaller, to leave room for Lumi's ears
    art.save(f"{HERE}/{name}-{expression}.svg")


def face(name, below, above, colour, expression):
    art = Art(200, 200, line=5)
    base, light, dark = SHADES[colour]
    art.fill("M0 0h200v200h-200z", mix(base, dark, 0.35))
    art.fill(ellipse(100, 112, 104), base)
    art.fill(ellipse(100, 112, 80), mix(base, light, 0.6))
    # Otherwise, Corin's ears would hide her eyes.
    up, down = ((148, 58), (66, 154)) if above == "ines" else ((138, 64), (76, 142))
    for who, (x, y), scale in ((above, up, 0.44), (below, down, 0.5)):
        courier = keepsakes.CREW[who]
        side = 1 if float(courier["turn"]) > 0 else -1
        art.open(transform=f"translate({x} {y+74*scale/.5:.0f}) scale({scale})")
        art.line = 5 / scale
        torso = couriers.Body(art, courier, side, "rest")
        torso.arm(0)
        torso.arm(1)
        torso.trunk()
        torso.collar()
        art.close()
        art.open(transform=f"translate({x} {y}) rotate({-4*side}) scale({scale})")
        couriers.head(art, courier, expression)
        art.close()
    art.save(f"{HERE}/{name}-face{couriers.mood(expression)}.svg")


def whole(path, picture, ground, above, expression):
    """Draws a figure with another one on its head. ground: the y that stays in place while the figure is scaled down."""
    art = Art(360, 470)
    scale = 0.78 if ground > 400 else 0.7
    art.raw(
        f'<image href="{picture}.svg" x="{num(180-180*scale)}" y="{num(ground-ground*scale)}" width="{num(360*scale)}" height="{num(470*scale)}"/>'
    )
    rider(art, above, 184, ground - (ground - 106) * scale, scale * 0.68, expression)
    art.save(f"{LOOK}/{path}.svg")


if __name__ == "__main__":
    for name, (below, above, colour) in PAIRS.items():
        for expression in ("default", "smile", "attack", "damage"):
            bust(name, below, above, expression)
            face(name, below, above, colour, expression)
            whole(
                f"couriers/{name}-figure{couriers.mood(expression)}", f"{below}-figure{couriers.mood(expression)}", 438, above, expression
            )
        for expression in ("default", "smile", "attack", "damage"):
            whole(f"hideout/sit-{name}{couriers.mood(expression)}", f"sit-{below}{couriers.mood(expression)}", 350, above, expression)
        for kind, ground, expression in (("nap", 350, "shut"), ("blink", 438, "shut")):
            whole(f"hideout/{kind}-{name}", f"{kind}-{below}", ground, above, expression)
