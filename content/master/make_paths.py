#!/usr/bin/env python3
"""Which picture and which voice stands behind every path that the game asks for: look/sprites.tsv and sound/voices.tsv.

Paths with numbers of master tables take them from there, so run this after the tables. A sheet is a path with several named
sprites in fixed order. `./art` below means look/art.svg; whoever is missing ends the script.
"""
from collections import defaultdict
from rows import HERE, read

LOOK, SOUND = HERE.parent / "look", HERE.parent / "sound"
COLOURS = dict(blue="drop", green="leaf", purple="star", red="flame", yellow="bolt")
REGIONS = {1: "old-harbour", 2: "long-coast", 3: "warm-isles", 4: "second-lap"}
MOODS = ("default", "attack", "damage", "smile")
GRADES = "d c b a s".split()
table = lambda name: read(HERE / f"{name}.tsv")
look = lambda name: read(LOOK / f"{name}.tsv")

single, sheets = {}, defaultdict(dict)


def one(path, picture):
    single[f"Sprite/{path}"] = picture


def sheet(path, sprites):
    sheets[f"Sprite/{path}"].update(sprites)


def lines(text):
    """Lines "path picture", several parted by |."""
    for entry in text.replace("\n", "|").split("|"):
        if entry.strip():
            one(*entry.split())


# ---- couriers, trouble and bosses -------------------------------------------------------------------------------------
COURIERS = [r["id"] for r in look("couriers/couriers")]
OUTFITS = {(r["id"], r["suffix"]) for r in look("couriers/outfits")}
TROUBLE = "gull-small gull-mid gull-big crate-crab kettle-drone lantern-moth runaway-cart puddle-frog rooftop-monkey parcel-mimic fog-hound brass-beetle".split()
BOSSES = "foreman-grub madame-tide night-tram".split()
who = {**dict(enumerate(COURIERS, 1)), **dict(enumerate(TROUBLE, 201)), **{n: f"boss-{b}" for n, b in enumerate(BOSSES, 251)}}
keys = {}                                                       # ch_001_001: tamsin
for r in table("outgame/character"):
    keys[f"ch_{int(r['character_id']):03}_{int(r['skin_id']):03}"] = who[int(r["character_id"])]

for key, name in keys.items():
    cutin = f"Chara/CutIn/{key}_CutIn"
    if name not in COURIERS:
        hurt = {m: f"enemies/{name}-hurt" if m == "damage" else f"enemies/{name}" for m in MOODS}
        for mood in MOODS:
            one(f"Chara/Real/{key}" + ("" if mood == "default" else f"_{mood}"), hurt[mood])
        sheet(f"Chara/Thumb/{key}_thumb", hurt)
        sheet(f"Chara/SD_Put/{key}_sd_put", hurt)
        one(f"Chara/Thumb_128/{key}_thumb_128", f"enemies/{name}")
        one(f"{cutin}/{key}_skill_image", f"enemies/{name}")
        for end in ("name_text", "name_text_raid"):
            one(f"{cutin}/{key}_{end}", f"letters/{name}-name")
        for end in ("skill_text", "skill_text_enemy", "skill_text_enemy_raid"):
            one(f"{cutin}/{key}_{end}", f"letters/{name}-skill")
        continue
    for look_key, art in ((key, name), *((f"{key}_{s}", f"{name}-{s}") for s in ("a1", "r4") if (name, s) in OUTFITS)):
        for mood in MOODS:
            one(f"Chara/Real/{look_key}" + ("" if mood == "default" else f"_{mood}"), f"couriers/{art}-{mood}")
        for folder, kind in (("Thumb", "face"), ("SD_Put", "figure")):
            end = "thumb" if folder == "Thumb" else "sd_put"
            sheet(f"Chara/{folder}/{look_key}_{end}", {m: f"couriers/{art}-{kind}" + ("" if m == "default" else f"-{m}") for m in MOODS})
        one(f"Chara/Thumb_128/{look_key}_thumb_128", f"couriers/{art}-face")
        one(f"{cutin}/{look_key}_skill_image", f"couriers/{art}-attack")
        one(f"{cutin}/{look_key}_skill_image_l", f"couriers/{art}-attack")
        one(f"{cutin}/{look_key}_skill_text", f"letters/{name}-skill")
        one(f"{cutin}/{look_key}_gacha_text", f"letters/{name}-line")
    for end in ("name_text", "name_text_raid"):
        one(f"{cutin}/{key}_{end}", f"letters/{name}-name")
    for end in ("skill_text_enemy", "skill_text_enemy_raid"):
        one(f"{cutin}/{key}_{end}", f"letters/{name}-skill")
    one(f"OutGame/Banner/Gacha/Detail/gacha_detail_{key}", f"couriers/{name}-smile")
    for n in (1, 2, 3):
        one(f"OutGame/Omamori/omamori_{key}_{n:02}", f"items/charm/{name}-{n}")
for boss in BOSSES:
    one(f"Chara/BossAppear/{boss.replace('-', '_')}", f"enemies/boss-{boss}")
one("Chara/Thumb_Bike/ch_001_001_bike_thumb", "screens/ride")
one("Chara/Thumb_Bike/ch_002_001_bike_thumb", "screens/ride-oskar")

