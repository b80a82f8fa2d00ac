namespace Ostra;

/// <summary>What drawing a thing did to the collection.</summary>
public enum AddResult { Failed = 0, Unlock = 1, LimitBreak = 2, StatusUP = 3, OstraCoin = 4 }

/// <summary>One drawn thing, from whichever gacha.</summary>
public interface GachaResultItem
{
    int GachaId { get; set; }
    int ItemType { get; set; }
    AddResult AddResult { get; set; }
    int ItemId { get; set; }
    int RewardVal { get; set; }
    int Rarity { get; set; }
    ICharacterEntity? Character { get; set; }
    IPlayableCharacterEntity? PlayableCharacter { get; set; }
    ICardEntity? Card { get; set; }
    bool IsNew { get; set; }
    bool IsRarityUp { get; set; }
    int LimitBreakCount { get; set; }
    /// <summary>What it was before a duplicate became something else; 0 when nothing was converted.</summary>
    int BeforeConvertItemType { get; set; }
    RewardRouteKey? RewardRoute { get; set; }
    ItemAmount AcquiredItem { get; set; }
    bool IsConverted => BeforeConvertItemType > 0;
}
