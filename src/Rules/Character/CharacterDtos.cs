using System.Text.Json.Serialization;
using Ostra.InGame.Define.Parameter;

namespace Ostra;

/// <summary>A courier with its progress, as status panels show it.</summary>
public sealed class AwakeningCharacterStatus
{
    public int UniqId { get; set; }
    public PieceColor PieceColor { get; set; }
    public string SkinName { get; set; } = "";
    public int Level { get; set; }
    public int MaxLevel { get; set; }
    public int Exp { get; set; }
    /// <summary>The total experience at which the current level began.</summary>
    public int NeedExp { get; set; }
    /// <summary>The total experience at which the next level begins; at the level limit, the same as <see cref="NeedExp"/>.</summary>
    public int NextLevelExp { get; set; }
    public Rarity Rarity { get; set; }
    public int LimitBreakCount { get; set; }
    public bool CanAwakenFurther { get; set; }
    public PowerDto? Power { get; set; }
    public SkillInfoDto Skill { get; set; } = new();
}

/// <summary>One courier or keepsake in a list.</summary>
public sealed class CharacterInventoryItemDto
{
    public ThumbnailDto Thumbnail { get; set; } = new();
    public PowerDto? Power { get; set; }
    public SkillInfoDto Skill { get; set; } = new();
    public DateTime AcquiredAt { get; set; }
    public CategoryTags? Tags { get; set; }
    /// <summary>Whether the list is for the team of a raid.</summary>
    public bool DeckFlag { get; set; }
    /// <summary>The deck that the courier or keepsake is in, or 0.</summary>
    public int DeckId { get; set; }
    public bool ShowAwakeningBadge { get; set; }
    public bool CanAwaken { get; set; }
    public bool CanAwakenFurther { get; set; }
    public bool IsEnabled { get; set; } = true;
    public SlotState SlotState { get; set; }
    /// <summary>Whether the player owns a skill voice for the courier.</summary>
    public bool ServiceFlag { get; set; }
}

public sealed class LevelUpgradeConfirmDto
{
    public int UniqId { get; set; }
    public int CurrentLevel { get; set; }
    public int NextLevel { get; set; }
    public int NeedOstraCoin { get; set; }
    public int OwnedOstraCoin { get; set; }
}

public sealed class SupportCardLimitBreakDto
{
    public int UniqId { get; set; }
    public int Rarity { get; set; }
    public int CurrentLimitBreakCount { get; set; }
    /// <summary>The count that the player has chosen.</summary>
    public int NextLimitBreakCount { get; set; }
    public int LimitBreakCountLimit { get; set; }
    /// <summary>Whether there is a material for this courier only. Keepsakes have none.</summary>
    public bool HasPersonalMaterial { get; set; }
}

public sealed record CharacterSummaryDto(ItemType ItemType, int UniqId, PieceColor PieceColor, string SkinName, int Rarity,
    PowerDto? Power, string SkillName, string SkillDescription);

/// <summary>A courier's status in the hideout, which is uploaded with the layout.</summary>
public sealed record CharacterStatusDto(
    [property: JsonPropertyName("current_level")] int CurrentLevel,
    [property: JsonPropertyName("max_level")] int MaxLevel,
    [property: JsonPropertyName("power")] int Power,
    [property: JsonPropertyName("current_exp")] int CurrentExp,
    [property: JsonPropertyName("current_level_need_exp")] int CurrentLevelNeedExp,
    [property: JsonPropertyName("next_level_need_exp")] int NextLevelNeedExp,
    [property: JsonPropertyName("rarity")] Rarity Rarity,
    [property: JsonPropertyName("piece_color_type")] PieceColor PieceColor,
    [property: JsonPropertyName("limit_break_count")] int LimitBreakCount);

// Awakening

public sealed record AwakeningUpgradeItemDTO(int UniqId, Rarity Rarity,
    IReadOnlyList<AwakeningPersonalConditionItemDTO> PersonalConditionDTOs,
    IReadOnlyList<RequiredItemDTO> RequiredItemDTOs, AwakeningCharacterStatus AwakeningCharacterStatus);

