"""Compares each edition of what comes back with an earlier one: all rows that belong to it, such as prices, presents and texts.

New tables and rows are included automatically. Whatever changes from edition to edition has to be listed in TURNS.
"""
import re
from datetime import datetime
from rows import HERE, LAST, YEARS, moment, read

# What changes, and after how many editions it repeats: a whole table (or the rows of one name in it), or a single column
TURNS = {
    "raid_base": 2,
    "marathon_base 0": 2,  # every second run has two halves, each with a ranking
    "marathon_base 1": 4,  # each encore features other couriers
    "marathon_story": 4,
    "marathon_level_story": 4,
    "raid_story": 4,
    "raid_stage.story_json_path": 4,
    "idle_story": 4,  # one series a season
    "box_table.box_ptn_type_id": 4,
    "raid_base.limited_edition_id": 4,
    "raid_stage.puzzle_sub_skill_id": 5,
    "edition_base": 4,
    "special_stage_base": 4,
    "fes_gacha_detail": 4,
    "fes_gacha_reward": 4,
    "fes_gacha_base.appeal_reward_text": 4,
    "fes_gacha_base.voice_name": 5,
    "limited_exchange_item.option_id": 8,
    "main_mission_term": 3,
    "limited_mission_base Raffle": 3,
    "training_stage_reward": 3,
    "training_stage_reward_bonus": 3,
    "announce_v2 Open house at your hideout": 5,
    "social_layout_score_term_boost": 5,
    "announce_v2.desc": 5,
}
WEEKLY = {"daily_mission_base"}  # depends on the day of the week and on events
NAMES = {"shop_item": "item_type", "marathon_base": "is_revival"}  # the column that tells editions apart if no text does
# Columns whose number may lead to something else, as long as that has the same name
LEADS = {
    "banner.dest_scene_param": ["gacha_base.gacha_id"],
    "announce_v2.dest_scene_param": ["gacha_base.gacha_id"],
    "shop_item.option_id": ["raid_base.raid_id"],
    "limited_mission_pattern.value_1": ["raid_base.raid_id"],
    "main_mission_term.main_mission_id": ["main_mission.main_mission_id"],
    "special_page_view_transition_setting.transition_id": [
        "gacha_base.gacha_id",
        "scratch_base.scratch_event_id",
        "limited_mission_base.limited_mission_id",
    ],
}
FIRST = YEARS[0], 1, 1, 16, 0, 0


