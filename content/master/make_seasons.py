#!/usr/bin/env python3
"""The seasons: the decoration of the town (edition), the short scene with which each begins, and the menu with all of these scenes.

A season lasts for the first two months of a quarter. In the third one, the town looks as usual.
Seasonal rows have to come before those that are always open, as the first open row decides.
"""
from datetime import timedelta
from events import YEARS, begin, stamp
from rows import Book, words

SEASONS = words("seasons", "seasons")
TOWN_RUN, STORMY_JOB = 1, 2  # editions for events, in any season
SOUNDS = dict(
    se_attack_path="attack",
    se_punch_path="puzzle_punch",
    se_wpunch_path="puzzle_Wpunch",
    se_punch_kick_path="puzzle_punchkick",
    se_kick_path="puzzle_kick",
    se_wkick_path="puzzle_Wkick",
    se_rainbow_punch_path="puzzle_rainbowpunch",
)

STORM = dict(
    raid_boss_level_effect_path="_Storm",
    raid_unlock_animation_key="_Storm",
    raid_boss_appear_path="BossAppear_Storm",
    raid_boss_skill_cutin_path="SkillCutin_Enemy_Storm",
    raid_count_down_path="CountDown_Storm",
    se_raid_boss_battle_start_path="se_storm_battle_start",
    se_raid_boss_appear_path="se_storm_boss_appear",
    se_raid_count_down_path="se_storm_countdown",
)


def term(start, end):
    return dict(start_date=stamp(start), end_date=stamp(end - timedelta(seconds=1)))


book = Book("seasons")
dresses, scenes = [], []
for year in YEARS:
    for number, name in enumerate(SEASONS, 1):
        first = 3 * number - 2
        dresses.append(
            dict(
                limited_edition_id=10 * year + number,
                **term(begin(year, first, 1), begin(year, first + 2, 1)),
                title_path=f"Title_{name}",
                loading_path=f"season_{name}",
                bgm_map_path=f"bgm_map_{name}",
                map_effect_path=f"season_{name}",
            )
        )
        scenes.append(
            dict(
                limited_story_id=number,
                **term(begin(year, first, 1), begin(year, first, 15)),
                story_file_name=f"season_{name}",
                priority=1,
                play_story_button_name="SeasonBtn",
                is_enable=1,
            )
        )
book.put(
    "edition_base",
    dresses
    + [
        dict(limited_edition_id=TOWN_RUN, stage_type=3, **{column: f"se_guest_{name}" for column, name in SOUNDS.items()}),
        dict(limited_edition_id=STORMY_JOB, stage_type=4, **STORM),
    ],
)
# The scene comes back each year, for players who haven't seen it.
book.put("limited_story", scenes)
book.put(
    "replay_limited_op_list",
    [
        dict(
            limited_story_id=n,
            start_date=stamp(begin(YEARS[0], 3 * n - 2, 1)),
            story_file_name=f"season_{name}",
            play_story_button_name=title,
        )
        for n, (name, title) in enumerate(SEASONS.items(), 1)
    ],
)
book.save()
