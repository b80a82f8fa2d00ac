namespace Ostra;

public enum TrainingStageType
{
    None = 0, OstraCoin = 1, CharacterExpUp = 2, SupportCardExpUp = 3, CharacterSkillExpUp = 4, SkillDeckParts = 5, PartsExpUp = 6, CharacterAwakeningStar = 7,
}

/// <summary>What a stage asks of the team for its bonus.</summary>
public enum StageConditionType
{
    None = 0, OverStageLevel = 1, OnlyPieceColorDeck = 2, CharaUniqId = 3, CharaId = 4, OnlyRarityDeck = 5, UnderRarityRangeDeck = 6, UnderMoveCount = 7,
}