# ---- board and battle -------------------------------------------------------------------------------------------------
STATUS = dict(score_up="score-up", score_down="score-down", skill_up="skill-up", skill_down="skill-down", skill_speed_up="speed-up", skill_speed_down="speed-down",
              skill_speed_stop="gauge-stop", skill_ban="skill-ban", void_ban="guard-down", weak_guard="guard-up", **{f"drop_piece_rate_up_{c}": f"drop-{c}" for c in COLOURS})
sheet("Common/Common", {f"icon_piece_{c}_{size}": f"pieces/{p}" for c, p in COLOURS.items() for size in ("s_outline", "m_outline", "m")}
      | {f"icon_piece_none_{size}": "ui/disc-none" for size in ("s_outline", "m_outline")} | {f"icon_{k}": f"effects/status-{v}" for k, v in STATUS.items()})
sheet("InGame/InGame", {f"icon_skillgauge_piece_{c}": f"pieces/{p}" for c, p in COLOURS.items()} | {f"img_charadeck_bg_{n:02}": "ui/crew-empty" for n in range(1, 6)})
PIECES = dict(piece_special_spirit="pieces/spark")
for c, p in COLOURS.items():
    PIECES |= {f"piece_{c}": f"pieces/{p}", f"piece_special_kick_{c}": f"pieces/boot-horizontal-{c}", f"piece_special_kick_{c}_ef": f"pieces/boot-{c}-light",
               f"piece_special_punch_{c}": f"pieces/glove-{c}", f"piece_special_punch_{c}_ef": f"pieces/glove-{c}-light"}
    one(f"Effect/Common/ef_shot_{c}", f"effects/shot-{c}")
    one(f"ThumbParts/img_thumb_piece_{c}", f"pieces/{p}")
    for kind, picture in dict(normal=p, kick_horizontal=f"boot-horizontal-{c}", kick_vertical=f"boot-vertical-{c}", punch=f"glove-{c}", spirit="spark").items():
        one(f"Effect/InGame/Piece/ef_piece_special_{kind}_{c}", f"pieces/{picture}")
    for thumb, picture in {c: p, f"special_kick_{c}_01": f"boot-vertical-{c}", f"special_kick_{c}_02": f"boot-horizontal-{c}", f"special_punch_{c}": f"glove-{c}"}.items():
        one(f"Piece/Thumb_128/piece_{thumb}_thumb", f"pieces/{picture}")
sheet("InGame/Piece/piece_common", PIECES)
lines("""
Effect/Common/ef_shot_pink effects/shot-pink | Piece/Thumb_128/piece_none_thumb ui/disc-none
Piece/Thumb_128/piece_special_kick_thumb pieces/boot-vertical-none | Piece/Thumb_128/piece_special_punch_thumb pieces/glove-none | Piece/Thumb_128/piece_special_spirit_thumb pieces/spark
Piece/Thumb_128/piece_set_special_kickkick_thumb pieces/pair-boot-boot | Piece/Thumb_128/piece_set_special_kickspirit_thumb pieces/pair-spark-boot
Piece/Thumb_128/piece_set_special_punchkick_thumb pieces/pair-glove-boot | Piece/Thumb_128/piece_set_special_punchpunch_thumb pieces/pair-glove-glove
Piece/Thumb_128/piece_set_special_punchspirit_thumb pieces/pair-spark-glove
InGame/Piece/Fall/piece_fall_clover pieces/parcel | InGame/Piece/Trap/piece_trap_cone pieces/cone | InGame/Piece/Trap/piece_trap_taiyaki pieces/waffle-maker
InGame/Piece/Gimmick/piece_gimmick_glass_01 pieces/glass | InGame/Piece/Gimmick/piece_gimmick_paint pieces/paint-blue | InGame/Piece/Gimmick/piece_gimmick_plate pieces/plate-1
InGame/Field/tile_bace_78x78 pieces/field-cell | InGame/Field/tile_in_corner pieces/field-hole | InGame/Field/tile_line pieces/field-line
InGame/Field/tile_out pieces/field-end | InGame/Field/tile_out_corner pieces/field-corner
""")
sheet("InGame/Piece/Gimmick/piece_gimmick_pipe", {f"piece_gimmick_pipe_{n:02}": f"pieces/pipe-{n}" for n in (1, 2, 3)})
WAYS = "left right up down left_up right_up up_left down_left up_right down_right left_down right_down".split()
sheet("InGame/Piece/Gimmick/piece_gimmick_rail", {f"img-piece_gimmick_rail_{w}": f"pieces/rail-{w.replace('_', '-')}" for w in WAYS})
sheet("InGame/Piece/Gimmick/piece_gimmick_steelframe", {"img-piece_gimmick_steelframe": "pieces/girder"})
sheet("InGame/Piece/Gimmick/piece_gimmick_warp", {f"piece_gimmick_warp_{part}{w}": f"pieces/warp-{w}{end}" for w in "lightblue pink yellow purple red orange green blue gray".split()
                                                for part, end in (("fg_", "-front"), ("light_", "-light"), ("all_", "-glow"), ("", ""))})
sheet("InGame/Piece/Status/piece_status_chain", {f"piece_status_chain_{n:02}": f"pieces/chain-{n}" for n in (1, 2, 3)})
for path, name, art in (("big_drum_01", "big_drum", "large-drum"), ("box", "box", "crate"), ("drum", "drum", "drum")):
    sheet(f"InGame/Piece/Trap/piece_trap_{path}", {f"piece_trap_{name}_{c}{n:02}": f"pieces/{art}-{c.replace('_', '-')}{n}" for c in ("", *(f"{c}_" for c in COLOURS)) for n in (1, 2, 3)})
