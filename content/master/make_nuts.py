#!/usr/bin/env python3
"""Creates 200 nut puzzles that are as hard as numbers 20 to 30, and writes
them to nuts.txt with a solution each, from where make_games.py takes them.

The difficulty is how often a simulated player solves a puzzle who only puts equal nuts together and never plans ahead.
"""
import random
from functools import cache
from make_games import Bolt, HERE, solves

COUNT, SIZE, TRIES, LUCK = 200, 4, 80, (0.01, 0.2)


@cache
def run(nuts):
    return len(nuts) - len(nuts.rstrip(nuts[-1]))


@cache
def is_done(nuts):
    return len(nuts) == SIZE and len(set(nuts)) == 1


def moves(state):
    """Yields all moves: from, to, and whether the nut lands on an equal one."""
    targets = [(j, target[-1:]) for j, target in enumerate(state) if len(target) < SIZE]
    for i, source in enumerate(state):
        if source and not is_done(source):
            for j, colour in targets:
                if i != j and (colour == source[-1] if colour else run(source) < len(source)):
                    yield i, j, bool(colour)


def after(state, i, j):
    bolts, source = list(state), state[i]
    count = min(run(source), SIZE - len(state[j]))
    bolts[i], bolts[j] = source[:-count], state[j] + source[-count:]
    return tuple(bolts)


def solve(state, most=20000):
    """Returns the first solution that a search finds, or None. It tries matching nuts first."""
    waiting, seen = [(state, ())], set()
    while waiting and len(seen) < most:
        state, way = waiting.pop()
        if all(not nuts or is_done(nuts) for nuts in state):
            return way
        if (key := tuple(sorted(state))) in seen:
            continue
        seen.add(key)
        waiting += [(after(state, i, j), (*way, (i, j))) for i, j, _ in sorted(moves(state), key=lambda move: move[2])]


def luck(state, dice):
    won, known = 0, {}
    for _ in range(TRIES):
        now = state
        for _ in range(100):
            if now not in known:
                ways = list(moves(now))
                known[now] = [after(now, i, j) for i, j, _ in [way for way in ways if way[2]] or ways]
            if not known[now]:
                break
            now = dice.choice(known[now])
        won += all(not nuts or is_done(nuts) for nuts in now)
    return won / TRIES


def with_hidden(texts, taps):
    """Returns the taps for a puzzle with hidden nuts. A nut that was hidden doesn't move together with its equal, so it needs another tap."""
    bolts, ways = [Bolt(text) for text in texts], []
    for bolt in bolts:
        for nut in bolt.nuts[:-1]:
            nut[1] = True
    for tap in taps:
        source, target = (bolts[ord(letter) - 97] for letter in tap)
        colour = source.nuts[-1][0]
        while source.nuts and source.nuts[-1][0] == colour and target.takes(source.nuts[-1]):
            ways.append(tap)
            target.nuts.append(source.nuts.pop())
            while source.nuts and source.nuts[-1] == target.nuts[-1] and target.takes(source.nuts[-1]):
                target.nuts.append(source.nuts.pop())
            for bolt in bolts:
                bolt.reveal()
    return ways


def main():
    dice, lines = random.Random(31), []
    while len(lines) < COUNT:
        nuts = [colour for colour in dice.sample("123456789", dice.choice((6, 7, 7, 8, 8, 9))) for _ in range(SIZE)]
        dice.shuffle(nuts)
        state = tuple("".join(nuts[i : i + SIZE]) for i in range(0, len(nuts), SIZE)) + ("", "")
        if any(map(is_done, state)) or not LUCK[0] <= luck(state, dice) <= LUCK[1] or not (way := solve(state)):
            continue
        texts, taps = [bolt or "." * SIZE for bolt in state], [chr(97 + i) + chr(97 + j) for i, j in way]
        hidden = len(lines) % 5 == 4
        if hidden:
            taps = with_hidden(texts, taps)
        if solves([Bolt(text) for text in texts], hidden, taps):
            lines.append(f"{'? ' * hidden}{' '.join(texts)} | {' '.join(taps)}")
    (HERE / "nuts.txt").write_text("\n".join(lines) + "\n")


if __name__ == "__main__":
    main()
