namespace Ostra;

/// <summary>When a skill of the skill deck acts in a stage. Master data contains the values of all enums in this file as numbers.</summary>
public enum SkillWhenType { None = 0, OnInitialize = 1, OnPuzzleSetup = 2, OnUpdateScore = 3, OnPerformSkill = 4, OnClear = 5 }

/// <summary>What a skill of the skill deck changes.</summary>
public enum SkillTargetType
{
    None = 0,
    Power = 1,
    Score = 2,
    SumScore = 3,
    SkillSpeed = 4,
    SkillGauge = 5,
    Move = 6,
    SkillActivateTurn = 7,
    SkillEffectTurn = 8,
    SkillPiece = 9,
    ClearReward = 10,
}

/// <summary>Under which condition a skill of the skill deck acts, or for whom.</summary>
public enum SkillWhyType
{
    Unconditional = 0,
    PieceColor = 1,
    Reality = 2,
    PieceType = 3,
    WeakPiece = 4,
    ComboCount = 5,
    MatchCount = 6,
    Possessions = 7,
    RandomChara = 8,
    RandomEnemy = 9,
    CharacterExp = 10,
    AcquireItemAmount = 11,
    Event = 12,
    RaidEvent = 13,
}

/// <summary>Whether a skill is worth highlighting. No screen uses this at present.</summary>
public enum SkillAppealType { None = 0, Appeal = 1 }