for name, art in (("big_drum", "large-drum"), ("drum", "drum")):
    sheet(f"InGame/Piece/Trap/piece_trap_{name}_lid", {f"piece_trap_{name}_{c}_eff": f"pieces/{art}-lid" + ("" if c == "none" else f"-{c}") for c in ("none", *COLOURS)})
sheet("InGame/Piece/Trap/piece_trap_smoke", {f"piece_trap_smoke_{n:02}": f"pieces/smoke-{n}" for n in (1, 2)})
sheet("InGame/Result", dict(icon_eventpoint="items/marathon-event-point", icon_raidpoint="items/raid-event-point"))
sheet("InGame/Result/Result", {f"img_raidresult_stagelevel_{n:02}{half}": f"ui/lanterns-{n}" for n in (1, 2, 3, 4) for half in ("", "_1half", "_2half")})
for number, region in REGIONS.items():
    for n in (1, 2, 3):
        one(f"InGame/Bg/EnemyBg/enemy_bg_{number}00{n}0", f"places/battle-{region}-{n}")
    one(f"InGame/Result/img_Result_bg_{number:03}", f"places/result-{region}")
one("InGame/Bg/EnemyBg/enemy_bg_20051", "places/battle-old-harbour-3")
for r in table("idle/idle_base"):
    for course in (1, 2):
        for layer, part in enumerate("sky far town near road".split(), 1):
            one(f"InGame/Bg/IdleBg/idle_bg_2{int(r['idle_id']):03}{course}_{layer:02}", f"events/night-ride-{part}")
for g in GRADES:
    one(f"StageRank/icon_stagerank_{g}", f"effects/rank-{g}")
sheet("OutGame/Home/Map_Object", {f"icon_stagerank_{g}_58": f"ui/result-{n}" for g, n in dict(d=1, c=1, b=2, a=2, s=3).items()})      # stars, which can be told apart from far away

# ---- things -----------------------------------------------------------------------------------------------------------
ITEMS = dict(stamina="stamina", coin="ostra-coin", dia="coin", emblem="emblem", awakening_star="character-awakening-star", boost_ticket="training-boost", nurture_boost="training-boost",
             coin_fes="fes-gacha-coin", collecting_gold_pass="collecting-vip-gold-pass", collecting_platinum_pass="collecting-vip-platinum-pass", dp="idle-event-point", ep="marathon-event-point",
             GachaTicket="gacha-ticket", gasoline="gasoline", gold_pass="gold-pass", platinum_pass="platinum-pass", playerpass="premium-player-pass", hideout="hideout-location",
             hideout_voice="hideout-voice", skill_voice="skill-voice", voice="skill-voice", voicepack="voice-pack", lottery="lottery", scratch_lottery="scratch", nuts="mini-game-nuts-play-count",
             PremiumCharaTrainingPass="premium-chara-training-pass", PremiumClearPass="premium-stage-clear-pass", skilldeck_bolt_01="bolt", skilldeck_p="parts", skilldeck_partsbook_01="parts-exp-up",
             skilldeck_partsbox="immediate-parts-gacha", skilldeck_partsbox_06="immediate-parts-gacha", skip_clock="skip-ticket", ticket_raid="challenge-ticket",
             trade_chara_silhouette="unknown-courier-3", trade_ticket="trade-ticket", ImmediateGachaDefinite3="immediate-gacha-definite3", ImmediateGachaDefiniteCharacter3="immediate-gacha-definite-character3",
             ImmediateGachaDefiniteFavoriteCharacter3="immediate-gacha-definite-select", ImmediateGachaDefinitePickup="immediate-gacha-definite-pickup",
             ImmediateGachaDefiniteSupportCard3="immediate-gacha-definite-support-card3", ImmediateGachaRateDoubleCharacter3="immediate-gacha-rate-double-character3")
ITEMS |= {f"{name}_{n:02}": f"{art}-{size}" for name, art in (("megaphone", "support-card-exp-up"), ("yakisoba", "character-exp-up")) for n, size in enumerate("s m l xl".split(), 1)}
ITEMS |= {f"skillbook_{n:02}_{c}": f"character-skill-exp-up-{c}-{size}" for c in COLOURS for n, size in enumerate("sml", 1)}
ITEMS |= {f"omamori_{kind}_{n:02}": f"{art}-limit-break{n}" for kind, art in (("card", "support-card"), ("chara", "character")) for n in (1, 2, 3)}
ITEMS |= {f"pack_{n:02}": f"pack-{n}" for n in range(1, 7)} | {f"collecting_{int(r['resource_id']):03}": "collecting-item" for r in table("limited.edition/collecting_base")}
ITEMS |= {"exchange_event_001": "exchange-event-item"}
for name, picture in ITEMS.items():
    one(f"Item/Thumb_256/item_{name}_thumb", f"items/{picture}")
for part, art in dict(Handle="handle", Tire="tyre", Engine="engine", Meter="meter", GasTank="tank", Muffler="muffler").items():
    for n in range(1, 6):
        one(f"Item/Thumb_256/item_skilldeck_p_{part}_{n:02}_thumb", f"parts/{art}-{n}")
for n in range(1, 7):
    one(f"Item/Thumb_256/item_gems_{n:02}", f"items/gems-{n}")
    one(f"ThumbParts/img_thumb_bace_{n:02}", f"ui/thumb-plate-{n}")
    one(f"ThumbParts/img_thumb_frame_{n:02}", f"ui/thumb-frame-{n}")
    one(f"OutGame/LotteryGradeIcon/lottery_grade_icon_{n}", f"ui/medal-{n}")
