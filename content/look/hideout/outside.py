#!/usr/bin/env python3
"""What surrounds the rooms when the player zooms out: over-ROOM is placed above the room, under-ROOM below it. Both fade into the night."""
import random
from room import *
from scenery import grad, glow_def, lantern, garland, bush

W, UP, DOWN = 2475, 1300, 1800
SKY = "#12304a"


def whole(h):
    return f"M0 0H{W}V{h}H0z"


def into_night(a, h, up):
    i = a.id()
    a.defs.append(
        f'<linearGradient id="{i}" x1="0" y1="{1 if up else 0}" x2="0" y2="{0 if up else 1}"><stop offset="0" stop-color="{NIGHT}" stop-opacity=".08"/><stop offset=".35" stop-color="{NIGHT}" stop-opacity=".3"/><stop offset=".85" stop-color="{NIGHT}"/></linearGradient>'
    )
    a.fill(whole(h), f"url(#{i})")


def rows(r, x0, x1, y0, y1, w, h, share, gap=8):
    """Some of the bricks, tiles or boards of a wall."""
    return "".join(
        f"M{x} {y}h{w-gap}v{h-gap}h{gap-w}z"
        for j, y in enumerate(range(y0, y1, h))
        for x in range(x0 - (j % 2) * w // 2, x1, w)
        if r.random() < share
    )


def over(k):
    a = Art(W, UP)
    r = random.Random(len(k) * 7)
    a.fill(whole(UP), grad(a, ((0, NIGHT), (1, SKY))))
    a.fill(
        "".join(f"M{r.randint(10, W)} {r.randint(200, UP-60)}h{(q := r.choice((5, 7, 9)))}v{q}h-{q}z" for _ in range(90)),
        "#fff3d9",
        opacity=0.6,
    )
    g = glow_def(a)
    if k == "attic":
        a.fill(f"M1720 {UP-760}h190v420h-190z", "#7a4a44")
        a.fill(f"M1700 {UP-790}h230v46h-230z", "#8f5a50")
        a.fill(f"M1850 {UP-744}h60v400h-60z", "#5f3a3c")
        d = f"M-300 {UP}L260 {UP-560}H{W-260}L{W+300} {UP}z"
        a.within(d)
        a.fill(d, "#6b3440")
        a.fill(
            "".join(f"M{x} {UP-y}a46 40 0 0 0 92 0z" for j, y in enumerate(range(70, 600, 70)) for x in range(-46 * (j % 2), W, 92)),
            "#7d3f48",
        )
        a.close()
        a.fill(f"M240 {UP-580}H{W-240}v34H240z", "#4a2438")
        for x in (620, 1240):
            a.fill(f"M{x-110} {UP-120}V{UP-330}L{x} {UP-430}L{x+110} {UP-330}V{UP-120}z", "#8a5f4c")
            a.fill(f"M{x-150} {UP-310}L{x} {UP-470}L{x+150} {UP-310}l-30 10L{x} {UP-424}L{x-120} {UP-300}z", "#4a2438")
            a.fill(ell(x, UP - 230, 220), g)
            a.fill(rr(x - 56, UP - 310, 112, 150, 50), "#ffd27a")
            a.fill(f"M{x-5} {UP-310}h10v150h-10zM{x-56} {UP-240}h112v10h-112z", "#8a5f4c")
        a.fill(f"M0 {UP-40}H{W}V{UP}H0z", "#4a2f38")
    if k == "garage":
        a.fill(f"M0 {UP-130}H{W}V{UP}H0z", "#285a64")
        a.fill(rows(r, 0, W, UP - 100, UP - 10, 116, 40, 0.3), "#31707a")
        a.fill(f"M0 {UP-150}H{W}v30H0z", "#b9824e")
        x = 1700
        a.fill("".join(f"M{x+q} {UP-420}h18v290h-18z" for q in (0, 130, 262)), "#4a3440")
        a.fill(f"M{x-30} {UP-720}h340v310h-340z", "#7a5242")
        a.fill("".join(f"M{x-30} {UP-720+i*100}h340v16h-340z" for i in range(4)), "#4a3440")
        a.fill(f"M{x-50} {UP-716}L{x+140} {UP-850}L{x+330} {UP-716}z", "#5f3a3c")
        a.stroke(f"M420 {UP-150}V{UP-520}M340 {UP-440}H500M360 {UP-500}H480", "#4a5f66", 12)
        garland(a, 60, UP - 330, 1660, UP - 330, 90, 9, 2.6, g)
        a.fill(f"M50 {UP-340}h16v200h-16z", "#4a3440")
    if k == "boathouse":
        d = f"M-160 {UP}L420 {UP-430}H{W-420}L{W+160} {UP}z"
        a.within(d)
        a.fill(d, "#35505a")
        a.fill("".join(f"M0 {UP-y}H{W}v10H0z" for y in range(60, 440, 74)), "#2b424c")
        a.close()
        a.fill(f"M400 {UP-452}H{W-400}v34H400z", "#8a5f4c")
        a.fill(f"M0 {UP-30}H{W}V{UP}H0z", "#56363a")
        x = 1240
        a.stroke(f"M{x} {UP-450}V{UP-640}M{x-90} {UP-560}H{x+90}", "#e0a846", 12)
        a.fill(
            curve(
                [
                    (x + u * 1.6, UP - 690 + v * 1.6, e)
                    for u, v, e in pts("-80,0 -30,-30 30,-22 60,0! 96,-26! 88,0 96,26! 60,0! 30,22 -30,30")
                ]
            ),
            "#e0a846",
        )
        garland(a, 500, UP - 400, 1980, UP - 400, 110, 9, 2.6, g)
    if k == "greenhouse":
        d = f"M0 {UP}L{W/2:g} {UP-620}L{W} {UP}z"
        a.fill(d, "#3f7f7c", opacity=0.75)
        a.within(d)
        a.fill("".join(f"M{x} {UP-640}h14V{UP}h-14z" for x in range(40, W, 206)) + f"M0 {UP-210}H{W}v12H0zM0 {UP-420}H{W}v12H0z", "#c9d9cc")
        a.close()
        a.stroke(f"M0 {UP-6}L{W/2:g} {UP-620}L{W} {UP-6}", "#e6efe0", 30)
        a.fill(f"M0 {UP-24}H{W}V{UP}H0z", "#e6efe0")
        a.fill(ell(W / 2, UP - 640, 40), "#e0a846")
    if k == "tram":
        a.stroke(f"M0 {UP-620}H{W}", "#3a4f5c", 9)
        a.stroke(f"M1020 {UP-150}L1420 {UP-380}L1120 {UP-606}M1020 {UP-606}H1220", "#8fa9ae", 16)
        a.fill(ell(1120, UP - 620, 130), glow_def(a, SPARK, 0.8))
        a.fill(rr(60, UP - 120, W - 120, 170, 60), "#a83c3c")
        a.fill(f"M60 {UP-36}H{W-60}v12H60z", "#e0a846")
        a.fill(rr(760, UP - 190, 560, 90, 26), "#8a2f38")
    into_night(a, UP, True) if k != "rooftop" else None
    return a


def front(a, r, g, wall, brick):
    """A house front with two floors, a shop and the lane."""
    a.fill(whole(DOWN), wall)
    a.fill(rows(r, 0, W, 60, 1200, 108, 46, 0.22), brick)
    a.fill(f"M0 0H{W}v34H0z", "#4a2f38")
    a.fill(f"M0 34H{W}v14H0z", NIGHT, opacity=0.3)
    for i, x in enumerate(range(150, W, 440)):
        lit = i % 3 != 1
        a.fill(rr(x - 16, 124, 232, 316, 14), "#e9d3a6", opacity=0.55)
        a.fill(rr(x, 140, 200, 284, 8), "#ffd27a" if lit else "#1d4a5e")
        lit and a.fill(f"M{x} 140h70q0 150-70 230zM{x+200} 140h-70q0 150 70 230z", "#ef8a5a", opacity=0.8)
        a.fill(f"M{x+95} 140h10v284h-10zM{x} 270h200v10H{x}z", "#7a5242")
        a.fill(f"M{x-24} 430h248v44H{x-24}z", "#7a5242")
        [bush(a, x + q, 432, 44, c) for q, c in ((20, "#3f9a58"), (90, "#4fa848"), (164, "#3f9a58"))]
        a.fill("".join(ell(x + q, 408 - (q % 3) * 7, 8) for q in (10, 52, 98, 140, 186)), "#ffb3a0")
    garland(a, -40, 530, W + 40, 530, 60, 13, 2.6, g)
    for i, x in enumerate((90, 900, 1710)):
        a.fill(f"M{x} 780h660v470h-660z", "#ffcf7a" if i != 1 else "#2f6a76")
        a.fill(f"M{x+216} 780h14v470h-14zM{x+430} 780h14v470h-14z", "#7a5242")
        a.fill("".join(f"M{x-20+q*100} 700h100v90a50 34 0 0 1-100 0z" for q in range(7)), "#fff3d9")
        a.fill("".join(f"M{x-20+q*100} 700h100v90a50 34 0 0 1-100 0z" for q in range(0, 7, 2)), ("#ef5a45", "#2f8a8c", "#ffb84d")[i])
    a.fill(f"M0 1250H{W}V{DOWN}H0z", "#4f5f6c")
    a.fill(f"M0 1250H{W}v26H0z", "#8fa0a8")


def under(k):
    a = Art(W, DOWN)
    r = random.Random(len(k) * 5)
    g = glow_def(a)
    if k in ("attic", "rooftop"):
        front(a, r, g, *(("#5f4a58", "#6b5464") if k == "attic" else ("#6f5060", "#7a5a68")))
    if k == "garage":
        a.fill(whole(DOWN), "#3f4f5c")
        a.fill(f"M0 0H{W}v60H0z", "#8fa0a8")
        a.fill(f"M0 60H{W}v36H0z", "#5f707a")
        a.fill("".join(f"M{x} 470h230v26h-230z" for x in range(60, W, 420)), "#f0c14e")
        a.fill(f"M0 880H{W}v60H0z", "#8fa0a8")
        a.fill(f"M0 940H{W}V{DOWN}H0z", "#5f707a")
        a.fill(rows(r, 0, W, 960, 1500, 210, 90, 0.5), "#6a7c86")
        a.fill(ell(1700, 690, 120, 44), "#2b3a44")
        a.fill(ell(1700, 684, 104, 36), "#55666f")
        for x in (380, 1240, 2100):
            a.fill(ell(x, 640, 520, 190), glow_def(a, "#ffd08a", 0.35))
            a.fill(f"M{x-12} 260h24v640h-24z", "#23333c")
            a.fill(ell(x, 250, 190), g)
            lantern(a, x, 250, 4)
    if k == "boathouse":
        a.fill(whole(DOWN), grad(a, ((0, "#35707a"), (0.5, "#1d4f5c"), (1, NIGHT))))
        a.fill(f"M0 0H{W}v64H0z", "#6d483c")
        a.fill(f"M0 50H{W}v14H0z", "#4a3238")
        a.fill("".join(f"M{x} 40h74V{DOWN}h-74z" for x in range(120, W, 440)), "#5f4038")
        a.fill("".join(f"M{x+50} 40h24V{DOWN}h-24z" for x in range(120, W, 440)), "#4a3238")
        a.stroke(
            "".join(f"M{x} {y}q60-26 120 0t120 0" for x, y in ((r.randint(0, W - 240), r.randint(190, 900)) for _ in range(26))),
            "#8fc7bb",
            9,
            opacity=0.5,
        )
        for x, y, c in ((420, 760, "#ff9a5c"), (980, 520, "#ffd27a"), (1500, 830, "#ff9fb0"), (2080, 600, "#ff9a5c")):
            a.fill(
                curve([(x + u, y + v, e) for u, v, e in pts("-80,0 -30,-30 30,-22 60,0! 96,-26! 88,0 96,26! 60,0! 30,22 -30,30")]),
                c,
                opacity=0.75,
            )
    if k == "greenhouse":
        a.fill(whole(DOWN), "#2f5f4c")
        a.fill(f"M0 0H{W}v150H0z", "#a8684e")
        a.fill(rows(r, 0, W, 20, 140, 96, 40, 0.45), "#b5755a")
        a.fill(f"M0 150H{W}v20H0z", NIGHT, opacity=0.3)
        for j, y in enumerate((330, 560, 790)):
            a.fill(f"M0 {y-20}H{W}v90H0z", "#5a3f38")
            [bush(a, x + (j % 2) * 90, y, 78, r.choice(("#3f9a58", "#4fa848", "#3a8a62"))) for x in range(60, W, 180)]
            a.fill(
                "".join(ell(x + (j % 2) * 90 + r.randint(-40, 40), y - r.randint(20, 60), 13) for x in range(60, W, 90)),
                ("#ffb3a0", "#ffd95a", "#c9a0f0")[j],
            )
        for x in (300, 1240, 2180):
            a.fill(f"M{x-10} 300h20v600h-20z", "#5b3b34")
            a.fill(ell(x, 290, 200), g)
            lantern(a, x, 290, 3.6)
    if k == "tram":
        a.fill(whole(DOWN), "#46505c")
        a.fill(rows(r, 0, W, 560, 1500, 150, 74, 0.6), "#505c68")
        a.fill(f"M0 0H{W}v210H0z", "#a83c3c")
        a.fill(f"M0 60H{W}v16H0z", "#e0a846")
        a.fill(f"M0 200H{W}v50H0z", "#6d2a34")
        a.fill(f"M0 470H{W}v26H0z", "#b9c6cc")
        a.fill(f"M0 496H{W}v40H0z", "#6b4a40")
        for x in (330, 700, 1775, 2145):
            a.fill(ell(x, 350, 140), "#23333c")
            a.fill(ell(x, 350, 104), "#6f8b92")
            a.fill(ell(x, 350, 40), "#e0a846")
            a.stroke("".join(f"M{x} 350l{n(96*math.cos(i*1.047))} {n(96*math.sin(i*1.047))}" for i in range(6)), "#4a5f66", 12)
        a.fill(rr(210, 250, 610, 46, 14) + rr(1655, 250, 610, 46, 14), "#33434c")
    into_night(a, DOWN, False)
    return a


if __name__ == "__main__":
    for k in ("attic", "garage", "rooftop", "boathouse", "greenhouse", "tram"):
        over(k).save(f"{HERE}/over-{k}.svg")
        under(k).save(f"{HERE}/under-{k}.svg")
