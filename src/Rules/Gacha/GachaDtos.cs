namespace Ostra;

/// <summary>One thing drawn from a gacha. News and trades use it, too, to present a courier or keepsake.</summary>
public sealed class GachaResultItemDto : GachaResultItem
{
    public int GachaDetailId { get; set; }
    /// <summary>Not a position, but 1 for a courier and 2 for a card that was unlocked, limit-broken or converted; otherwise 0.</summary>
    public int SlotIndex { get; set; }
    /// <summary>The rarity that is shown first if IsRarityUp is set; otherwise 0.</summary>
    public int GroupId { get; set; }
    /// <summary>Filled by the screens that show results.</summary>
    public GachaResultViewSetting? ViewSetting { get; set; }
    public GachaType GachaType { get; set; }
}

/// <summary>One thing drawn from the box of an event.</summary>
public sealed class BoxGachaResultItemDto : GachaResultItem
{
    public required BoxGachaSlotDto BoxEntry { get; set; }
    public int ValidateId { get; set; }
    public int BeforeConvertAmount { get; set; }
}

/// <summary>The result of one draw.</summary>
/// <param name="Code">Always 0 at present. <paramref name="Result"/> says why a draw has failed.</param>
/// <param name="CostItemType">The type of item that a voice announces before the result, not what was spent. None if there is no voice.</param>
public sealed record GachaDrawResultDto(GachaDrawResult Result, int Code, GachaType GachaType, IReadOnlyList<GachaResultItemDto> Items,
    ItemType CostItemType, RankUpEffect RankUpEffect)
{
    public GachaDrawResultDto(GachaDrawResult result, int code = 0) : this(result, code, default, [], default, default) { }
    public GachaDrawResultDto(GachaDrawResult result, IReadOnlyList<GachaResultItemDto> items, ItemType costItemType,
        RankUpEffect rankUpEffect)
        : this(result, 0, items.Count > 0 ? items[0].GachaType : default, items, costItemType, rankUpEffect) { }
}

// Rates

public sealed record GachaRateRowDto(ItemType ItemType, int UniqId, int ItemVal, float Percent, string Text, int Rarity,
    IPlayableCharacterEntity? PlayableCharacter, ICharacterEntity? Character, ICardEntity? Card)
{
    /// <summary>Whether this is the reward of a stamp card, and not drawn by chance.</summary>
    public bool IsOfStampCard { get; init; }
}

public sealed record GachaSelectGroupDto(int GachaDetailId, string Title, IReadOnlyList<GachaSelectItemDto> Items);

/// <param name="IsAtBest">Whether another copy of the courier would only be converted to Ostra coins.</param>
public sealed record GachaSelectItemDto(bool IsSelected, bool IsOwned, bool IsAtBest, int SelectCharacterId, CharacterSummaryDto Character);

// Stamp cards

/// <param name="Number">Counted from 1.</param>
public sealed record GachaStampRewardDto(int Number, ItemType ItemType, int ItemId, int ItemValue, bool IsStamped, bool IsNext,
    bool IsStampedNow, int GachaId)
{
    /// <summary>Whether a stamp is being added to the card, at this place or another. The next place is only marked after that.</summary>
    public bool IsLast { get; set; }

    /// <param name="stamped">The number of stamps before.</param>
    /// <param name="added">The number of stamps that were just added.</param>
    public static (bool IsStamped, bool IsNext, bool IsStampedNow) StateOf(int index, int stamped, int added) =>
        (index < stamped, index == stamped + added, index == stamped && added != 0);
}

public sealed record GachaStampCardDto(bool IsStampedNow, int GachaStampId, string Title, string SubTitle, string HeaderText,
    IReadOnlyList<GachaStampRewardDto> Rewards, int StampPhase, int PhaseCount, StampPhaseMode PhaseMode);