/// <param name="ConditionValue">The value that is required; for an emblem, its id.</param>
/// <param name="TransitionId">For an emblem, the <see cref="AwakeningTransitionType"/> that leads to it; otherwise 0.</param>
public sealed record AwakeningPersonalConditionItemDTO(AwakeningConditionType ConditionType, int ConditionValue, bool IsEnough,
    string Description,
    string HowToGet = "", int TransitionId = 0, int TransitionDetailId = 0, bool CanTransition = true, string TransitionButtonText = "");

/// <param name="CanHurry">Whether a tap skips to the next step of the animation.</param>
/// <param name="IsNews">Whether this only announces that the awakening is available. No courier has been awakened.</param>
public sealed record AwakeningResultDto(int UniqId, int Rarity, string Name, PieceColor PieceColor, GachaResultViewSetting? ViewSetting,
    bool CanHurry, bool IsNews);

public sealed record AnotherCostumeEffectDto(ICharacterEntity Character, IPlayableCharacterEntity PlayableCharacter, int VoiceNumber,
    IAnotherCostumeEntity? AnotherCostume, GachaResultViewSetting? ViewSetting);

// Costumes and voices

/// <param name="AnotherCostumeUniqId">0 for the default one, and for those that come with an awakening.</param>
public sealed record CostumeChoiceDto(int CharacterUniqId, int AnotherCostumeUniqId, int AnotherCostumeSkinId,
    SettingCostumeType CostumeKind, string Name, bool IsSelected, bool IsActive, int SortOrder);

/// <param name="MainSkillVoiceId">0 for the default one, and for those that come with an awakening.</param>
public sealed record SkillVoiceChoiceDto(int CharacterUniqId, int MainSkillVoiceId, int SkillVoiceId,
    SettingVoiceType VoiceKind, string Name, bool IsSelected, bool IsActive, int SortOrder);

public sealed record CustomizeChoiceList(IReadOnlyList<CostumeChoiceDto> Costumes, IReadOnlyList<SkillVoiceChoiceDto> SkillVoices);

public sealed record HowToGetDto(string HowToGetDescription, string DestinationButtonName = "", string DestinationSceneName = "",
    string DestinationSceneParam = "");

// Group level

public sealed record GroupPossessionDto(int OwnedCount, int TotalLevel);

public sealed record GroupScoreUpDto(int Blue, int Green, int Purple, int Red, int Yellow)
{
    public IReadOnlyDictionary<PieceColor, int> ByColor { get; } = new Dictionary<PieceColor, int>
    {
        [PieceColor.Blue] = Blue, [PieceColor.Green] = Green, [PieceColor.Purple] = Purple, [PieceColor.Red] = Red,
        [PieceColor.Yellow] = Yellow,
    };
}

// Skills and cards

public sealed record SkillLevelDetailDto(SkillInfoDto Skill, IReadOnlyList<SkillLevelEffect> LevelEffects);

public sealed class SkillUpgradeDto
{
    public int UniqId { get; set; }
    public PieceColor PieceColorType { get; set; }
    public int Rarity { get; set; }
    public int CurrentLevel { get; set; }
    public int TargetLevel { get; set; }
    public int MaxLevel { get; set; }
    public IReadOnlyList<SkillLevelEffect> LevelEffects { get; set; } = [];
}

public sealed class SupportCardStatusDto
{
    public string Name { get; set; } = "";
    public int Level { get; set; }
    public int MaxLevel { get; set; }
    /// <summary>The card's total experience.</summary>
    public int Exp { get; set; }
    /// <summary>Despite its name, the total experience at which the current level began.</summary>
    public int NextExp { get; set; }
    /// <summary>Despite its name, the total experience at which the next level begins. At the level limit, equals <see cref="NextExp"/>.</summary>
    public int TotalExp { get; set; }
    public SupportCardRarity Rarity { get; set; }
    public int LimitBreakCount { get; set; }
    public PowerDto? Power { get; set; }
    public string EffectText { get; set; } = "";
    public string EpisodeText { get; set; } = "";
}
