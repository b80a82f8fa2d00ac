using System.Globalization;
using Ostra.InGame.Define.Parameter;

namespace Ostra.Stores;

public enum ChallengeRecoveryMethod { Movie = 0, Coin = 1 }

/// <param name="DropType">With a boost, training stages also give all rewards whose DropType in the master data is at most this number.</param>
public sealed record TrainingBoostDTO(TrainingBoostKind Kind, int DropType);

/// <summary>What another challenge costs today.</summary>
public sealed record ChallengeRecoveryDTO(TrainingStageKind StageType, int CoinRecoveriesUsed, int MovieRecoveriesUsed, int CoinRecoveryLimit,
    int MovieRecoveryLimit)
{
    public SpendCurrencyAction Price => PriceOf(StageType);

    public static SpendCurrencyAction PriceOf(TrainingStageKind type) =>
        new([new(ItemType.AllCoin, CommonConstants.GetInt("training_stage_recover_coin_cost"))],
            CommonConstants.GetInt("training_stage_recover_coin_validation_id"), new(SpendRoute.TrainingStage, (int)type));
}

/// <param name="HasBonus">Whether the stage gives more at present.</param>
/// <param name="StageLimitId">The conditions for a team; 0 for none.</param>
public sealed record TrainingStageDetailDTO(
    TrainingStageKind StageType, SkillColor SkillColor, int StageId, StageState LockState, InGame.ScoreRank Rank, int Level,
    int RecommendPower, int HighScore,
    bool HasBonus, string BonusText, bool IsNew, int StageLimitId, IReadOnlyList<LimitDetailEntity> Conditions)
{
    public string TypeTitle => TypeTitleText(StageType);
    public string DirectoryTitle => SkillColorText(SkillColor) is { Length: > 0 } color ? color : TypeTitle;
    public string PreviousLevelText => LevelTextOf(Level - 1);
    public string LevelText => LevelTextOf(Level);

    public static string TypeTitleText(TrainingStageKind type) => type switch
    {
        TrainingStageKind.OstraCoin => Text("ostra-coin-title"),
        TrainingStageKind.CharacterExpUp => Text("character-exp-up-title"),
        TrainingStageKind.SupportCardExpUp => Text("support-card-exp-up-title"),
        TrainingStageKind.CharacterSkillExpUp => Text("character-skill-exp-up-title"),
        TrainingStageKind.SkillDeckParts => Text("skill-deck-part-title"),
        TrainingStageKind.PartsExpUp => Text("parts-exp-up-title"),
        TrainingStageKind.CharacterAwakeningStar => Text("character-awakening-star-title"),
        _ => "",
    };

    public static string SkillColorText(SkillColor color) => color switch
    {
        SkillColor.CharacterSkillExpUpRed => Text("character-skill-exp-up-red-directory"),
        SkillColor.CharacterSkillExpUpYellow => Text("character-skill-exp-up-yellow-directory"),
        SkillColor.CharacterSkillExpUpBlue => Text("character-skill-exp-up-blue-directory"),
        SkillColor.CharacterSkillExpUpGreen => Text("character-skill-exp-up-green-directory"),
        SkillColor.CharacterSkillExpUpPurple => Text("character-skill-exp-up-purple-directory"),
        _ => "",
    };

    static string LevelTextOf(int level) => level is >= 1 and <= 4 ? Text(level.ToString(CultureInfo.InvariantCulture) + "-level") : "";
    static string Text(string what) => LocalizedText.Get($"training-stage-detail-dto-{what}-text");
}

/// <summary>One kind of training: its stages, and how often they can still be tried today.</summary>
/// <param name="IsAvailable">Whether training for motorcycle parts is unlocked. Always false for other kinds, which are never locked.</param>
public sealed record TrainingCategoryDTO(
    TrainingStageKind StageType, string TypeTitle, int MaxCount, bool HasBonus, string BonusText,
    IReadOnlyList<TrainingStageDetailDTO> Stages, TrainingBoostKind BoostKind, bool IsAvailable)
{
    readonly ReactiveProperty<int> _remainingChallenges = new();

    public ReadOnlyReactiveProperty<int> RemainingChallenges => _remainingChallenges;
    internal void UpdateRemaining(int used) => _remainingChallenges.Value = Math.Max(0, MaxCount - used);
}

/// <summary>Everything that the details of a training stage show.</summary>
/// <param name="LimitStageDetailId">Identifies the stage when a deck is put together for it.</param>
public sealed record TrainingStageDetail(
    StageParameter Parameter, TrainingStageDetailDTO Stage, string SubTitle, string LevelText, int Stamina,
    IReadOnlyList<StageRewardDto> Rewards, int LimitStageDetailId, bool Skippable, int SkipTickets);
