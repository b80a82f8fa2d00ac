#!/usr/bin/env python3
"""Chooses moves, boss hit points and rank scores by battles played with the game's own rules, so that the win rate follows want().

tune.py [BATTLES [STAGE...]]   measures all stages or these, writes numbers.txt and runs make_stages.py
tune.py table [BATTLES]        only measures, and writes the tables of README.md
"""
import os, pathlib, re, subprocess, sys

HERE = pathlib.Path(__file__).resolve().parent
MASTER, ROOT, NUMBERS = HERE.parent, HERE.parents[2], HERE / "numbers.txt"
COLUMNS = "stage moves hp d c b a s".split()
BOSS_MOVES = {"010": 20, "020": 22, "030": 24, "040": 25}


def want(name):
    """percent of battles won by a careful player with the team that balance.md expects there"""
    n = int(name)
    if n > 200000:
        return {2: 94, 3: 92, 5: 90, 6: 85}[n % 10] if n > 300000 else {1: 97, 2: 94, 3: 91, 4: 88}[n % 10]
    lap, n = divmod(n, 1000)
    if n > 900:                                                # secret roads
        return (74, 70)[lap - 1] - (6, 5)[lap - 1] * (n - 900)
    if lap == 1 and n < 4:                                     # lessons
        return 99.5
    start, end, first = ((96, 54, 4), (80, 54, 1))[lap - 1]
    return start - (n - first) * (start - end) / (40 - first) - (5 if n % 10 == 0 else 0) + (4 if n % 10 == 1 else 0)


def read(path):
    head, *lines = path.read_text(encoding="utf-8").splitlines()
    return [dict(zip(head.split("\t"), line.split("\t"))) for line in lines]


def battles(count, *stages):
    """stage: its moves, wins within 8, 9, 10 ... moves, scores"""
    parts, program = os.cpu_count(), next(ROOT.glob("tools/Battles/bin/Release/*/*/Battles.dll"))
    running = [subprocess.Popen(["dotnet", program, str(count), str(i), str(parts), *stages], stdout=subprocess.PIPE, text=True) for i in range(parts)]
    lines = [line.split("\t") for program in running for line in program.communicate()[0].splitlines()]
    if any(program.returncode for program in running):
        sys.exit("a battle failed")
    return {name: (int(moves), [float(v) for v in curve.split(",")], [int(v) for v in scores]) for name, moves, curve, *scores in lines}


def smooth(value):
    """two figures are enough"""
    unit = 10 ** max(0, len(str(int(value))) - 2)
    return int(round(value / unit) * unit)


def write(numbers):
    rows = [dict(zip(COLUMNS, COLUMNS)), *(numbers[key] for key in sorted(numbers))]
    NUMBERS.write_text("".join("\t".join(str(row[c]) for c in COLUMNS) + "\n" for row in rows))
    subprocess.run([sys.executable, MASTER / "make_stages.py"], check=True)


def tune(count, *stages):
    details = {d["stage_detail_id"]: d for d in read(MASTER / "ingame/stage_detail.tsv")}
    numbers = {row["stage"]: row for row in read(NUMBERS)}
    key = lambda name: "10" + name if len(name) == 4 else name
    is_boss = lambda name: any(details[key(name)][f"enemy{k}_type"] in ("BossMiddle", "BossBig") for k in "123")

    found = battles(count, *stages)
    bosses = [name for name in found if is_boss(name)]
    for name, (_, within, _) in found.items():
        numbers[key(name)]["moves"] = BOSS_MOVES.get(name[1:], 20) if name in bosses else min(range(len(within)), key=lambda i: abs(within[i] - want(name))) + 8
    for _ in range(3):                                         # the moves that a boss takes follow his hit points, but not quite
        for name in bosses:
            within, goal, row = found[name][1], want(name), numbers[key(name)]
            i = next((i for i, won in enumerate(within) if won >= goal), len(within) - 1)
            needed = i + 8 - ((within[i] - goal) / (within[i] - within[i - 1]) if i and within[i] > within[i - 1] else 0)
            row["hp"] = smooth(float(row["hp"]) * row["moves"] / needed)
        write(numbers)
        if bosses:
            found |= battles(count, *bosses)

    found = battles(count, *stages)
    for name, (_, _, scores) in found.items():
        c, b, a, s = map(smooth, scores)
        numbers[key(name)] |= dict(d=smooth(c * .6), c=c, b=b, a=a, s=s)
    write(numbers)
    if not stages:
        table(found)


def table(found):
    rates = {name: within[moves - 8] for name, (moves, within, _) in found.items()}
    percent = lambda name: f"{rates[name]:.0f}"
    lines = ["| district | " + " | ".join(map(str, range(1, 10))) + " | boss | secret |", "|" + "---|" * 12]
    for lap in (1, 2):
        for d, name in enumerate(("Ferry Steps", "Rope Walk", "Salt Street", "Net Lofts")):
            lines.append(f"| {name}{', second lap' * (lap - 1)} | " + " | ".join(percent(str(1000 * lap + 10 * d + i)) for i in range(1, 11)) + f" | {percent(str(1000 * lap + 901 + d))} |")
    training = [[won for name, won in rates.items() if name[0] == "2" and len(name) == 6 and name[-1] == level] for level in "1234"]
    lines.append("\nTraining, levels 1 to 4: " + ", ".join(f"{sum(won) / len(won):.0f}" for won in training) + ". Lantern Walk: " + ", ".join(percent(name) for name in sorted(rates) if name[0] == "3") + ".")
    page = HERE / "README.md"
    text = page.read_text(encoding="utf-8")
    page.write_text(re.sub(r"(?s)(<!-- rates -->\n).*?(\n<!-- end -->)", lambda m: m[1] + "\n".join(lines) + m[2], text), encoding="utf-8")


if __name__ == "__main__":
    subprocess.run(["dotnet", "build", ROOT / "tools/Battles", "-c", "Release", "-v", "q", "-nologo"], check=True, stdout=subprocess.DEVNULL)
    if sys.argv[1:2] == ["table"]:
        table(battles(int((sys.argv[2:] or [300])[0])))
    else:
        tune(int((sys.argv[1:] or [300])[0]), *sys.argv[2:])
