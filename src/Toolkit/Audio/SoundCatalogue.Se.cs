namespace Shared.Audio;

public static partial class SoundCatalogue
{
    /// <summary>Sound effects. {0} stands for a number.</summary>
    public static class Se
    {
        public const string Root = "Audio/SE/";

        // The board
        public const string Tap = Root + "tap";
        public const string PieceDelete = Root + "piece_delete";
        public const string PieceFall = Root + "piece_fall";
        public const string PieceMatch = Root + "piece_match";
        public const string PieceMatchMulti = Root + "piece_match_multi";
        public const string PieceMatchNot = Root + "piece_match_not";

        // Special pieces
        public const string PuzzlePunch = Root + "se_puzzle_punch";
        public const string PuzzlePunchkick = Root + "se_puzzle_punchkick";
        public const string PuzzleWkick = Root + "se_puzzle_Wkick";
        public const string PuzzleWpunch = Root + "se_puzzle_Wpunch";
        public const string PuzzleKick = Root + "se_puzzle_kick";
        public const string PuzzleRainbow = Root + "se_puzzle_rainbow";
        public const string PuzzleRainbowkick = Root + "se_puzzle_rainbowkick";
        public const string PuzzleRainbowpunch = Root + "se_puzzle_rainbowpunch";

        // Battle
        public const string ResultSuccess = Root + "se_result_success";
        public const string PuzzleRecomend = Root + "se_puzzle_recomend";
        public const string PuzzleGather = Root + "se_puzzle_gather";
        public const string PuzzleMoves = Root + "se_puzzle_moves";
        public const string ResultFailed = Root + "se_result_failed";
        public const string Bonus = Root + "se_bonus";
        public const string Attack = Root + "se_attack";
        public const string PuzzleEnemyIce = Root + "se_puzzle_enemy_ice";
        public const string PuzzleSkillSameChara = Root + "se_puzzle_skill_sameChara";
        public const string PuzzleSkillOtherChara = Root + "se_puzzle_skill_otherChara";
        public const string PuzzleSkillStar2 = Root + "se_puzzle_skill_star2";
        public const string PuzzleSkillStar3 = Root + "se_puzzle_skill_star3";
        public const string Chain = Root + "se_chain{0}";
        public const string Continue = Root + "continue";
        public const string PuzzleAlart = Root + "se_puzzle_alart";
        public const string PuzzleEnemySkill = Root + "se_puzzle_enemy_skill";
        public const string PuzzleEnemyAtack = Root + "se_puzzle_enemy_atack";
        public const string PuzzleEnemyKO = Root + "se_puzzle_enemy_KO";
        public const string PuzzleEnemyCheck = Root + "se_puzzle_enemy_check";
        public const string PuzzleSkillpeaceAppear = Root + "se_puzzle_skillpeace_appear";
        public const string PuzzleSkillpeaceReady = Root + "se_puzzle_skillpeace_ready";
        public const string PuzzleSkillpeaceFire = Root + "se_puzzle_skillpeace_fire";
        public const string PuzzleBossBattleStart = Root + "se_puzzle_boss_battle_start";
        public const string PuzzleBossAppear = Root + "se_puzzle_boss_appear";
        public const string PuzzleSkillDeckEffect = Root + "se_puzzle_skill_deck_effect";
        public const string RaidCountdown = Root + "se_raid_countdown{0}";
        public const string RaidTeamChange = Root + "se_raid_team_change";
        public const string RaidTimeover = Root + "se_raid_timeover";
        public const string PuzzleGood = Root + "se_puzzle_good";
        public const string PuzzleGreat = Root + "se_puzzle_great";
        public const string PuzzleExcellent = Root + "se_puzzle_excellent";

        // Gimmick cells
        public const string PuzzleGimickChainBreak = Root + "se_puzzle_gimick_chain_break";
        public const string PuzzleGimickDrumOpenbreak = Root + "se_puzzle_gimick_drum_openbreak";
        public const string PuzzleGimickDrumBreak = Root + "se_puzzle_gimick_drum_break";
        public const string PuzzleGimmickBoxTape = Root + "se_puzzle_gimmick_box_tape";
        public const string PuzzleGimmickBox = Root + "se_puzzle_gimmick_box";
        public const string PuzzleGimmickCone = Root + "se_puzzle_gimmick_cone";
        public const string GimmickPipeBroken1 = Root + "se_gimmick_pipe_broken1";
        public const string GimmickPipeBroken2 = Root + "se_gimmick_pipe_broken2";
        public const string GimmickPipeBroken3 = Root + "se_gimmick_pipe_broken3";
        public const string GimmickPlateAppear = Root + "se_gimmick_plate_appear";
        public const string GimmickPlateBroken = Root + "se_gimmick_plate_broken";
        public const string PuzzleGimmickWarp = Root + "se_puzzle_gimmick_warp";
        public const string GimmickRail = Root + "se_gimmick_rail";
        public const string GimmickPaintSpawn = Root + "se_gimmick_paint_spawn";
        public const string PuzzleGimmickClover = Root + "se_puzzle_gimmick_clover";
        public const string PieceTaiyakiMake = Root + "se_piece_taiyaki_make";
        public const string PieceTaiyakiGet = Root + "se_piece_taiyaki_get";
        public const string GimmickSmokeExpand = Root + "se_gimmick_smoke_expand";
        public const string GimmickSmokeReduce = Root + "se_gimmick_smoke_reduce";

        // Result screen
        public const string ResultRank = Root + "se_result_rank{0}";
        public const string Scoreup = Root + "se_scoreup";
        public const string Gauge = Root + "se_gauge";
        public const string Lvup = Root + "se_lvup";
        public const string Get = Root + "se_get";
        public const string GimmickSteelFrame = Root + "se_gimmick_steel_frame";

