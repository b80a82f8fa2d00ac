using Ostra.Stores;
using Drovlet;
using Ostra.Data;
using ZQ.Lumenfold;

namespace Ostra;

/// <summary>What one scene hands to the next. The new scene's starter reads it once.</summary>
public record SceneContextBase(string SourceSceneName) : ISceneContext;

// Start-up and the frame around all screens.
public sealed record TitleSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
public sealed record OpeningStorySceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
public sealed record DataMigrationSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);

/// <param name="NextSceneName">Opened when the download ends.</param>
public sealed record ResourceDownloadSceneContext(string SourceSceneName, DownloadCheckResult? Request, string NextSceneName) : SceneContextBase(SourceSceneName);

/// <param name="AnimationKey">The state that the bar plays when it comes.</param>
public sealed record HeaderSceneContext(string SourceSceneName, string AnimationKey, HeaderDisplayMode HeaderMode) : SceneContextBase(SourceSceneName);

/// <inheritdoc cref="HeaderSceneContext"/>
public sealed record FooterSceneContext(string SourceSceneName, string AnimationKey) : SceneContextBase(SourceSceneName);

// Map and stories.

/// <param name="StageDetailId">The stage to look at; 0 = the one played last.</param>
/// <param name="ReturnStageDetail">A stage to open again on arrival.</param>
public sealed record MapSceneContext(
    string SourceSceneName, int StageDetailId, bool StageCleared, bool HighlightResult, StageDeckArgumentDto? ReturnStageDetail) : SceneContextBase(SourceSceneName);

public sealed record MapEffectSceneContext(
    string SourceSceneName, MapEventKind Kind, int MapId, int StageValue, bool EffectFlag, int AreaValue, Texture? BackgroundTexture) : SceneContextBase(SourceSceneName);

public sealed record StorySceneContext(
    string SourceSceneName, StoryPosition DisplayMode, string StoryPath, Texture? BackgroundTexture, bool IdleStoryFlag, int IdleStoryValue) : SceneContextBase(SourceSceneName);

public sealed record TrainingStageSceneContext(string SourceSceneName, bool ShowsBoost) : SceneContextBase(SourceSceneName);

/// <param name="DeckEntries">The conditions that the stage sets for a team.</param>
/// <param name="SourceStageDetail">The stage for which the team is put together.</param>
public sealed record DeckSceneContext(
    string SourceSceneName, int DeckNumber, IReadOnlyList<LimitDetailEntity>? DeckEntries, StageDeckArgumentDto? SourceStageDetail, string BackgroundPath)
    : SceneContextBase(SourceSceneName)
{
    public IReadOnlyList<LimitDetailEntity> DeckEntries { get; } = DeckEntries ?? [];
}

// Couriers and keepsakes.
public sealed record CharacterTopSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
public sealed record CharacterDetailSceneContext(string SourceSceneName, int SelectUniqId) : SceneContextBase(SourceSceneName);
public sealed record CharacterLevelUpgradeSceneContext(string SourceSceneName, int SelectCharacterUniqId) : SceneContextBase(SourceSceneName);
public sealed record CharacterLimitBreakUpgradeSceneContext(string SourceSceneName, int SelectCharacterUniqId) : SceneContextBase(SourceSceneName);
public sealed record CharacterSkillUpgradeSceneContext(string SourceSceneName, int SelectCharacterUniqId) : SceneContextBase(SourceSceneName);
public sealed record CharacterAwakeningTopSceneContext(string SourceSceneName, int CharacterUniqId) : SceneContextBase(SourceSceneName);
public sealed record CharacterAwakeningDetailSceneContext(string SourceSceneName, int CharacterUniqId) : SceneContextBase(SourceSceneName);
public sealed record SupportCardDetailSceneContext(string SourceSceneName, int SelectUniqId) : SceneContextBase(SourceSceneName);
public sealed record SupportCardLevelUpgradeSceneContext(string SourceSceneName, int SupportCardUniqId) : SceneContextBase(SourceSceneName);
public sealed record SupportCardLimitBreakUpgradeSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
public sealed record SkillDeckSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
public sealed record SkillDeckPartsGachaSceneContext(string SourceSceneName, int PartsGachaId) : SceneContextBase(SourceSceneName);
public sealed record SkillDeckPartsGachaResultSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);

// Recruiting, market, passes.