class Editions:
    """keys, refs: as in check.py"""

    def __init__(self, tables, columns, keys, refs):
        self.tables, self.columns = tables, {table: found for table, (_, found) in columns.items()}
        self.index, self.reached = {}, set()
        self.words = {
            (word["table"], word["id"], word["column"]): (word["fr"], word["ko"], word["zh-TW"])
            for path in (HERE / "i18n").glob("*.tsv")
            for word in read(path)
        }
        self.keys = {(table, column) for table, columns in keys for column in columns.split(",")}
        # Which columns refer to a column, and to which it refers: as in the references, or to the only table with a key of this name.
        known, self.ways = {}, {}
        for table, column in keys:
            if "," not in column and column != "reward_id":
                known.setdefault(column, []).append((table, column))
        leads = {
            (table, column): [place for place in known.get(column, ()) if place[0] != table]
            for table in tables
            for column, _ in self.columns[table]
        }
        leads |= {(table, column): [tuple(one.split(".")) for one in target.split("|")] for table, column, target in refs}
        for place, targets in leads.items():
            self.ways.setdefault(place, []).extend(targets)
            for target in targets:
                self.ways.setdefault(target, []).append(place)

    def faults(self):
        for table, name, found in self.series():
            if all((table, row["id"]) in self.reached for rows in found.values() for row in rows):
                continue  # was compared as a part of something else
            what, order = f"{table} {name}".strip(), sorted(found)
            for begin in order:
                if not any(row.get("end_date") in ("0", LAST) for row in found[begin]):
                    yield from (
                        f"{what}: begins on {begin[:3]}, but not in {year}"
                        for year in (begin[0] - 1, begin[0] + 1)
                        if year in YEARS and (year, *begin[1:]) not in found
                    )
                for place, column, one, two in self.differences(table, found[begin], found.get((begin[0] + 1, *begin[1:]), []), dates=True):
                    yield f"{what}: {place} {column} was {one} and is {two}"
            usual = TURNS.get(what) or TURNS.get(table, 1)
            turns = [usual]
            for turn in turns:
                for one, two in zip(order, order[turn:]):
                    for place, column, *values in self.differences(table, found[one], found[two]):
                        own = TURNS.get(f"{place}.{column}") or TURNS.get(place, usual)
                        if own == turn:
                            yield f"{what}: {place} {column} was {values[0][:60]} and is {values[1][:60]}"
                        elif own not in turns:
                            turns.append(own)

    def series(self):
        """Yields the table, the name, and the rows by the moment when they begin. Events come first, as most other rows belong to them."""
        events = "marathon_base", "raid_base", "idle_base"
        for table in sorted(self.tables.keys() - WEEKLY, key=lambda table: (table not in events, not table.endswith("_base"), table)):
            start, name, found = next((c for c, _ in self.columns[table] if "start_date" in c), None), self.name(table), {}
            for row in self.tables[table] if start else ():
                found.setdefault(row[name] if name else "", {}).setdefault(moment(row[start]), []).append(row)
            for name, editions in found.items():
                if (FIRST[0] + 1, *FIRST[1:]) in editions:  # the first edition may have begun before the calendar
                    editions.setdefault(
                        FIRST,
                        [
                            row
                            for begin in editions
                            if begin < FIRST[:1]
                            for row in editions[begin]
                            if row.get("end_date", LAST) != LAST and moment(row["end_date"]) > FIRST
                        ],
                    )
                yield table, name, {begin: rows for begin, rows in editions.items() if begin >= FIRST[:1]}

    def name(self, table):
        return NAMES.get(table) or next(
            (
                column
                for column, kind in self.columns[table]
                if kind == "TEXT" and re.search("(^|_)(name|title|word)$", column) and column != "dest_scene_name"
            ),
            None,
        )

    def differences(self, table, one, two, dates=False):
        """Compares two editions. Returns the table, column and both values of each
        difference: either only dates that aren't a year apart, or only the rest."""
        self.same, self.seen, self.found = set(), set(), []
        if one and two:
            self.compare(table, one, two, dates)
        alike = lambda one, other: one.count(",") == other.count(",") and all(
            x == y or (x, y) in self.same for x, y in zip(one.split(","), other.split(","))
        )
        return [found for found in self.found if ("date" in found[1]) == dates and not alike(*found[2:])]

    def compare(self, table, one, two, dates):
        pair = table, *(row["id"] for row in one), *(row["id"] for row in two)
        if pair in self.seen:
            return
        if self.seen:
            self.reached |= {(table, row["id"]) for row in one + two}
        self.seen.add(pair)
        if len(one) != len(two):
            self.found.append((table, "", f"{len(one)} rows", f"{len(two)} rows"))
        sides = [{id(row) for row in rows} for rows in (one, two)]
        for old, new in zip(one, two):
            for column in old:
                if column != "id" and (old[column] != new[column] or self.text(table, old, column) != self.text(table, new, column)):
                    self.cell(table, column, (old[column], new[column]), sides, dates)

    def cell(self, table, column, values, sides, dates):
        if "date" in column:
            if dates and not a_year_apart(*values):
                self.found.append((table, column, *values))
        elif self.is_number_of_its_own(table, column, values, sides):
            self.same.add(values)
            for place in self.ways.get((table, column), ()):
                self.compare(place[0], *(self.rows(*place, value) for value in values), dates)
        elif not any(set.intersection(*(self.names(place, value) for value in values)) for place in LEADS.get(f"{table}.{column}", ())):
            self.found.append((table, column, *values))
            if column.endswith("reward_ids"):  # compare the rewards themselves, as a list may contain a new id
                given = f"{table.split('_')[0]}_stage_reward_detail"
                self.compare(
                    given,
                    *([row for number in value.split(",") for row in self.rows(given, "stage_reward_id", number)] for value in values),
                    dates,
                )

    def is_number_of_its_own(self, table, column, values, sides):
        """Whether only this edition uses the number."""
        return (
            ((table, column) in self.keys or self.ways.get((table, column)))
            and "0" not in values
            and all(id(row) in side for side, value in zip(sides, values) for row in self.rows(table, column, value))
        )

    def rows(self, table, column, value):
        if (table, column) not in self.index:
            found = self.index[table, column] = {}
            for row in self.tables.get(table, ()):
                found.setdefault(row[column], []).append(row)
        return self.index[table, column].get(value, [])

    def text(self, table, row, column):
        return row[column], self.words.get((table, row["id"], column))

    def names(self, place, value):
        table, column = place.split(".")
        return {self.text(table, row, self.name(table)) for row in self.rows(table, column, value)}


def a_year_apart(one, two):
    if moment(one) < FIRST[:1] or two == LAST:  # begun before the calendar, or never ends
        return True
    return two != "0" and 364 < (datetime(*moment(two)) - datetime(*moment(one))).total_seconds() / 86400 < 367