for n in (1, 2, 3):
    one(f"ThumbParts/img_thumb_frame_supportcard_{n:02}", f"keepsakes/frame-{n}")
    lines(f"""OutGame/Ticket/Trade/chara_trade_thumb_star{n} items/unknown-courier-{n} | OutGame/Ticket/Trade/chara_trade_thumb_star{n}_support items/unknown-keepsake-{n}
              OutGame/Ticket/Trade/chara_trade_ticket_star{n} items/swap-courier-{n} | OutGame/Ticket/Trade/chara_trade_ticket_star{n}_support items/swap-keepsake-{n}""")
lines("OutGame/Ticket/ticket_recruit items/gacha-ticket | " + " | ".join(f"OutGame/Ticket/ticket_{k} items/draw-{k}" for k in "courier keepsake star festival".split()))
for r, card in zip(table("outgame/card"), look("keepsakes/keepsakes")):
    one(f"SupportCard/Support/support_{int(r['uniq_id']):03}", f"keepsakes/{card['file']}")
    one(f"SupportCard/SupportThumb/support_{int(r['uniq_id']):03}_thumb", f"keepsakes/thumb/{card['file']}")
    one(f"StoryCutin/{card['file'].replace('-', '_')}", f"keepsakes/{card['file']}")
for r, emblem in zip(table("outgame/emblem"), look("emblems/emblems")):
    one(r["emblem_path"], f"emblems/{emblem['id']}-plate")
for n in range(1, 109):
    one(f"OutGame/TeamRank/Thumb/teamrank_thumb_{n:03}", f"ui/rank/team-{n:03}")

# ---- hideout ----------------------------------------------------------------------------------------------------------
for r, thing in zip(table("hideout/layoutable_furniture"), look("hideout/furniture")):
    one(f"HideOut/Furniture_Thumb/furniture_{int(r['series_id']):03}_{int(r['series_resource_id']):02}_thumb", f"hideout/{thing['file']}")
for n, room in enumerate("attic garage rooftop boathouse greenhouse tram".split(), 1):
    one(f"HideOut/Bg/hideout_bg_008_{n:02}", f"hideout/room-{room}")
    one(f"HideOut/Bg_Thumb/hideout_bg_008_{n:02}_thumb", f"hideout/room-{room}-thumb")
for n, move in enumerate(look("hideout/moves"), 1):
    one(f"Chara/ActionThumb/action_{n:04}_thumb", f"hideout/move-{move['file']}")
sheet("HideOut/Emote/emote", {f"emote_{e}": f"hideout/emote-{e}" for e in "question note note2 exclamation".split()})
lines("""
HideOut/Icon/icon_set hideout/kind-together | HideOut/Icon/icon_special hideout/kind-seat | HideOut/Icon/icon_super hideout/kind-ground | HideOut/Icon/icon_always hideout/kind-always
HideOut/Icon/Icon_Ng hideout/mark-away | HideOut/Icon/Icon_Ok hideout/mark-ok | HideOut/Icon/Icon_OnElement hideout/mark-seat
HideOut/Present/present_0001 banners/gifts | Help/help_0001 lessons/visitors
""")

# ---- map, story, title ------------------------------------------------------------------------------------------------
AREAS = {1: 8, 2: 3, 3: 3}
for number, region in REGIONS.items():
    title = {2: "places/title-long-coast", 3: "places/title-warm-isles"}.get(number, "screens/bg-title")
    lines(f"""Common/img_common_bg_{number:03} {title} | OutGame/Title/img_title_bg_{number:03} {title}
              OutGame/Banner/SelectMap/bnr_select_map_{number:03} banners/region-{region} | OutGame/Banner/SelectMap/header_select_map_{number:03} banners/region-{region}-head
              OutGame/Banner/SelectMap/text_select_map_{number:03} letters/region-{region} | OutGame/Banner/SelectStory/MainStory/bnr_select_story_main_{number:03} banners/story-{region}
              OutGame/Banner/SelectStory/MainStory/header_select_story_main_{number:03} banners/story-{region}-head
              OutGame/Banner/GamePass/ClearPass/bnr_clear_pass_{number:03}_pass banners/clear-pass-{region} | OutGame/Banner/GamePass/ClearPass/clear_pass_cell_{number:03}_bg banners/clear-pass-{region}-row""")
for n in range(1, 9):
    lines(f"""OutGame/Stage/Area/img_area_clear_{n:03} letters/area-{n} | OutGame/Stage/Area/img_area_start_{n:03} letters/area-{n} | OutGame/Stage/Map/img_area_{n:03} banners/area-old-harbour-{n}""")
for r in look("places/districts"):
    n = int(r["number"])
    lines(f"""OutGame/Stage/Name/img_clear_{n:03} letters/district-{n:02} | OutGame/Stage/Name/img_start_{n:03} letters/district-{n:02}
              OutGame/Home/MapArea/map_{n:04}_orange places/district/{n:02}-here | OutGame/Home/MapArea/map_{n:04}_pink places/district/{n:02}-open | OutGame/Home/MapArea/map_{n:04}_gray places/district/{n:02}-shut""")
