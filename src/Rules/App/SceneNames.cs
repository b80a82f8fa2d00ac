/*
 * Keeps the scene names as string constants, which code can use even where the compiler needs a
 * fixed value, such as in a switch. All collects the same constants by reflection at run time, so
 * there is no second list to maintain: a constant added here turns up there by itself. What counts
 * for master data is the text, not the identifier, so a changed text no longer matches the rows
 * that contain the old one.
 */
namespace Ostra;

/// <summary>Every scene by its name. Master data names them too, where something leads to one.</summary>
public static class SceneNames
{
    /// <summary>
    /// GetFields returns the public fields, constants included, and null is passed because these
    /// belong to no instance. The cast requires a string: a public field of another type would
    /// throw when the sequence reaches it. None and TwitterPostPage are in the result too.
    /// Reflection runs again on each access, and its order isn't guaranteed.
    /// </summary>
    public static IEnumerable<string> All => typeof(SceneNames).GetFields().Select(name => (string)name.GetValue(null)!);

    /// <summary>
    /// The texts can't be derived from the identifiers by a rule: OutGameSkillDeckGachaTop has two
    /// underscores in its text, OutGameScratchLotteryTop only one and InGame none.
    /// </summary>
    public const string
        None = "None", InGame = "InGame", Hideout = "Hideout", HideoutTravel = "Hideout_Travel", OutGameTitle = "OutGame_Title",
        OutGameCharacterTop = "OutGame_CharacterTop", OutGameTutorialMap = "OutGame_TutorialMap", OutGameMap = "OutGame_Map",
        OutGameShop = "OutGame_Shop", OutGameTrade = "OutGame_Trade", OutGameGachaTop = "OutGame_GachaTop", OutGameGacha = "OutGame_Gacha",
        OutGameGachaResult = "OutGame_GachaResult", OutGameTrainingStage = "OutGame_TrainingStage", OutGameStory = "OutGame_Story",
        OutGameOpeningStory = "OutGame_OpeningStory", OutGameIdleStoryChart = "OutGame_IdleStoryChart", OutGameDeck = "OutGame_Deck",
        OutGameTeamDeck = "OutGame_TeamDeck", OutGameCharacterDetail = "OutGame_CharacterDetail",
        OutGameCharacterLevelUpgrade = "OutGame_CharacterLevelUpgrade",
        OutGameCharacterLimitBreakUpgrade = "OutGame_CharacterLimitBreakUpgrade",
        OutGameCharacterSkillUpgrade = "OutGame_CharacterSkillUpgrade", OutGameSupportCardLevelUpgrade = "OutGame_SupportCardLevelUpgrade",
        OutGameSupportCardDetail = "OutGame_SupportCardDetail",
        OutGameSupportCardLimitBreakUpgrade = "OutGame_SupportCardLimitBreakUpgrade",
        OutGameEventPass = "OutGame_EventPass", OutGamePlayerPass = "OutGame_PlayerPass", OutGameMission = "OutGame_Mission",
        OutGameResourceDownload = "OutGame_ResourceDownload", OutGameHeader = "OutGame_Header", OutGameFooter = "OutGame_Footer",
        OutGameMapEffect = "OutGame_MapEffect", OutGameFriend = "OutGame_Friend", OutGameUserProfile = "OutGame_UserProfile",
        OutGameDataMigration = "OutGame_DataMigration", OutGameLotteryTop = "OutGame_LotteryTop", OutGameSkillDeck = "OutGame_SkillDeck",
        OutGameSkillDeckGachaTop = "OutGame_SkillDeck_GachaTop", OutGameSkillDeckGachaResult = "OutGame_SkillDeck_GachaResult",
        OutGameGamePassTop = "OutGame_GamePassTop", OutGameGamePass = "OutGame_GamePass", OutGameStageClearPass = "OutGame_StageClearPass",
        OutGameSpecialPage = "OutGame_SpecialPage", OutGameCollecting = "OutGame_Collecting",
        OutGameScratchLotteryTop = "OutGame_ScratchLotteryTop", OutGameFesGachaTop = "OutGame_FesGachaTop",
        OutGameLimitedExchange = "OutGame_LimitedExchange", OutGameCharacterAwakeningTop = "OutGame_CharacterAwakeningTop",
        OutGameCharacterAwakeningDetail = "OutGame_CharacterAwakeningDetail", OutGameMiniGameTop = "OutGame_MiniGameTop",
        OutGameMiniGameMission = "OutGame_MiniGameMission", MarathonEventMap = "MarathonEvent_Map",
        MarathonEventGachaTop = "MarathonEvent_GachaTop", MarathonEventGachaResult = "MarathonEvent_GachaResult",
        RaidInGame = "Raid_InGame",
        RaidEventTop = "RaidEvent_Top", RaidEventGachaTop = "RaidEvent_GachaTop", RaidEventGachaResult = "RaidEvent_GachaResult",
        IdleEventTop = "IdleEvent_Top", MiniInGameTop = "Mini_InGame_Top", MiniMergeInGame = "Mini_Merge_InGame",
        MiniNutsInGame = "Mini_Nuts_InGame";

    /// <summary>Not a scene, but the target of missions that lead to the page where players post.</summary>
    public const string TwitterPostPage = "Twitter_Post_Page";
}
