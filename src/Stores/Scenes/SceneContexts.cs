using Ostra.Stores;
using Drovlet;
using ZQ.Lumenfold;

namespace Ostra;

/// <summary>What one scene hands to the next. The new scene's starter reads it once.</summary>
public record SceneContextBase : ISceneContext
{
    /// <summary>The scene that was left, or that lies below. The navigator sets it.</summary>
    public string SourceSceneName { get; init; } = "";
}

/// <summary>The context of a scene in which the player plays, such as a battle or a mini-game.</summary>
public abstract record PlaySceneContext : SceneContextBase
{
    /// <summary>Whether the player has paid. Everything that could keep them out was checked before that, so the scene opens without another check.</summary>
    public bool IsPaid { get; init; }
}

// Start-up and the frame around all screens.
[Scene(SceneNames.OutGameTitle)]
public sealed record TitleSceneContext : SceneContextBase;
[Scene(SceneNames.OutGameOpeningStory)]
public sealed record OpeningStorySceneContext : SceneContextBase;
[Scene(SceneNames.OutGameDataMigration)]
public sealed record DataMigrationSceneContext : SceneContextBase;

/// <param name="NextSceneName">Opened when the download ends.</param>
[Scene(SceneNames.OutGameResourceDownload)]
public sealed record ResourceDownloadSceneContext(DownloadCheckResult? Request, string NextSceneName) : SceneContextBase;

/// <param name="AnimationKey">The animation that the bar plays when it appears.</param>
[Scene(SceneNames.OutGameHeader)]
public sealed record HeaderSceneContext(string AnimationKey, HeaderDisplayMode HeaderMode) : SceneContextBase;

/// <param name="AnimationKey">Not used: the footer always appears with "Show".</param>
[Scene(SceneNames.OutGameFooter)]
public sealed record FooterSceneContext(string MainSceneName, string AnimationKey) : SceneContextBase;

// Map and stories.

/// <param name="StageDetailId">The stage to look at; 0 = the one played last.</param>
/// <param name="ReturnStageDetail">A stage to open again on arrival.</param>
[Scene(SceneNames.OutGameMap)]
public sealed record MapSceneContext(int StageDetailId = 0, bool StageCleared = false, bool HighlightResult = false,
    StageDeckArgumentDto? ReturnStageDetail = null) : SceneContextBase;

[Scene(SceneNames.OutGameMapEffect)]
public sealed record MapEffectSceneContext(MapEventKind Kind, int MapId, int StageValue, bool EffectFlag, int AreaValue,
    Texture? BackgroundTexture) : SceneContextBase;

[Scene(SceneNames.OutGameStory)]
public sealed record StorySceneContext(StoryPosition DisplayMode, string StoryPath, Texture? BackgroundTexture, bool IdleStoryFlag,
    int IdleStoryValue) : SceneContextBase;

/// <param name="ReturnStageDetail">A stage to open again, after the player has put together a team for it.</param>
[Scene(SceneNames.OutGameTrainingStage)]
public sealed record TrainingStageSceneContext(bool ShowsBoost, StageDeckArgumentDto? ReturnStageDetail = null) : SceneContextBase;

/// <param name="DeckEntries">The conditions that the stage sets for a team.</param>
/// <param name="SourceStageDetail">The stage for which the team is put together.</param>
[Scene(SceneNames.OutGameDeck)]
public sealed record DeckSceneContext(int DeckNumber, IReadOnlyList<LimitDetailEntity>? DeckEntries, StageDeckArgumentDto? SourceStageDetail,
    string BackgroundPath) : SceneContextBase
{
    public IReadOnlyList<LimitDetailEntity> DeckEntries { get; } = DeckEntries ?? [];
}

