using Ostra.Stores;
using Drovlet;
using ZQ.Lumenfold;

namespace Ostra;

/// <summary>What one scene hands to the next. The new scene's starter reads it once.</summary>
public record SceneContextBase(string SourceSceneName) : ISceneContext;

// Start-up and the frame around all screens.
[Scene(SceneNames.OutGameTitle)]
public sealed record TitleSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameOpeningStory)]
public sealed record OpeningStorySceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameDataMigration)]
public sealed record DataMigrationSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);

/// <param name="NextSceneName">Opened when the download ends.</param>
[Scene(SceneNames.OutGameResourceDownload)]
public sealed record ResourceDownloadSceneContext(string SourceSceneName, DownloadCheckResult? Request, string NextSceneName)
    : SceneContextBase(SourceSceneName);

/// <param name="AnimationKey">The state that the bar plays when it comes.</param>
[Scene(SceneNames.OutGameHeader)]
public sealed record HeaderSceneContext(string SourceSceneName, string AnimationKey, HeaderDisplayMode HeaderMode)
    : SceneContextBase(SourceSceneName);

/// <inheritdoc cref="HeaderSceneContext"/>
[Scene(SceneNames.OutGameFooter)]
public sealed record FooterSceneContext(string SourceSceneName, string AnimationKey) : SceneContextBase(SourceSceneName);

// Map and stories.

/// <param name="StageDetailId">The stage to look at; 0 = the one played last.</param>
/// <param name="ReturnStageDetail">A stage to open again on arrival.</param>
[Scene(SceneNames.OutGameMap)]
public sealed record MapSceneContext(
    string SourceSceneName, int StageDetailId, bool StageCleared, bool HighlightResult,
    StageDeckArgumentDto? ReturnStageDetail) : SceneContextBase(SourceSceneName);

[Scene(SceneNames.OutGameMapEffect)]
public sealed record MapEffectSceneContext(
    string SourceSceneName, MapEventKind Kind, int MapId, int StageValue, bool EffectFlag, int AreaValue,
    Texture? BackgroundTexture) : SceneContextBase(SourceSceneName);

[Scene(SceneNames.OutGameStory)]
public sealed record StorySceneContext(
    string SourceSceneName, StoryPosition DisplayMode, string StoryPath, Texture? BackgroundTexture, bool IdleStoryFlag,
    int IdleStoryValue) : SceneContextBase(SourceSceneName);

/// <param name="ReturnStageDetail">A team was put together for this stage, which opens again.</param>
[Scene(SceneNames.OutGameTrainingStage)]
public sealed record TrainingStageSceneContext(string SourceSceneName, bool ShowsBoost, StageDeckArgumentDto? ReturnStageDetail = null)
    : SceneContextBase(SourceSceneName);

/// <param name="DeckEntries">The conditions that the stage sets for a team.</param>
/// <param name="SourceStageDetail">The stage for which the team is put together.</param>
[Scene(SceneNames.OutGameDeck)]
public sealed record DeckSceneContext(
    string SourceSceneName, int DeckNumber, IReadOnlyList<LimitDetailEntity>? DeckEntries, StageDeckArgumentDto? SourceStageDetail,
    string BackgroundPath)
    : SceneContextBase(SourceSceneName)
{
    public IReadOnlyList<LimitDetailEntity> DeckEntries { get; } = DeckEntries ?? [];
}

// Couriers and keepsakes.
[Scene(SceneNames.OutGameCharacterTop)]
public sealed record CharacterTopSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameCharacterDetail)]
public sealed record CharacterDetailSceneContext(string SourceSceneName, int SelectUniqId) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameCharacterLevelUpgrade)]
public sealed record CharacterLevelUpgradeSceneContext(string SourceSceneName, int SelectCharacterUniqId)
    : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameCharacterLimitBreakUpgrade)]
public sealed record CharacterLimitBreakUpgradeSceneContext(string SourceSceneName, int SelectCharacterUniqId)
    : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameCharacterSkillUpgrade)]
public sealed record CharacterSkillUpgradeSceneContext(string SourceSceneName, int SelectCharacterUniqId)
    : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameCharacterAwakeningTop)]
public sealed record CharacterAwakeningTopSceneContext(string SourceSceneName, int CharacterUniqId) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameCharacterAwakeningDetail)]
public sealed record CharacterAwakeningDetailSceneContext(string SourceSceneName, int CharacterUniqId) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameSupportCardDetail)]
public sealed record SupportCardDetailSceneContext(string SourceSceneName, int SelectUniqId) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameSupportCardLevelUpgrade)]
public sealed record SupportCardLevelUpgradeSceneContext(string SourceSceneName, int SupportCardUniqId) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameSupportCardLimitBreakUpgrade)]
public sealed record SupportCardLimitBreakUpgradeSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameSkillDeck)]
public sealed record SkillDeckSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameSkillDeckGachaTop)]
public sealed record SkillDeckPartsGachaSceneContext(string SourceSceneName, int PartsGachaId) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameSkillDeckGachaResult)]
public sealed record SkillDeckPartsGachaResultSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);

// Recruiting, market, passes.

/// <param name="GachaId">The one to open on; 0 = the first.</param>
[Scene(SceneNames.OutGameGachaTop)]
public sealed record GachaTopSceneContext(string SourceSceneName, int GachaId) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameFesGachaTop)]
public sealed record FesGachaTopSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameGacha)]
public sealed record GachaSceneContext(string SourceSceneName, string GachaTopSceneName) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameGachaResult)]
public sealed record GachaResultSceneContext(string SourceSceneName, bool SkipsAll, string GachaTopSceneName,
    GachaDrawResultDto? GachaResult) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameLotteryTop)]
