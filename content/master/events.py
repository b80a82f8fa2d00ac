"""The calendar of the three events, and their numbers. All of them share one series of numbers, with four places for each quarter (ids.md).

Dates are in the game's clock. There, a day begins at 16:00, which is midnight for players:
begin(2027, 1, 16) is the first moment of the 16th, until(2027, 1, 28) the last one of the 28th.
"""
from datetime import datetime, timedelta
from typing import NamedTuple
from rows import YEARS, begin, stamp

TOWN_RUN, BIG_JOB, NIGHT_RIDE = "marathon", "raid", "idle"
PLACES = [(year, place) for year in YEARS for place in range(16)] + [
    (YEARS.stop, 0)
]  # one more, so that the next event can be announced until the last day
COUNTING = timedelta(hours=4)  # from the end of an event to its results
KINDS = TOWN_RUN, BIG_JOB, TOWN_RUN, NIGHT_RIDE


class Run(NamedTuple):
    kind: str
    number: int
    start: datetime
    end: datetime
    closed: datetime  # points can be spent until then
    is_encore: bool = False
    second_half: datetime | None = None  # when the second half of a split event begins, with a new ranking

    @property
    def missions(self):
        """The number of its list of missions, or 0 for an encore."""
        return 0 if self.is_encore else 10000 + self.number if self.number > 100 else {TOWN_RUN: 11, BIG_JOB: 12, NIGHT_RIDE: 13}[self.kind]


def until(year, month, day):
    return begin(year, month, day) + timedelta(days=1, seconds=-1)


def runs():
    """Returns all runs in chronological order."""
    opened, new_year = datetime(2026, 1, 1), begin(2027, 1, 1) - timedelta(seconds=1)
    found = [
        Run(BIG_JOB, 2, opened, new_year, until(2027, 1, 14)),
        Run(NIGHT_RIDE, 1, opened, new_year, until(2027, 1, 14)),
        Run(TOWN_RUN, 1, opened, until(2027, 1, 14), begin(2027, 2, 1) - timedelta(seconds=1)),
    ]
    for year, place in PLACES[1:]:  # January 2027's Town Run is already in the list
        quarter, turn = divmod(place, 4)
        month, is_encore = 3 * quarter + (1, 2, 2, 3)[turn], turn == 2
        first_day, last_day = (16, 28) if is_encore else (1, 14)
        found.append(
            Run(
                KINDS[turn],
                101 + 16 * (year - 2027) + place,
                begin(year, month, first_day),
                until(year, month, last_day),
                until(year, month + 1, 14) if is_encore else begin(year, month + 1, 1) - timedelta(seconds=1),
                is_encore,
                begin(year, month, 7) if quarter % 2 and turn < 2 else None,
            )
        )
    return found


# In each Big Job, pieces of another colour score more.
STRONG_COLOUR = {run.number: 1 + n % 5 for n, run in enumerate(run for run in runs() if run.kind == BIG_JOB)}

if __name__ == "__main__":
    for run in runs():
        print(
            run.number,
            run.kind,
            stamp(run.start),
            stamp(run.end),
            stamp(run.closed),
            "encore" if run.is_encore else "",
            run.second_half or "",
        )