// Couriers and keepsakes.
[Scene(SceneNames.OutGameCharacterTop)]
public sealed record CharacterTopSceneContext : SceneContextBase;
[Scene(SceneNames.OutGameCharacterDetail)]
public sealed record CharacterDetailSceneContext(int SelectUniqId) : SceneContextBase;
[Scene(SceneNames.OutGameCharacterLevelUpgrade)]
public sealed record CharacterLevelUpgradeSceneContext(int SelectCharacterUniqId) : SceneContextBase;
[Scene(SceneNames.OutGameCharacterLimitBreakUpgrade)]
public sealed record CharacterLimitBreakUpgradeSceneContext(int SelectCharacterUniqId) : SceneContextBase;
[Scene(SceneNames.OutGameCharacterSkillUpgrade)]
public sealed record CharacterSkillUpgradeSceneContext(int SelectCharacterUniqId) : SceneContextBase;
[Scene(SceneNames.OutGameCharacterAwakeningTop)]
public sealed record CharacterAwakeningTopSceneContext(int CharacterUniqId) : SceneContextBase;
[Scene(SceneNames.OutGameCharacterAwakeningDetail)]
public sealed record CharacterAwakeningDetailSceneContext(int CharacterUniqId) : SceneContextBase;
[Scene(SceneNames.OutGameSupportCardDetail)]
public sealed record SupportCardDetailSceneContext(int SelectUniqId) : SceneContextBase;
[Scene(SceneNames.OutGameSupportCardLevelUpgrade)]
public sealed record SupportCardLevelUpgradeSceneContext(int SupportCardUniqId) : SceneContextBase;
[Scene(SceneNames.OutGameSupportCardLimitBreakUpgrade)]
public sealed record SupportCardLimitBreakUpgradeSceneContext(int SupportCardUniqId = 0) : SceneContextBase;
[Scene(SceneNames.OutGameSkillDeck)]
public sealed record SkillDeckSceneContext : SceneContextBase;
[Scene(SceneNames.OutGameSkillDeckGachaTop)]
public sealed record SkillDeckPartsGachaSceneContext(int PartsGachaId) : SceneContextBase;
[Scene(SceneNames.OutGameSkillDeckGachaResult)]
public sealed record SkillDeckPartsGachaResultSceneContext : SceneContextBase;

// Recruiting, market, passes.

/// <param name="GachaId">The one to open on; 0 = the first.</param>
[Scene(SceneNames.OutGameGachaTop)]
public sealed record GachaTopSceneContext(int GachaId) : SceneContextBase;
[Scene(SceneNames.OutGameFesGachaTop)]
public sealed record FesGachaTopSceneContext : SceneContextBase;
[Scene(SceneNames.OutGameGacha)]
public sealed record GachaSceneContext(string GachaTopSceneName) : SceneContextBase;
[Scene(SceneNames.OutGameGachaResult)]
public sealed record GachaResultSceneContext(bool SkipsAll, string GachaTopSceneName, GachaDrawResultDto? GachaResult) : SceneContextBase;
[Scene(SceneNames.OutGameLotteryTop)]
public sealed record LotteryTopSceneContext : SceneContextBase;
[Scene(SceneNames.OutGameScratchLotteryTop)]
public sealed record ScratchTopSceneContext : SceneContextBase;
[Scene(SceneNames.OutGameLimitedExchange)]
public sealed record LimitedExchangeSceneContext : SceneContextBase;

/// <param name="EntryIndex">The id of the offer to scroll to, not its index; 0 = none.</param>
[Scene(SceneNames.OutGameShop)]
public sealed record ShopSceneContext(ShopCategory Tab, int EntryIndex, bool OpensPurchaseDirectly) : SceneContextBase;
[Scene(SceneNames.OutGameTrade)]
public sealed record TradeSceneContext(int ItemId) : SceneContextBase;
[Scene(SceneNames.OutGameEventPass)]
public sealed record EventPassSceneContext : SceneContextBase;
[Scene(SceneNames.OutGameGamePassTop)]
public sealed record GamePassTopSceneContext(GamePassType PassType) : SceneContextBase;
[Scene(SceneNames.OutGameGamePass)]
public sealed record GamePassSceneContext(int PassKind, int PassId) : SceneContextBase;
[Scene(SceneNames.OutGameStageClearPass)]
public sealed record StageClearPassSceneContext(int PassId) : SceneContextBase;
[Scene(SceneNames.OutGamePlayerPass)]
public sealed record UserLevelPassSceneContext : SceneContextBase;

// Missions, friends, hideout, other pages.