public sealed record LotteryTopSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameScratchLotteryTop)]
public sealed record ScratchTopSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameLimitedExchange)]
public sealed record LimitedExchangeSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);

/// <param name="EntryIndex">The offer to scroll to.</param>
[Scene(SceneNames.OutGameShop)]
public sealed record ShopSceneContext(string SourceSceneName, ShopCategory Tab, int EntryIndex, bool OpensPurchaseDirectly)
    : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameTrade)]
public sealed record TradeSceneContext(string SourceSceneName, int ItemId) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameEventPass)]
public sealed record EventPassSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameGamePassTop)]
public sealed record GamePassTopSceneContext(GamePassType PassType, string SourceSceneName) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameGamePass)]
public sealed record GamePassSceneContext(string SourceSceneName, int PassKind, int PassId) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameStageClearPass)]
public sealed record StageClearPassSceneContext(string SourceSceneName, int PassId) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGamePlayerPass)]
public sealed record UserLevelPassSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);

// Missions, friends, hideout, other pages.

/// <param name="MissionId">One to point at; 0 = none.</param>
[Scene(SceneNames.OutGameMission)]
public sealed record MissionSceneContext(string SourceSceneName, MissionCategory MissionKind, int MissionId)
    : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameCollecting)]
public sealed record CollectingSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameSpecialPage)]
public sealed record SpecialPageSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameFriend)]
public sealed record FriendMenuSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);

/// <param name="UserId">Whose profile; empty = the player's own.</param>
[Scene(SceneNames.OutGameUserProfile)]
public sealed record UserProfileSceneContext(string SourceSceneName, string UserId = "") : SceneContextBase(SourceSceneName);
[Scene(SceneNames.Hideout)]
public sealed record HideoutSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);

/// <param name="IsReturnVisit">The player's own hideout waits below.</param>
/// <param name="Target">Whose hideout is visited; none = one that the backend picks.</param>
[Scene(SceneNames.HideoutTravel)]
public sealed record HideoutTravelSceneContext(string SourceSceneName, bool IsReturnVisit, SocialUser? Target)
    : SceneContextBase(SourceSceneName);

// Events and mini-games.
[Scene(SceneNames.MarathonEventMap)]
public sealed record MarathonEventMapSceneContext(
    string SourceSceneName, int EventId, IReadOnlyList<int> DetailIds, int StageDetailId, bool StageCleared, bool HighlightResult,
    StageDeckArgumentDto? ReturnStageDetail)
    : SceneContextBase(SourceSceneName);
[Scene(SceneNames.MarathonEventGachaTop)]
public sealed record MarathonGachaTopSceneContext(string SourceSceneName, int BoxGachaId, int MarathonEventId)
    : SceneContextBase(SourceSceneName);
[Scene(SceneNames.MarathonEventGachaResult)]
public sealed record MarathonEventGachaResultSceneContext(string SourceSceneName, int BoxGachaId, int MarathonEventId)
    : SceneContextBase(SourceSceneName);
[Scene(SceneNames.RaidEventTop)]
public sealed record RaidEventTopSceneContext(
    string SourceSceneName, int RaidEventId, int StageDetailId, bool StageCleared, bool HighlightResult,
    StageDeckArgumentDto? ReturnStageDetail)
    : SceneContextBase(SourceSceneName);
[Scene(SceneNames.RaidEventGachaTop)]
public sealed record RaidGachaTopSceneContext(string SourceSceneName, int BoxGachaId, int RaidEventId) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.RaidEventGachaResult)]
public sealed record RaidEventGachaResultSceneContext(string SourceSceneName, int BoxGachaId, int RaidEventId)
    : SceneContextBase(SourceSceneName);
[Scene(SceneNames.RaidInGame)]
public sealed record RaidInGameSceneContext(string SourceSceneName, int StageDetailId) : SceneContextBase(SourceSceneName)
{
    public StageType StageType => StageType.Raid;
}

/// <param name="StageDetailId">The stage just played; 0 = none.</param>
[Scene(SceneNames.IdleEventTop)]
public sealed record IdleEventTopSceneContext(string SourceSceneName, int EventId, int StageDetailId,
    StageDeckArgumentDto? ReturnStageDetail) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameIdleStoryChart)]
public sealed record IdleEventStoryChartSceneContext(string SourceSceneName, int EventId, int StoryChartValue)
    : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameMiniGameTop)]
public sealed record MiniGameTopSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.OutGameMiniGameMission)]
public sealed record MiniGameMissionSceneContext(string SourceSceneName, int MiniGameId, MissionCategory MissionKind)
    : SceneContextBase(SourceSceneName);
[Scene(SceneNames.MiniInGameTop)]
public sealed record MiniInGameTopSceneContext(string SourceSceneName, int MiniGameId) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.MiniMergeInGame)]
public sealed record MiniMergeInGameSceneContext(string SourceSceneName, int MiniGameId) : SceneContextBase(SourceSceneName);
[Scene(SceneNames.MiniNutsInGame)]
public sealed record MiniNutsInGameSceneContext(string SourceSceneName, int MiniGameId) : SceneContextBase(SourceSceneName);
