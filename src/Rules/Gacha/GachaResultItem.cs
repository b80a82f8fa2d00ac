namespace Ostra;

/// <summary>What drawing a thing did to the collection.</summary>
public enum AddResult { Failed = 0, Unlock = 1, LimitBreak = 2, StatusUP = 3, OstraCoin = 4 }

/// <summary>One drawn thing, from whichever gacha.</summary>
public abstract class GachaResultItem
{
    public int GachaId { get; set; }
    public int ItemType { get; set; }
    public AddResult AddResult { get; set; }
    public int ItemId { get; set; }
    public int RewardVal { get; set; }
    public int Rarity { get; set; }
    public ICharacterEntity? Character { get; set; }
    public IPlayableCharacterEntity? PlayableCharacter { get; set; }
    public ICardEntity? Card { get; set; }
    public bool IsNew { get; set; }
    public bool IsRarityUp { get; set; }
    public int LimitBreakCount { get; set; }

    /// <summary>The original type of a duplicate that was converted into something else; 0 if nothing was converted.</summary>
    public int BeforeConvertItemType { get; set; }

    public RewardRouteKey? RewardRoute { get; set; }
    public ItemAmount AcquiredItem { get; set; } = new(default, 0);
    public bool IsConverted => BeforeConvertItemType > 0;
}