        // Outside the battle
        public const string Taptostart = Root + "se_taptostart";
        public const string Pop = Root + "se_pop";
        public const string Popshop = Root + "se_popshop";
        public const string Close = Root + "se_close";
        public const string Collect = Root + "se_collect";
        public const string Decide = Root + "se_collect";
        public const string Select = Root + "se_select";
        public const string Billing = Root + "se_billing";
        public const string Puzzlestart = Root + "se_puzzlestart";
        public const string Charatap = Root + "se_charatap";
        public const string GetReward = Root + "se_get";
        public const string Getall = Root + "se_getall";
        public const string GaugeUp = Root + "se_gauge";
        public const string LevelUp = Root + "se_lvup";
        public const string Limitup = Root + "se_limitup";
        public const string TeamRankup = Root + "se_team_rankup";
        public const string Loginbonus = Root + "se_loginbonus";
        public const string Stamp = Root + "se_stamp";
        public const string GiftAppear = Root + "se_gift_appear";
        public const string GiftOpen = Root + "se_gift_open";
        public const string Cm = Root + "se_cm";
        public const string GiftOthers = Root + "se_gift_others";
        public const string GiftSp = Root + "se_gift_sp";
        public const string ActionEffect1 = Root + "se_action_effect1";
        public const string ActionEffect2 = Root + "se_action_effect2";

        // Events; {0} in IdleDrivePointGet has two digits
        public const string EventgachaBox = Root + "se_eventgacha_box";
        public const string EventgachaOpen = Root + "se_eventgacha_open";
        public const string IdleTapSpeedUp = Root + "se_idle_tap_speed_up";
        public const string IdleTapSpeedUpLack = Root + "se_idle_tap_speed_up_lack";
        public const string IdleDrivePointAddIcon = Root + "se_idle_drive_point_add_icon";
        public const string IdleDrivePointGet = Root + "se_idle_drive_point_get_{0}";
        public const string IdleRunDefault = Root + "se_idle_run_default";
        public const string IdleRunBakusou01 = Root + "se_idle_run_bakusou_01";
        public const string IdleRunBakusou02 = Root + "se_idle_run_bakusou_02";
        public const string IdleRunBakusou03 = Root + "se_idle_run_bakusou_03";
        public const string IdleSpeedUpBakusou01 = Root + "se_idle_speed_up_bakusou_01";
        public const string IdleSpeedUpBakusou02 = Root + "se_idle_speed_up_bakusou_02";
        public const string IdleSpeedUpBakusou03 = Root + "se_idle_speed_up_bakusou_03";
        public const string IdleEmergencyBikeWash = Root + "se_idle_emergency_bike_wash";
        public const string IdleBikeWashSwipe = Root + "se_idle_bike_wash_swipe";
        public const string IdleBikeWashComplete = Root + "se_idle_bike_wash_complete";
        public const string Iine = Root + "se_iine";
        public const string Logo = Root + "se_logo";
        public const string CourseStart = Root + "se_course_start";
        public const string CourseClear = Root + "se_course_clear";

        public static class Map
        {
            public const string MapKenName = Root + "se_map_ken_name";
            public const string MapKenClear = Root + "se_map_ken_clear";
            public const string MapRegionClear = Root + "se_map_region_clear";
            public const string MapJapanClear = Root + "se_map_japan_clear";
            public const string MapCountryClear = Root + "se_map_country_clear";
            public const string MapSteps = Root + "se_map_steps";
            public const string MapFlagS = Root + "se_map_flag_s";
            public const string MapFlag = Root + "se_map_flag";
        }

        public static class Gacha
        {
            public const string Gachastart = Root + "se_gachastart";
            public const string GachaFade = Root + "se_gacha_fade";
            public const string GachaRankupStar0102 = Root + "se_gacha_rankup_star0102";
            public const string GachaRankupStar0203 = Root + "se_gacha_rankup_star0203";
            public const string GachaNew = Root + "se_gacha_new";
            public const string GachaFireOpen = Root + "se_gacha_fire_open";
            public const string Stamp = Root + "se_stamp";
        }

        public static class Hideout
        {
            public const string HideoutAttachable = Root + "hideout_attachable";
            public const string HideoutUnattachable = Root + "hideout_unattachable";
            public const string HideoutSetanim = Root + "hideout_setanim";
        }

        /// <summary>Variants of the battle sounds for teams with guest characters.</summary>
        public static class Collab
        {
            public const string Attack = Root + "se_guest_attack";
            public const string PuzzlePunch = Root + "se_guest_puzzle_punch";
            public const string PuzzlePunchkick = Root + "se_guest_puzzle_punchkick";
            public const string PuzzleWkick = Root + "se_guest_puzzle_Wkick";
            public const string PuzzleWpunch = Root + "se_guest_puzzle_Wpunch";
            public const string PuzzleKick = Root + "se_guest_puzzle_kick";
            public const string PuzzleRainbow = Root + "se_guest_puzzle_rainbowpunch";
            public const string PuzzleRainbowkick = Root + "se_guest_puzzle_rainbowpunch";
            public const string PuzzleRainbowpunch = Root + "se_guest_puzzle_rainbowpunch";
            public const string PieceDelete = Root + "piece_delete";
        }

        public static class MiniGame
        {
            public const string Combine = Root + "se_combine";
            public const string CombineFall = Root + "se_combine_fall";
            public const string NutsStart = Root + "nuts_start";
            public const string NutsSpin = Root + "nuts_spin";
            public const string NutsPut = Root + "nuts_put";
            public const string NutsPick = Root + "nuts_pick";
            public const string NutsContainerClear = Root + "nuts_container_clear";
            public const string NutsIngameClear = Root + "nuts_ingame_clear";
        }
    }
}
