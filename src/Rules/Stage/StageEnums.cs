namespace Ostra;

public enum TrainingStageKind
{
    None = 0, OstraCoin = 1, CharacterExpUp = 2, SupportCardExpUp = 3, CharacterSkillExpUp = 4, SkillDeckParts = 5, PartsExpUp = 6,
    CharacterAwakeningStar = 7,
}

/// <summary>The colours of the skill training stages. Master data contains the names of the members.</summary>
public enum SkillColor
{
    None = 0, CharacterSkillExpUpRed = 1, CharacterSkillExpUpYellow = 2, CharacterSkillExpUpBlue = 3, CharacterSkillExpUpGreen = 4,
    CharacterSkillExpUpPurple = 5,
}

/// <summary>What makes training stages give more.</summary>
public enum TrainingBoostKind { None = 0, TrainingBoost = 1, PlatinumVipPass = 2, TrainingBoostAndPlatinumVipPass = 3 }

/// <summary>The conditions of stages in the idle event. How many the player meets in a chapter decides which chapter or ending follows.</summary>
public enum StageConditionType
{
    None = 0, OverStageLevel = 1, OnlyPieceColorDeck = 2, CharaUniqId = 3, CharaId = 4, OnlyRarityDeck = 5, UnderRarityRangeDeck = 6,
    UnderMoveCount = 7,
}
