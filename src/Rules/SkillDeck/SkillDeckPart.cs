namespace Ostra;

/// <summary>One motorcycle part that the player owns.</summary>
/// <param name="PrimaryIndex">The id of this single part, while several parts can share a <see cref="PartsId"/>.</param>
/// <param name="NeedOstraCoin">The price of the next level, together with <paramref name="NeedPartsExpUp"/>.</param>
/// <param name="Bolts">What breaking it yields.</param>
/// <param name="CreatedAt">When the part was created, as text from `TimeUtility.FormatDate`.</param>
public sealed record SkillDeckPart(int PrimaryIndex, string Name, SkillDeckPartsType PartsType, SkillDeckPartsRarity Rarity, int Level,
    int LevelLimit,
    int PartsPowerId, IReadOnlyList<SkillDeckSkill> Skills, IReadOnlyDictionary<PieceColor, int> ColorPowers, int NeedOstraCoin,
    int NeedPartsExpUp, ItemAmount Bolts, bool IsNew, bool IsFavorite, bool IsBroken, bool IsEquipped, string CreatedAt)
{
    public int PartsId { get; } = SkillDeckConverter.MakePartsId(PartsType, Rarity);
    public int Level { get; private set; } = Level;
    public IReadOnlyDictionary<PieceColor, int> ColorPowers { get; private set; } = ColorPowers;
    public int NeedOstraCoin { get; private set; } = NeedOstraCoin;
    public int NeedPartsExpUp { get; private set; } = NeedPartsExpUp;
    public bool IsMaxLevel { get; private set; } = Level >= LevelLimit;
    public bool IsNew { get; private set; } = IsNew;
    public bool IsFavorite { get; private set; } = IsFavorite;
    public bool IsBroken { get; private set; } = IsBroken;
    /// <summary>Whether it is in a deck. Set by the deck.</summary>
    public bool IsEquipped { get; internal set; } = IsEquipped;
    public ItemType ItemType => ItemType.Parts;
    public ThumbFrame BackgroundTypeId => ThumbFrames.Of(ItemType, (int)Rarity);

    public int Power => ColorPowers.Values.Sum() + Skills.Sum(skill => skill.Power);

    public bool Matches(int primaryIndex, SkillDeckPartsType partsType) => PrimaryIndex == primaryIndex && PartsType == partsType;

    public bool CanLevelUp(int ownedOstraCoin, int ownedPartsExpUp) =>
        !IsMaxLevel && !IsBroken && ownedOstraCoin >= NeedOstraCoin && ownedPartsExpUp >= NeedPartsExpUp;

    /// <param name="needOstraCoin">The price of the level after the new one.</param>
    /// <returns>Whether the highest level is reached.</returns>
    public bool LevelUp(IReadOnlyDictionary<PieceColor, int> colorPowers, int needOstraCoin, int needPartsExpUp)
    {
        if (IsMaxLevel) return true;
        Level++;
        ColorPowers = colorPowers;
        NeedOstraCoin = needOstraCoin;
        NeedPartsExpUp = needPartsExpUp;
        IsMaxLevel = Level >= LevelLimit;
        return IsMaxLevel;
    }

    public bool CanBreak() => !IsBroken && !IsEquipped && !IsFavorite;

    /// <summary>Breaks the part. Returns the bolts that it yields, or null if it can't be broken.</summary>
    public ItemAmount? Break()
    {
        if (!CanBreak()) return null;
        IsBroken = true;
        return Bolts;
    }

    public SkillDeckPart MarkSeen()
    {
        IsNew = false;
        return this;
    }

    public SkillDeckPart SetFavorite()
    {
        IsFavorite = true;
        return this;
    }

    public SkillDeckPart ClearFavorite()
    {
        IsFavorite = false;
        return this;
    }
}
