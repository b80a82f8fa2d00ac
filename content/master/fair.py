"""The Harbour Fairs: one before the calendar, then one at the end of each quarter. Everything that players can
use up there has the number of the fair: its page, the festival, the scratch card and the limited exchange."""
from typing import NamedTuple
from rows import BEFORE, QUARTERS, term


class Fair(NamedTuple):
    number: int
    waiting: dict  # a week of countdown
    open: dict
    selling: dict  # a week longer: for the exchange of festival coins, and to fetch prizes

    @property
    def missions(self):
        """The list of missions that give scratch cards."""
        return 21 if self.number == 1 else 2100 + self.number

    @property
    def calendar(self):
        return 20 + self.number


FAIRS = [
    Fair(1, {}, dict(end_date=BEFORE), dict(end_date=term(2027, 1, 1, 9)["end_date"])),
    *(
        Fair(
            1 + quarter,
            term(year, month + 2, 9, 16),
            term(year, month + 2, 16, 1),
            term(year, month + 2, 16, 9) | dict(end_date=term(year, month + 3, 1, 9)["end_date"]),
        )
        for quarter, year, month in QUARTERS
    ),
]