for path, region, number, first in (("AmericaClear", "long-coast", 2, "america"), ("HawaiiClear", "warm-isles", 3, "Hawaii")):
    sheet(f"OutGame/MapEffect/{path}", {f"{first}_01": f"letters/region-{region}", f"{first}_02": "effects/clear", "img_text_shadow": f"letters/region-{region}", "img_flag": "items/stage-all-clear"})
    sheet(f"OutGame/MapEffect/area_{number}", {f"img_area_{n}": f"banners/area-{region}-{n}" for n in (1, 2, 3)})
one("OutGame/MapEffect/img_text_base_2", "ui/ribbon-gold")
one("OutGame/MapEffect/img_text_base_3", "ui/ribbon-teal")
for picture in sorted((LOOK / "places").glob("story-*.svg")):
    one(f"OutGame/Story/BG_Story/{picture.stem[6:].replace('-', '_')}", f"places/{picture.stem}")
sheet("OutGame/Story/Story", dict(img_name_bg="ui/tape", img_name_enemy_bg="ui/tape-purple", img_text_bg="ui/popup", img_select_bg="ui/button-paper-normal"))
sheet("OutGame/Tutorial/Tutorial", {f"img_chara_{m}": f"couriers/nettle-{m}" for m in MOODS})
lines("""
Tutorial/Image/img_tutorial_01_1 lessons/boot | Tutorial/Image/img_tutorial_01_2 lessons/glove | Tutorial/Image/img_tutorial_01_3 lessons/spark
Tutorial/Image/img_tutorial_23_1 lessons/three-teams | Tutorial/Image/img_tutorial_23_2 lessons/against-the-clock | Tutorial/Image/img_tutorial_23_3 lessons/prize-box | Tutorial/Image/img_tutorial_23_4 lessons/ranking
Tutorial/Image/img_tutorial_26_1 lessons/hideouts | Tutorial/Image/img_tutorial_26_2 lessons/visitors | Tutorial/Image/img_tutorial_36_2 lessons/gold-pass-nuts | Tutorial/Image/img_tutorial_45_4 lessons/ranking-halves
Tutorial/Image/idle_ride lessons/idle-ride | Tutorial/Image/idle_speed lessons/idle-speed | Tutorial/Image/idle_stop lessons/idle-stop | Tutorial/Image/idle_wash lessons/idle-wash
Tutorial/Image/marathon_boss lessons/run-boss | Tutorial/Image/marathon_map lessons/run-map | Tutorial/Image/marathon_box lessons/prize-box-run | Tutorial/Image/marathon_ranking lessons/ranking-run
""")

# ---- recruiting -------------------------------------------------------------------------------------------------------
THEMES = {21 + n: r for n, r in enumerate(look("events/recruits"))}
OWN = {1: "first-couriers", 2: "first-keepsakes", 11: "anyone-with-a-bike", 41: "long-festival"}         # painted titles; the pictures are borrowed
for r in table("gacha/gacha_base"):
    gacha, banner, folder = int(r["gacha_id"]), r["banner_img"], r["banner_img"].rsplit("/", 1)[0]
    theme = THEMES.get(gacha)
    crew = theme["banner"] if theme else {1: "lantern-night", 2: "garden-party", 11: "grand-race", 41: "lantern-night"}[gacha]
    logo = f"banners/recruit-{crew}-logo" if theme else f"letters/{OWN[gacha]}"
    art = f"{folder}/{r['gacha_code']}"
    lines(f"""{banner} events/recruit-{crew} | {art}_bg {theme['background'] if theme else 'places/recruit'} | {art}_chara banners/recruit-{crew}-crew | {art}_logo {logo} | {art}_logo_paid {logo}""")
    for step in range(1, 6):
        one(f"{folder}/{folder.rsplit('/', 1)[1]}_step_{step:02}", f"banners/recruit-step-{step}")
lines("""
OutGame/Banner/Gacha/Common/GachaBanner places/recruit | OutGame/Banner/Gacha/Common/footer ui/tape | OutGame/Banner/Gacha/Common/PickupText/featured letters/featured
OutGame/Banner/Gacha/Stamp/stamp_0001 events/stamp-card | OutGame/Bg/BoxGacha/box_0001 events/town-run-top | OutGame/Bg/BoxGacha/box_0002 events/big-job-top
OutGame/Bg/PartsBg/parts_bg_0001 places/garage
""")
for r in table("gacha/fes_gacha_base"):
    n = f"{int(r['fes_gacha_id']):04}"
    lines(f"""OutGame/Banner/Gacha/fes/fes_{n}/bnr_g_fes_{n}_chara couriers/tamsin-r4-smile | OutGame/Banner/Gacha/fes/fes_{n}/bnr_g_fes_{n}_chara_bk effects/star-burst
              OutGame/Banner/Gacha/fes/fes_{n}/bnr_g_fes_{n}_name letters/tamsin-name | OutGame/Banner/Gacha/fes/fes_{n}/btn_fes_{n} items/fes-gacha-coin
              OutGame/LimitedExchange/Fes/bnr_fes_{n}_exchange banners/exchange""")

# ---- passes, market, login, lottery -----------------------------------------------------------------------------------
sheet("OutGame/GamePass/", dict(pass_player="banners/pass-player", pass_training="banners/pass-training", pass_roads="banners/clear-pass-old-harbour"))
for c in COLOURS:
    one(f"OutGame/Banner/GamePass/CharaPass/crew_{c}", f"banners/pass-crew-{c}")
for r in table("outgame/user_level_pass_base"):
    one(f"OutGame/Banner/PlayerPass/bnr_player_pass_{int(r['user_level_pass_id']):03}_pass", "banners/pass-player")
