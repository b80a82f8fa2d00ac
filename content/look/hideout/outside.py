#!/usr/bin/env python3
"""What surrounds the rooms when the player zooms out: over-ROOM is placed above the room, under-ROOM below it. Both fade into the night."""
import random
from room import *
from scenery import grad, glow_def, lantern, garland, bush

WIDTH, UP, DOWN = 2475, 1300, 1800
SKY = "#12304a"


def whole(h):
    return f"M0 0H{WIDTH}V{h}H0z"


def into_night(art, h, up):
    name = art.id()
    art.defs.append(
        f'<linearGradient id="{name}" x1="0" y1="{1 if up else 0}" x2="0" y2="{0 if up else 1}"><stop offset="0" stop-color="{NIGHT}" stop-opacity=".08"/><stop offset=".35" stop-color="{NIGHT}" stop-opacity=".3"/><stop offset=".85" stop-color="{NIGHT}"/></linearGradient>'
    )
    art.fill(whole(h), f"url(#{name})")


def rows(dice, x0, x1, y0, y1, w, h, share, gap=8):
    """Some of the bricks, tiles or boards of a wall."""
    return "".join(
        f"M{x} {y}h{w-gap}v{h-gap}h{gap-w}z"
        for j, y in enumerate(range(y0, y1, h))
        for x in range(x0 - (j % 2) * w // 2, x1, w)
        if dice.random() < share
    )


def over(room):
    art = Art(WIDTH, UP)
    dice = random.Random(len(room) * 7)
    art.fill(whole(UP), grad(art, ((0, NIGHT), (1, SKY))))
    art.fill(
        "".join(
            f"M{dice.randint(10, WIDTH)} {dice.randint(200, UP-60)}h{(size := dice.choice((5, 7, 9)))}v{size}h-{size}z" for _ in range(90)
        ),
        "#fff3d9",
        opacity=0.6,
    )
    glow = glow_def(art)
    if room == "attic":
        art.fill(f"M1720 {UP-760}h190v420h-190z", "#7a4a44")
        art.fill(f"M1700 {UP-790}h230v46h-230z", "#8f5a50")
        art.fill(f"M1850 {UP-744}h60v400h-60z", "#5f3a3c")
        path = f"M-300 {UP}L260 {UP-560}H{WIDTH-260}L{WIDTH+300} {UP}z"
        art.within(path)
        art.fill(path, "#6b3440")
        art.fill(
            "".join(f"M{x} {UP-y}a46 40 0 0 0 92 0z" for j, y in enumerate(range(70, 600, 70)) for x in range(-46 * (j % 2), WIDTH, 92)),
            "#7d3f48",
        )
        art.close()
        art.fill(f"M240 {UP-580}H{WIDTH-240}v34H240z", "#4a2438")
        for x in (620, 1240):
            art.fill(f"M{x-110} {UP-120}V{UP-330}L{x} {UP-430}L{x+110} {UP-330}V{UP-120}z", "#8a5f4c")
            art.fill(f"M{x-150} {UP-310}L{x} {UP-470}L{x+150} {UP-310}l-30 10L{x} {UP-424}L{x-120} {UP-300}z", "#4a2438")
            art.fill(ellipse(x, UP - 230, 220), glow)
            art.fill(round_rect(x - 56, UP - 310, 112, 150, 50), "#ffd27a")
            art.fill(f"M{x-5} {UP-310}h10v150h-10zM{x-56} {UP-240}h112v10h-112z", "#8a5f4c")
        art.fill(f"M0 {UP-40}H{WIDTH}V{UP}H0z", "#4a2f38")
    if room == "garage":
        art.fill(f"M0 {UP-130}H{WIDTH}V{UP}H0z", "#285a64")
        art.fill(rows(dice, 0, WIDTH, UP - 100, UP - 10, 116, 40, 0.3), "#31707a")
        art.fill(f"M0 {UP-150}H{WIDTH}v30H0z", "#b9824e")
        x = 1700
        art.fill("".join(f"M{x+dx} {UP-420}h18v290h-18z" for dx in (0, 130, 262)), "#4a3440")
        art.fill(f"M{x-30} {UP-720}h340v310h-340z", "#7a5242")
        art.fill("".join(f"M{x-30} {UP-720+i*100}h340v16h-340z" for i in range(4)), "#4a3440")
        art.fill(f"M{x-50} {UP-716}L{x+140} {UP-850}L{x+330} {UP-716}z", "#5f3a3c")
        art.stroke(f"M420 {UP-150}V{UP-520}M340 {UP-440}H500M360 {UP-500}H480", "#4a5f66", 12)
        garland(art, 60, UP - 330, 1660, UP - 330, 90, 9, 2.6, glow)
        art.fill(f"M50 {UP-340}h16v200h-16z", "#4a3440")
    if room == "boathouse":
        path = f"M-160 {UP}L420 {UP-430}H{WIDTH-420}L{WIDTH+160} {UP}z"
        art.within(path)
        art.fill(path, "#35505a")
        art.fill("".join(f"M0 {UP-y}H{WIDTH}v10H0z" for y in range(60, 440, 74)), "#2b424c")
        art.close()
        art.fill(f"M400 {UP-452}H{WIDTH-400}v34H400z", "#8a5f4c")
        art.fill(f"M0 {UP-30}H{WIDTH}V{UP}H0z", "#56363a")
        x = 1240
        art.stroke(f"M{x} {UP-450}V{UP-640}M{x-90} {UP-560}H{x+90}", "#e0a846", 12)
        art.fill(
            curve(
                [
                    (x + dx * 1.6, UP - 690 + dy * 1.6, corner)
                    for dx, dy, corner in as_points("-80,0 -30,-30 30,-22 60,0! 96,-26! 88,0 96,26! 60,0! 30,22 -30,30")
                ]
            ),
            "#e0a846",
        )
        garland(art, 500, UP - 400, 1980, UP - 400, 110, 9, 2.6, glow)
    if room == "greenhouse":
        path = f"M0 {UP}L{WIDTH/2:g} {UP-620}L{WIDTH} {UP}z"
        art.fill(path, "#3f7f7c", opacity=0.75)
        art.within(path)
        art.fill(
            "".join(f"M{x} {UP-640}h14V{UP}h-14z" for x in range(40, WIDTH, 206)) + f"M0 {UP-210}H{WIDTH}v12H0zM0 {UP-420}H{WIDTH}v12H0z",
            "#c9d9cc",
        )
        art.close()
        art.stroke(f"M0 {UP-6}L{WIDTH/2:g} {UP-620}L{WIDTH} {UP-6}", "#e6efe0", 30)
        art.fill(f"M0 {UP-24}H{WIDTH}V{UP}H0z", "#e6efe0")
        art.fill(ellipse(WIDTH / 2, UP - 640, 40), "#e0a846")
    if room == "tram":
        art.stroke(f"M0 {UP-620}H{WIDTH}", "#3a4f5c", 9)
        art.stroke(f"M1020 {UP-150}L1420 {UP-380}L1120 {UP-606}M1020 {UP-606}H1220", "#8fa9ae", 16)
        art.fill(ellipse(1120, UP - 620, 130), glow_def(art, SPARK, 0.8))
        art.fill(round_rect(60, UP - 120, WIDTH - 120, 170, 60), "#a83c3c")
        art.fill(f"M60 {UP-36}H{WIDTH-60}v12H60z", "#e0a846")
        art.fill(round_rect(760, UP - 190, 560, 90, 26), "#8a2f38")
    into_night(art, UP, True) if room != "rooftop" else None
    return art


def front(art, dice, glow, wall, brick):
    """A house front with two floors, a shop and the lane."""
    art.fill(whole(DOWN), wall)
    art.fill(rows(dice, 0, WIDTH, 60, 1200, 108, 46, 0.22), brick)
    art.fill(f"M0 0H{WIDTH}v34H0z", "#4a2f38")
    art.fill(f"M0 34H{WIDTH}v14H0z", NIGHT, opacity=0.3)
    for i, x in enumerate(range(150, WIDTH, 440)):
        lit = i % 3 != 1
        art.fill(round_rect(x - 16, 124, 232, 316, 14), "#e9d3a6", opacity=0.55)
        art.fill(round_rect(x, 140, 200, 284, 8), "#ffd27a" if lit else "#1d4a5e")
        lit and art.fill(f"M{x} 140h70q0 150-70 230zM{x+200} 140h-70q0 150 70 230z", "#ef8a5a", opacity=0.8)
        art.fill(f"M{x+95} 140h10v284h-10zM{x} 270h200v10H{x}z", "#7a5242")
        art.fill(f"M{x-24} 430h248v44H{x-24}z", "#7a5242")
        [bush(art, x + dx, 432, 44, colour) for dx, colour in ((20, "#3f9a58"), (90, "#4fa848"), (164, "#3f9a58"))]
        art.fill("".join(ellipse(x + dx, 408 - (dx % 3) * 7, 8) for dx in (10, 52, 98, 140, 186)), "#ffb3a0")
    garland(art, -40, 530, WIDTH + 40, 530, 60, 13, 2.6, glow)
    for i, x in enumerate((90, 900, 1710)):
        art.fill(f"M{x} 780h660v470h-660z", "#ffcf7a" if i != 1 else "#2f6a76")
        art.fill(f"M{x+216} 780h14v470h-14zM{x+430} 780h14v470h-14z", "#7a5242")
        art.fill("".join(f"M{x-20+dx*100} 700h100v90a50 34 0 0 1-100 0z" for dx in range(7)), "#fff3d9")
        art.fill("".join(f"M{x-20+dx*100} 700h100v90a50 34 0 0 1-100 0z" for dx in range(0, 7, 2)), ("#ef5a45", "#2f8a8c", "#ffb84d")[i])
    art.fill(f"M0 1250H{WIDTH}V{DOWN}H0z", "#4f5f6c")
    art.fill(f"M0 1250H{WIDTH}v26H0z", "#8fa0a8")


def under(room):
    art = Art(WIDTH, DOWN)
    dice = random.Random(len(room) * 5)
    glow = glow_def(art)
    if room in ("attic", "rooftop"):
        front(art, dice, glow, *(("#5f4a58", "#6b5464") if room == "attic" else ("#6f5060", "#7a5a68")))
    if room == "garage":
        art.fill(whole(DOWN), "#3f4f5c")
        art.fill(f"M0 0H{WIDTH}v60H0z", "#8fa0a8")
        art.fill(f"M0 60H{WIDTH}v36H0z", "#5f707a")
        art.fill("".join(f"M{x} 470h230v26h-230z" for x in range(60, WIDTH, 420)), "#f0c14e")
        art.fill(f"M0 880H{WIDTH}v60H0z", "#8fa0a8")
        art.fill(f"M0 940H{WIDTH}V{DOWN}H0z", "#5f707a")
        art.fill(rows(dice, 0, WIDTH, 960, 1500, 210, 90, 0.5), "#6a7c86")
        art.fill(ellipse(1700, 690, 120, 44), "#2b3a44")
        art.fill(ellipse(1700, 684, 104, 36), "#55666f")
        for x in (380, 1240, 2100):
            art.fill(ellipse(x, 640, 520, 190), glow_def(art, "#ffd08a", 0.35))
            art.fill(f"M{x-12} 260h24v640h-24z", "#23333c")
            art.fill(ellipse(x, 250, 190), glow)
            lantern(art, x, 250, 4)
    if room == "boathouse":
        art.fill(whole(DOWN), grad(art, ((0, "#35707a"), (0.5, "#1d4f5c"), (1, NIGHT))))
        art.fill(f"M0 0H{WIDTH}v64H0z", "#6d483c")
        art.fill(f"M0 50H{WIDTH}v14H0z", "#4a3238")
        art.fill("".join(f"M{x} 40h74V{DOWN}h-74z" for x in range(120, WIDTH, 440)), "#5f4038")
        art.fill("".join(f"M{x+50} 40h24V{DOWN}h-24z" for x in range(120, WIDTH, 440)), "#4a3238")
        art.stroke(
            "".join(f"M{x} {y}q60-26 120 0t120 0" for x, y in ((dice.randint(0, WIDTH - 240), dice.randint(190, 900)) for _ in range(26))),
            "#8fc7bb",
            9,
            opacity=0.5,
        )
        for x, y, colour in ((420, 760, "#ff9a5c"), (980, 520, "#ffd27a"), (1500, 830, "#ff9fb0"), (2080, 600, "#ff9a5c")):
            art.fill(
                curve(
                    [
                        (x + dx, y + dy, corner)
                        for dx, dy, corner in as_points("-80,0 -30,-30 30,-22 60,0! 96,-26! 88,0 96,26! 60,0! 30,22 -30,30")
                    ]
                ),
                colour,
                opacity=0.75,
            )
    if room == "greenhouse":
        art.fill(whole(DOWN), "#2f5f4c")
        art.fill(f"M0 0H{WIDTH}v150H0z", "#a8684e")
        art.fill(rows(dice, 0, WIDTH, 20, 140, 96, 40, 0.45), "#b5755a")
        art.fill(f"M0 150H{WIDTH}v20H0z", NIGHT, opacity=0.3)
        for j, y in enumerate((330, 560, 790)):
            art.fill(f"M0 {y-20}H{WIDTH}v90H0z", "#5a3f38")
            [bush(art, x + (j % 2) * 90, y, 78, dice.choice(("#3f9a58", "#4fa848", "#3a8a62"))) for x in range(60, WIDTH, 180)]
            art.fill(
                "".join(ellipse(x + (j % 2) * 90 + dice.randint(-40, 40), y - dice.randint(20, 60), 13) for x in range(60, WIDTH, 90)),
                ("#ffb3a0", "#ffd95a", "#c9a0f0")[j],
            )
        for x in (300, 1240, 2180):
            art.fill(f"M{x-10} 300h20v600h-20z", "#5b3b34")
            art.fill(ellipse(x, 290, 200), glow)
            lantern(art, x, 290, 3.6)
    if room == "tram":
        art.fill(whole(DOWN), "#46505c")
        art.fill(rows(dice, 0, WIDTH, 560, 1500, 150, 74, 0.6), "#505c68")
        art.fill(f"M0 0H{WIDTH}v210H0z", "#a83c3c")
        art.fill(f"M0 60H{WIDTH}v16H0z", "#e0a846")
        art.fill(f"M0 200H{WIDTH}v50H0z", "#6d2a34")
        art.fill(f"M0 470H{WIDTH}v26H0z", "#b9c6cc")
        art.fill(f"M0 496H{WIDTH}v40H0z", "#6b4a40")
        for x in (330, 700, 1775, 2145):
            art.fill(ellipse(x, 350, 140), "#23333c")
            art.fill(ellipse(x, 350, 104), "#6f8b92")
            art.fill(ellipse(x, 350, 40), "#e0a846")
            art.stroke("".join(f"M{x} 350l{num(96*math.cos(i*1.047))} {num(96*math.sin(i*1.047))}" for i in range(6)), "#4a5f66", 12)
        art.fill(round_rect(210, 250, 610, 46, 14) + round_rect(1655, 250, 610, 46, 14), "#33434c")
    into_night(art, DOWN, False)
    return art


if __name__ == "__main__":
    for room in ("attic", "garage", "rooftop", "boathouse", "greenhouse", "tram"):
        over(room).save(f"{HERE}/over-{room}.svg")
        under(room).save(f"{HERE}/under-{room}.svg")