/// <param name="MissionId">The campaign of limited missions to open; 0 = the list of all campaigns.</param>
[Scene(SceneNames.OutGameMission)]
public sealed record MissionSceneContext(MissionCategory MissionKind, int MissionId) : SceneContextBase;
[Scene(SceneNames.OutGameCollecting)]
public sealed record CollectingSceneContext : SceneContextBase;
[Scene(SceneNames.OutGameSpecialPage)]
public sealed record SpecialPageSceneContext : SceneContextBase;
[Scene(SceneNames.OutGameFriend)]
public sealed record FriendMenuSceneContext : SceneContextBase;

/// <param name="UserId">Whose profile; empty = the player's own.</param>
[Scene(SceneNames.OutGameUserProfile)]
public sealed record UserProfileSceneContext(string UserId = "") : SceneContextBase;
[Scene(SceneNames.Hideout)]
public sealed record HideoutSceneContext : SceneContextBase;

/// <param name="IsReturnVisit">Whether the player's own hideout is still open below.</param>
/// <param name="Target">The player whose hideout is visited; null = nobody: the room is empty.</param>
[Scene(SceneNames.HideoutTravel)]
public sealed record HideoutTravelSceneContext(bool IsReturnVisit, SocialUser? Target) : SceneContextBase;

// Events and mini-games.
[Scene(SceneNames.MarathonEventMap)]
public sealed record MarathonEventMapSceneContext(int EventId, IReadOnlyList<int> DetailIds, int StageDetailId = 0, bool StageCleared = false,
    bool HighlightResult = false, StageDeckArgumentDto? ReturnStageDetail = null) : SceneContextBase;
[Scene(SceneNames.MarathonEventGachaTop)]
public sealed record MarathonGachaTopSceneContext(int BoxGachaId, int MarathonEventId) : SceneContextBase;
[Scene(SceneNames.MarathonEventGachaResult)]
public sealed record MarathonEventGachaResultSceneContext(int BoxGachaId, int MarathonEventId) : SceneContextBase;
[Scene(SceneNames.RaidEventTop)]
public sealed record RaidEventTopSceneContext(int RaidEventId, int StageDetailId = 0, bool StageCleared = false, bool HighlightResult = false,
    StageDeckArgumentDto? ReturnStageDetail = null) : SceneContextBase;
[Scene(SceneNames.RaidEventGachaTop)]
public sealed record RaidGachaTopSceneContext(int BoxGachaId, int RaidEventId) : SceneContextBase;
[Scene(SceneNames.RaidEventGachaResult)]
public sealed record RaidEventGachaResultSceneContext(int BoxGachaId, int RaidEventId) : SceneContextBase;
[Scene(SceneNames.RaidInGame)]
public sealed record RaidInGameSceneContext(int StageDetailId) : PlaySceneContext
{
    public StageType StageType => StageType.Raid;
}

/// <param name="StageDetailId">The stage just played; 0 = none.</param>
[Scene(SceneNames.IdleEventTop)]
public sealed record IdleEventTopSceneContext(int EventId, int StageDetailId = 0, StageDeckArgumentDto? ReturnStageDetail = null) : SceneContextBase;
[Scene(SceneNames.OutGameIdleStoryChart)]
public sealed record IdleEventStoryChartSceneContext(int EventId, int StoryChartValue) : SceneContextBase;
[Scene(SceneNames.OutGameMiniGameTop)]
public sealed record MiniGameTopSceneContext : SceneContextBase;
[Scene(SceneNames.OutGameMiniGameMission)]
public sealed record MiniGameMissionSceneContext(int MiniGameId, MissionCategory MissionKind) : SceneContextBase;
[Scene(SceneNames.MiniInGameTop)]
public sealed record MiniInGameTopSceneContext(int MiniGameId) : SceneContextBase;
[Scene(SceneNames.MiniMergeInGame)]
public sealed record MiniMergeInGameSceneContext(int MiniGameId) : PlaySceneContext;
[Scene(SceneNames.MiniNutsInGame)]
public sealed record MiniNutsInGameSceneContext(int MiniGameId) : PlaySceneContext;