for n, kind in ((1, "gold"), (2, "platinum")):
    lines(f"""OutGame/VipPass/vip_pass_header_{n:03} letters/{kind}-pass | OutGame/VipPass/vip_pass_reward_{n:03} banners/pass-{kind}-perks | OutGame/VipPass/bnr_vip_pass_reward_{n:03} items/gems-{2 * n + 1}""")
sheet("OutGame/Bank/Bank", {f"img_bank_mainvisual_{n}": f"items/jar-{n}" for n in (1, 2, 3)} | {f"img_dia_{n}": f"items/gems-{n + 1}" for n in range(5)})
sheet("OutGame/Pack_CostumeVoice/CostumeVoice", dict(img_pack_panel_01="banners/sale-outfit-voice", img_pack_panel_02="banners/sale-outfit", costume_voice_pack_header="letters/outfit-and-voices",
                                                     costume_pack_header="letters/new-outfit", voice_pack_header="letters/new-voices"))
lines("""
OutGame/VipPass/purchasecount_reward banners/sale-rewards | OutGame/Pack_PickupChara/set_header_limit_break letters/break-limits | OutGame/Pack_PickupChara/set_header_enhance letters/grow-faster
OutGame/Pack_CostumeVoice/costume_pack_header letters/new-outfit | OutGame/Pack_CostumeVoice/voice_pack_header letters/new-voices | OutGame/Pack_CostumeVoice/costume_voice_pack_header letters/outfit-and-voices
OutGame/AppPay/bnr_ui_appeal_sale banners/store-sale | OutGame/AppPay/bnr_ui_appeal_store banners/store
OutGame/Appeal/starter_pack letters/starter-pack | OutGame/Appeal/gem_sale letters/gem-sale | OutGame/Appeal/starter_pack_omake letters/welcome-gifts | OutGame/Appeal/gem_sale_omake letters/welcome-gifts
OutGame/Banner/ScratchLottery/scratch_001 events/scratch-card
""")
for r in table("scratch/scratch_prize"):
    if r["real_item_image_name"] != "0":
        one(f"OutGame/Banner/ScratchLottery/Item/{r['real_item_image_name']}", "items/real-goods")
sheet("OutGame/ScratchLottery/ScratchLottery", dict(scratch_rottery_lose="letters/scratch-lose", **{f"scratch_rottery_{x}": f"letters/prize-{x}" for x in "abcdefgh"}))
sheet("OutGame/Lottery/Lottery", {f"img_number_{n}": f"effects/combo-{n}" for n in range(10)} | dict(img_number_question="letters/question", img_number_bg="events/raffle-glass", ch_question_thumb_128="items/unknown-courier-3"))
for r in table("lottery/lottery_event"):
    one(f"OutGame/Banner/Lottery/bnr_lottery_{int(r['lottery_event_id']):03}", "events/raffle-whole")
    one(f"OutGame/Banner/Lottery/bnr_lottery_{int(r['lottery_event_id']):03}_logo", "letters/raffle")
for r in table("outgame/login_bonus_view_set"):
    n = int(r["view_resource_id"])
    host = {1: "pip", 2: "tamsin", 3: "nettle"}[n]
    lines(f"""OutGame/LoginBonus/loginbonus_bg_{n:02} events/calendar | OutGame/LoginBonus/loginbonus_title_{n:02} letters/{'daily-post' if n == 1 else 'welcome-gifts'}
              OutGame/LoginBonus/loginbonus_chara_{n:02} couriers/{host}-smile | OutGame/LoginBonus/loginbonus_chara_{n:02}_shadow couriers/{host}-smile""")
    for day in range(1, 8):                                     # days left of a countdown: another courier every day
        courier = COURIERS[(3 * n + day) % len(COURIERS)]
        lines(f"""OutGame/LoginBonus/loginbonus_countdown_{n:02}_{day:02} effects/combo-{day}
                  OutGame/LoginBonus/loginbonus_chara_{n:02}_{day:02} couriers/{courier}-smile | OutGame/LoginBonus/loginbonus_chara_{n:02}_{day:02}_shadow couriers/{courier}-smile""")
sheet("OutGame/EventScoreRankingPopup/EventScoreRankingPopup", {f"icon_event_ranking_{n}": f"ui/medal-{n}" for n in (1, 2, 3)})
sheet("OutGame/TeamDeck/team_deck", {f"img_header_team_{n:02}": f"ui/ribbon-{c}" for n, c in enumerate(("red", "teal", "purple"), 1)})

# ---- training ---------------------------------------------------------------------------------------------------------
for name, art in dict(awakening_star="star", charaexpupstage="courier", coinstage="ostra", skilldeck_partbook="workshop", skilldeck_parts="parts", supportcardexpup="keepsake",
                      **{f"characterskillexpup_{c}": f"skill-{c}" for c in COLOURS}).items():
    for n in range(1, 5):
        one(f"OutGame/TrainingStage/bnr_{name}_{n}", f"banners/training-{art}-{n}")
for c in COLOURS:
    one(f"OutGame/TrainingStage/bnr_characterskillexpup_{c}_directory", f"banners/training-skill-{c}")
