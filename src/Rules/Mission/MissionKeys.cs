/*
 * Gives the names that tie game events to missions: an event is reported under one of them, and
 * the missions to advance are found by it. PlayerMissionAPI.BuildMissionKey joins a name and the
 * four numbers of a MissionSubject with dots, and the mission's record keeps that text. Counted
 * events look for equal keys, and SubjectsOf decides by the name which subjects are tried. Level
 * growth and best values instead look for keys that start with the name and its dot. A few names
 * also decide the progress that a new mission starts with.
 */
namespace Ostra;

/// <summary>What missions count. The texts have to match the master data, including its spelling mistakes.</summary>
public static class MissionKeys
{
    /// <summary>
    /// These have to be constants, because PlayerMissionAPI uses them as patterns in switch and is
    /// expressions, which accept no runtime values. A name must not contain a dot: ParseKeyValues
    /// splits a key at the dots, skips the first piece and parses the rest as numbers, so
    /// character_level.10.0.0.0 gives 10, 0, 0, 0. If a text differs from the template's key, its
    /// events match no mission made from that template, and Advance returns without an error. A new
    /// name that SubjectsOf doesn't list falls to its default, so AddProgressByKey advances only
    /// missions whose four numbers are 0.
    /// </summary>
    public const string
        PlayStage = "play_stage", ClearStage = "clear_stage", FirstClearStage = "first_clear_stage", ClearAllStage = "clear_all_stage",
        PlayTrainingStage = "play_training_stage", ClearTrainingStage = "clear_training_stage",
        FirstClearTrainingStage = "first_clear_training_stage", PlayMarathonStage = "play_marathon_stage",
        ClearMarathonStage = "clear_marathon_stage", FirstClearMarathonStage = "first_clear_marathon_stage",
        PlayMarathonBossStage = "play_marathon_boss_stage", ClearMarathonBossStage = "clear_marathon_boss_stage",
        ClearMarathonBossStageCharacter = "clear_marathon_boss_stage_character",
        ClearMarathonBossStageColor = "clear_marathon_boss_stage_color",
        MarathonStageTotalScore = "marathon_stage_total_score", MarathonStageHighScore = "marathon_stage_high_score",
        PlayRaidStage = "play_raid_stage", ClearRaidStage = "clear_raid_stage", FirstClearRaidStage = "first_clear_raid_stage",
        ClearRaidBossStage = "clear_raid_boss_stage", ClearRaidBossStageCharacter = "clear_raid_boss_stage_character",
        ClearRaidBossStageColor = "clear_raid_boss_stage_color", ClearStageDeckRarity = "clear_stage_deck_rarity",
        ClearStageDeckCharacterCount = "clear_stage_deck_character_count", PlayStageCharacterCount = "play_stage_character_count",
        ClearStageTurn = "clear_stage_turn", ClearStageCharacter = "clear_stage_character",
        ClearStageUniqCharacter = "clear_stage_uniq_character",
        ClearStageScore = "clear_stage_score", ContinueStage = "continue_stage", FailedStage = "failed_stage",
        MaxComboPiece = "max_combo_piece",
        DefeatEnemy = "defeat_enemy", GetItem = "get_item", UseItem = "use_item", UseSkill = "use_skill", RemovePiece = "remove_piece",
        RemoveObstaclePiece = "remove_obstacle_piece", RemoveSpecialPiece = "remove_special_piece", AllLoginCount = "all_login_count",
        SyncAllLoginCount = "sync_all_login_count", ContinueLoginCount = "continue_login_count", MaxTotalPower = "max_total_power",
        Character = "character", CharacterLevel = "character_level", CharacterLlimitBreak = "character_llimit_break",
        CharacterSkillLevel = "character_skill_level", CharacterUniq = "character_uniq", CharacterAwakening = "character_awakening",
        SupportCard = "support_card", SupportCardLevel = "support_card_level", SupportCardLlimitBreak = "support_card_llimit_break",
        SupportCardUniq = "support_card_uniq", Furniture = "furniture", FurnitureSet = "furniture_set",
        HideoutCharacterSet = "hideout_character_set", HideoutAction = "hideout_action", Gacha = "gacha", BoxGacha = "box_gacha",
        GoodReceived = "good_received", GoodSent = "good_sent", PresentReceived = "present_received", Friend = "friend", Share = "share",
        PlayerLevel = "player_level", RewardVideoAd = "reward_video_ad", ClearMission = "clear_mission", TwitterPost = "twitter_post",
        PlayStageCountry = "play_stage_country", ClearStageCountry = "clear_stage_country", IdleClearBossStage = "idle_clear_boss_stage",
        IdleUnlockStoryChart = "idle_unlock_story_chart", IdleClearLapCount = "idle_clear_lap_count",
        IdleClearChapterCount = "idle_clear_chapter_count", IdleTotalSpendDrivePoint = "idle_total_spend_drive_point",
        IdleExecuteBoostTimeCount = "idle_execute_boost_time_count", IdleSideNormalCharaEncount = "idle_side_normal_chara_encount",
        IdleSideRareCharaEncount = "idle_side_rare_chara_encount", PartsLevel = "parts_level", PartsGet = "parts_get",
        MiniGamePlayCount = "mini_game_play_count", MiniGameMergeMaxCount = "mini_game_merge_max_count",
        MiniGameCreateCharaMaxCount = "mini_game_create_chara_max_count", MiniGameCreateCharaCount = "mini_game_create_chara_count",
        MiniGameMaxScore = "mini_game_max_score", MiniGameClearMission = "mini_game_clear_mission",
        MiniGameClearStage = "mini_game_clear_stage";
}
