namespace Ostra;

// The JSON format of a battle that is sent for analysis. The names are part of the format.

public enum PuzzleLogType { None = 0, MovePiece = 1, TouchSkillPiece = 2 }

public sealed record PuzzleLogDetailForJson(PlayerPuzzleLogForJson PlayerPuzzleLog,
    IReadOnlyList<PlayerPuzzleLogDetailForJson> PlayerPuzzleLogDetails,
    IReadOnlyList<PlayerDeckListForJson> PlayerDecks, IReadOnlyList<PlayerCharacterInventoryForJson> PlayerCharacters,
    IReadOnlyList<PlayerSupportCardInventoryForJson> PlayerSupportCards,
    IReadOnlyList<PlayerSkillDeckPartForJson> PlayerSkillDeckParts, string EnvironmentInformation);

public sealed record PlayerPuzzleLogForJson(int StageType, int RandomSeed, int StageId, long Hp, bool IsUseBoosterChance);
public sealed record PlayerPuzzleLogDetailForJson(int MoveCount, int PuzzleLogType, string Parameters);
public sealed record PlayerDeckListForJson(IReadOnlyList<PlayerDeckForJson> PlayerDecks);

public sealed record PlayerDeckForJson(int DeckId, int DeckSlotNumber, int CharacterSlot, int CardSlot1, int CardSlot2, int CardSlot3);

public sealed record PlayerCharacterInventoryForJson(int UniqId, int Level, int Exp, int LimitBreakCount, int PossessionCount,
    int SkillLevel);

public sealed record PlayerSupportCardInventoryForJson(int UniqId, int Level, int Exp, int LimitBreakCount, int PossessionCount);

public sealed record PlayerSkillDeckPartForJson(int PrimaryIndex, int SkillDeckPartsType, int Rarity, int Level, int PartsPowerId,
    int SkillSlot1, int SkillSlot2, int SkillSlot3, int SkillSlot4, bool IsFavorite, string CreatedAt);