sheet("OutGame/TrainingStage/TrainingStage", dict(coin_stage_cell_bg="banners/training-ostra", charaexp_up_stage_cell_bg="banners/training-courier", supportcardexpup_cell_view_bg="banners/training-keepsake",
      characterskillexpup_cell_bg="banners/training-skill", deckskill_stage_cell_bg="banners/training-parts", deckskillexpup_cell_bg="banners/training-workshop", awakening_star_cell_bg="banners/training-star"))
lines("OutGame/TrainingStage/trainingstage_bg places/crew | OutGame/TrainingStage/lantern_walk places/story-lane-night | OutGame/Banner/SpecialStage/lantern_walk banners/lantern-walk")

# ---- events and news --------------------------------------------------------------------------------------------------
EVENTS = dict(m=("marathon/marathon_base", "marathon_id", "town-run"), r=("raid/raid_base", "raid_id", "big-job"), i=("idle/idle_base", "idle_id", "night-ride"))
for letter, (name, column, event) in EVENTS.items():
    for r in table(name):
        folder = f"OutGame/Banner/Event/ev_{letter}_{int(r[column]):03}/bnr_ev_{letter}_{int(r[column]):03}"
        one(folder, f"events/{event}-banner")
        one(f"{folder}_logo", f"events/{event}-logo")
for r in table("event.pass/event_pass_base"):
    letter = "mri"[int(r["game_event_type"]) - 1]
    one(f"OutGame/Banner/Event/ev_{letter}_{int(r['event_pass_id']):03}/bnr_ev_{letter}_{int(r['event_pass_id']):03}_pass", f"banners/pass-{EVENTS[letter][2]}")
for folder in ("Announce", "Banner/Home"):
    for event in ("town-run", "big-job", "night-ride"):
        one(f"OutGame/{folder}/{event.replace('-', '_')}", f"events/{event}-banner")
    one(f"OutGame/{folder}/bottle_post", "banners/bottle-post")
    one(f"OutGame/{folder}/festival", "banners/lantern-walk")
    for r in THEMES.values():
        one(f"OutGame/{folder}/{r['banner'].replace('-', '_')}", f"events/recruit-{r['banner']}")
lines("""
OutGame/Announce/news banners/news | OutGame/Announce/raffle events/raffle-whole | OutGame/Announce/awakening banners/training-star | OutGame/Announce/passes banners/pass-gold
OutGame/Announce/recruit banners/news | OutGame/Announce/harbour_fair banners/gifts | OutGame/Banner/Home/starter_pack banners/store-sale
OutGame/Bg/RaidBg/raid_bg_20051 events/big-job-top | OutGame/Bg/night_ride_01 events/night-ride-top | OutGame/Bg/night_ride_02 events/night-ride-top
""")
for r in table("limited.edition/collecting_base"):
    n = f"{int(r['resource_id']):03}"
    lines(f"""OutGame/Collecting/collecting_{n}/bnr_info_collecting_{n} banners/bottle-post | OutGame/Collecting/collecting_{n}/bnr_info_collecting_vip_{n} banners/bottle-post-pass
              OutGame/Collecting/collecting_{n}/img_collecting_bg_{n} places/story-cove-day | OutGame/Collecting/collecting_{n}/img_collecting_exchange_{n} banners/bottle-post-swap
              OutGame/Collecting/collecting_{n}/img_collecting_logo_{n} letters/bottle-post""")
sheet("OutGame/RaidEventTop/Text", {f"img_text_raid_{level}": f"letters/raid-{n}" for n, level in enumerate("beginner middle hard super".split(), 1)})
pages = {r["special_page_id"]: r["special_page_key"] for r in table("limited.edition/special_page")}
for r in table("limited.edition/special_page_view"):
    sheet(f"OutGame/SpecialPage/{pages[r['special_page_id']]}", {r["button_bg"]: "ui/button-primary-normal", f"{r['button_bg']}_disabled": "ui/button-primary-disabled"})
sheet("Event/IdleEvent/InGame/CourseStartClear", {f"img_chapter_{kind}_{n:02}": f"banners/stretch-{n}" for kind in ("normal", "limited") for n in range(1, 7)})
sheet("Event/IdleEvent/InGame/emote", {f"emote_{e}": f"hideout/emote-{e}" for e in "exclamation sweat1 sweat2 angry".split()})
sheet("Event/IdleEvent/InGame/IdleEventTop", dict(icon_drivepoint="items/idle-event-point", btn_throttle="ui/orb-primary-normal", img_gauge="ui/gauge-purple", img_balloon="ui/bubble"))

# ---- mini-games -------------------------------------------------------------------------------------------------------
for r in table("mini.game/mini_game_base"):
    number, nuts = int(r["mini_game_id"]), "_n_" in r["bnr_image_name"]
    one(f"OutGame/Banner/MiniGame/{r['bnr_image_name']}", "banners/game-nuts" if nuts else "banners/game-round")
    one(f"OutGame/Banner/MiniGame/{r['bnr_image_name']}_logo", "banners/game-nuts-logo" if nuts else "banners/game-round-logo")
    if not nuts:
        for thing in look("games/round"):
            n = int(thing["size"])
            one(f"MiniGame/MergeGame/marge_piece_{number:03}_{n:02}", f"games/round-{n:02}-{thing['thing']}")