/// <param name="GachaId">The one to open on; 0 = the first.</param>
public sealed record GachaTopSceneContext(string SourceSceneName, int GachaId) : SceneContextBase(SourceSceneName);
public sealed record FesGachaTopSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
public sealed record GachaSceneContext(string SourceSceneName, string GachaTopSceneName) : SceneContextBase(SourceSceneName);
public sealed record GachaResultSceneContext(string SourceSceneName, bool ResultFlag, string GachaTopSceneName, GachaDrawResultDto? GachaResult) : SceneContextBase(SourceSceneName);
public sealed record LotteryTopSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
public sealed record ScratchTopSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
public sealed record LimitedExchangeSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);

/// <param name="EntryIndex">The offer to scroll to.</param>
public sealed record ShopSceneContext(string SourceSceneName, ShopCategory Tab, int EntryIndex, bool OpensPurchaseDirectly) : SceneContextBase(SourceSceneName);
public sealed record TradeSceneContext(string SourceSceneName, int ItemId) : SceneContextBase(SourceSceneName);
public sealed record EventPassSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
public sealed record GamePassTopSceneContext(GamePassType PassType, string SourceSceneName) : SceneContextBase(SourceSceneName);
public sealed record GamePassSceneContext(string SourceSceneName, int PassKind, int PassId) : SceneContextBase(SourceSceneName);
public sealed record StageClearPassSceneContext(string SourceSceneName, int PassId) : SceneContextBase(SourceSceneName);
public sealed record UserLevelPassSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);

// Missions, friends, hideout, other pages.

/// <param name="MissionId">One to point at; 0 = none.</param>
public sealed record MissionSceneContext(string SourceSceneName, MissionCategory MissionKind, int MissionId) : SceneContextBase(SourceSceneName);
public sealed record CollectingSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
public sealed record SpecialPageSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
public sealed record FriendMenuSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);

/// <param name="UserId">Whose profile; empty = the player's own.</param>
public sealed record UserProfileSceneContext(string SourceSceneName, string UserId = "") : SceneContextBase(SourceSceneName);
public sealed record HideoutSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);

/// <param name="IsReturnVisit">The player's own hideout waits below.</param>
/// <param name="Target">Whose hideout is visited; none = one that the backend picks.</param>
public sealed record HideoutTravelSceneContext(string SourceSceneName, bool IsReturnVisit, SocialUser? Target) : SceneContextBase(SourceSceneName);

// Events and mini-games.
public sealed record MarathonEventMapSceneContext(
    string SourceSceneName, int EventId, IReadOnlyList<int> StageIds, int StageDetailId, bool StageCleared, bool HighlightResult, StageDeckArgumentDto? ReturnStageDetail)
    : SceneContextBase(SourceSceneName);
public sealed record MarathonGachaTopSceneContext(string SourceSceneName, int BoxGachaId, int MarathonEventId) : SceneContextBase(SourceSceneName);
public sealed record MarathonEventGachaResultSceneContext(string SourceSceneName, int BoxGachaId, int MarathonEventId) : SceneContextBase(SourceSceneName);
public sealed record RaidEventTopSceneContext(
    string SourceSceneName, int RaidEventId, int StageDetailId, bool StageCleared, bool HighlightResult, StageDeckArgumentDto? ReturnStageDetail)
    : SceneContextBase(SourceSceneName);
public sealed record RaidGachaTopSceneContext(string SourceSceneName, int BoxGachaId, int RaidEventId) : SceneContextBase(SourceSceneName);
public sealed record RaidEventGachaResultSceneContext(string SourceSceneName, int BoxGachaId, int RaidEventId) : SceneContextBase(SourceSceneName);
public sealed record RaidInGameSceneContext(string SourceSceneName, int StageDetailId) : SceneContextBase(SourceSceneName)
{
    public StageType StageType => StageType.Raid;
}

/// <param name="StageDetailId">The stage just played; 0 = none.</param>
public sealed record IdleEventTopSceneContext(string SourceSceneName, int EventId, int StageDetailId, StageDeckArgumentDto? ReturnStageDetail) : SceneContextBase(SourceSceneName);
public sealed record IdleEventStoryChartSceneContext(string SourceSceneName, int EventId, int StoryChartValue) : SceneContextBase(SourceSceneName);
public sealed record MiniGameTopSceneContext(string SourceSceneName) : SceneContextBase(SourceSceneName);
public sealed record MiniGameMissionSceneContext(string SourceSceneName, int MiniGameId, MissionCategory MissionKind) : SceneContextBase(SourceSceneName);
public sealed record MiniInGameTopSceneContext(string SourceSceneName, int MiniGameId) : SceneContextBase(SourceSceneName);
public sealed record MiniMergeInGameSceneContext(string SourceSceneName, int MiniGameId) : SceneContextBase(SourceSceneName);
public sealed record MiniNutsInGameSceneContext(string SourceSceneName, int MiniGameId) : SceneContextBase(SourceSceneName);
