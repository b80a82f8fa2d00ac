namespace Ostra.InGame;

/// <summary>What the player's records and the master data say about a courier when a stage begins.</summary>
public sealed record PartyCharacterProfile
{
    public required int CharacterUniqId { get; init; }
    public required PieceColor Color { get; init; }
    /// <summary>Score power for pieces of each colour, support cards left out.</summary>
    public required IReadOnlyDictionary<PieceColor, int> Power { get; init; }
    /// <summary>The power as shown on the deck screens: without support cards, and without the bonus of the colour's group level.</summary>
    public int OwnPower { get; init; }
    public required MainSkill MainSkill { get; init; }
    public SubSkill? SubSkill { get; init; }

    public CharacterEntity? CharacterMaster { get; init; }
    public string Name { get; init; } = "";
    public int Rarity { get; init; }
    public int SkillLevel { get; init; }
    public int SkillLevelLimit { get; init; }
    /// <summary>All skills of the courier in one text.</summary>
    public string FullDescription { get; init; } = "";
    public IReadOnlyList<EquippedCard> Cards { get; init; } = [];

    public int Level { get; init; }
    public int LevelCap { get; init; }
    /// <summary>The courier's total experience after a clear of the stage; 0 at the level cap.</summary>
    public int ExpAfterStage { get; init; }
    /// <summary>The total experience for each level, from the current one to the first that a clear doesn't reach; empty at the level cap.</summary>
    public IReadOnlyList<int> LevelSteps { get; init; } = [];
}

/// <summary>A support card that a courier carries, with its power for each colour.</summary>
public sealed record EquippedCard(CardEntity Card, CardEffect? Effect, IReadOnlyDictionary<PieceColor, int> Power);