one("OutGame/Banner/MiniGame/bnr_mg_coming_soon", "banners/game-soon")
sheet("MiniGame/MargeGame/MargeGame", dict(img_text_score="letters/score", img_text_bestscore="letters/best-score"))
one("MiniGame/MargeGame/img_text_bestscore", "letters/best-score")
sheet("MiniGame/Nuts/Nuts", dict(img_text_stage="letters/stage", img_bg_nuts="games/nuts-back", **{f"img_panel_minigame_04_{n:02}": f"ui/ribbon-{c}" for n, c in enumerate("red teal purple gold".split(), 1)}))
one("MiniGame/Nuts/img_bg_nuts", "games/nuts-back")
for n, c in enumerate("red teal purple gold".split(), 1):
    one(f"MiniGame/Nuts/img_panel_minigame_04_{n:02}", f"ui/ribbon-{c}")

# ---- voices -----------------------------------------------------------------------------------------------------------
voices = {}


def voice(path, speaker, take):
    voices[f"Audio/Voice/{path}"] = (speaker, take)


TAKES = ("attack", "attack2", "attack3")
SPEAKS = {"boss-foreman-grub": "boss_grub", "boss-madame-tide": "boss_tide", "boss-night-tram": "boss_tram"}
for key, name in keys.items():
    number, speaker = key[3:6], SPEAKS.get(name)
    if speaker:
        lines_of = dict(appear=f"Boss/{key}", beaten=f"Raid/002/{speaker[5:]}_beaten", skill=f"Skill/{key}_skill")
        for take, path in (*lines_of.items(), ("appear", f"Boss/{key}_boss"), ("appear", f"Raid/002/{speaker[5:]}_appear"), ("skill", f"Raid/002/{speaker[5:]}_skill")):
            voice(path, speaker, take)
    if name not in COURIERS:
        continue
    for ending in ("", "_r4") if (name, "r4") in OUTFITS else ("",):
        voice(f"Skill/{key}{ending}_skill", name, "skill")
        voice(f"Win/{key}{ending}_win", name, "happy")
        for n, take in enumerate(TAKES, 1):
            voice(f"Combo/{key}{ending}_combo_{n:02}", name, take)
    for n, take in enumerate(("happy", "attack3"), 1):          # the extra voices of the market
        voice(f"Skill/{key}_skill_{n}", name, take)
    voice(f"Win/ch_{number}_win", name, "happy")
    for n, take in enumerate(TAKES, 1):
        voice(f"Combo/ch_{number}_combo_{n:02}", name, take)
    for n, take in enumerate(("greeting", "happy", "attack", "hurt", "attack2", "skill", "attack3", "happy", "greeting"), 1):
        voice(f"Hideout/{key}_contact{n:02}", name, take)
for name in COURIERS:
    for take in ("greeting", "attack", "skill", "hurt", "happy"):
        voice(f"IdleEvent/Character/{name}_{take}", name, take)
        voice(f"Story/{name}_{take}", name, take)
for folder in ("Anniversary", "LoginBonus"):
    for r in table("limited.edition/special_page_target_voice"):
        voice(f"{folder}/{r['voice_path']}", r["voice_path"].split("_")[-1], "greeting")
for n, speaker in ((1, "pip"), (2, "tamsin"), (3, "nettle")):
    voice(f"LoginBonus/loginbonus_chara_{n:02}", speaker, "greeting")
    for day in range(1, 8):
        voice(f"LoginBonus/loginbonus_chara_{n:02}_{day:02}", COURIERS[(3 * n + day) % len(COURIERS)], "greeting")
    voice(f"Title/title_{n:02}", speaker, "title")
    voice(f"Gacha/gacha_{n}", "nettle", ("greeting", "happy", "attack")[n - 1])
    voice(f"MiniGame/Nuts/nuts_result_{n:02}", "oskar", ("happy", "attack", "greeting")[n - 1])
    for r in table("marathon/marathon_base"):
        voice(f"MarathonEvent/{int(r['marathon_id']):03}/event_{int(r['marathon_id']):03}_ch_{n:03}", speaker, "title")
    for r in table("raid/raid_base"):
        voice(f"Raid/{int(r['raid_id']):03}/event_title_call_{int(r['raid_id']):03}_ch_{n:03}", speaker, "title")
    for r in table("idle/idle_base"):
        voice(f"IdleEvent/{int(r['idle_id']):03}/event_title_call_{int(r['idle_id']):03}_ch_{n:03}", speaker, "title")
voice("MiniGame/Nuts/nuts_start", "oskar", "greeting")
voice("Raid/002/gull_attack", "boss_grub", "skill")
voice("Combo/ch_008_combo_11", "lumi", "attack3")
voice("Combo/ch_010_combo_08", "wren", "attack3")
voice("Combo/ch_040_combo_07", "tamsin", "attack3")

# ---- write ------------------------------------------------------------------------------------------------------------
rows = [(path, "", picture) for path, picture in single.items()] + [(path, name, picture) for path, sprites in sheets.items() for name, picture in sprites.items()]
missing = sorted({picture for _, _, picture in rows if not (LOOK / f"{picture}.svg").exists()} | {speaker for speaker, _ in voices.values() if not (SOUND / "voices" / f"{speaker}.txt").exists()})
if missing:
    raise SystemExit(f"not there: {' '.join(missing)}")
rows.sort(key=lambda row: row[0])                               # stable: the sprites of a sheet keep their order
(LOOK / "sprites.tsv").write_text("path\tsprite\tpicture\n" + "".join("\t".join(row) + "\n" for row in rows), encoding="utf-8")
(SOUND / "voices.tsv").write_text("path\tvoice\ttake\n" + "".join(f"{path}\t{speaker}\t{take}\n" for path, (speaker, take) in sorted(voices.items())), encoding="utf-8")
