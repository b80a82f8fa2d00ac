namespace SharedOutGame.LoginBonus;

// What the library needs of the game's master rows and player records.

public interface ILoginBonus
{
    int PrimaryIndex { get; }
    int LoginBonusId { get; }
    /// <summary>A <see cref="SharedOutGame.LoginBonus.LoginBonusContinueType"/>.</summary>
    int LoginBonusContinueType { get; }
    /// <summary>A <see cref="LoginBonusFireConditionType"/>.</summary>
    int FireConditionType { get; }
    int FireConditionId { get; }
    /// <summary>Days of one cycle.</summary>
    int CompleteLoginCount { get; }
    string LoginBonusName { get; }
    /// <summary>Bonuses are sorted by priority, lowest first.</summary>
    int Priority { get; }
    string StartDate { get; }
    string EndDate { get; }
    bool ValidTerm { get; }
    int ViewSetId { get; }
}

public interface ILoginBonusFireCondition
{
    int PrimaryIndex { get; }
    int FireConditionId { get; }
    /// <summary>Days of absence that start the bonus.</summary>
    int DaysInterval { get; }
}

/// <summary>The reward of one day.</summary>
public interface ILoginBonusRewardEntity
{
    int PrimaryIndex { get; }
    int LoginBonusId { get; }
    /// <summary>The day, from 1.</summary>
    int LoginCount { get; }
    int ItemId { get; }
    string OptionId { get; }
    int Amount { get; }
    bool IsCoreReward { get; }
}

public interface ILoginBonusViewSet
{
    int PrimaryIndex { get; set; }
    int LoginBonusViewSetId { get; set; }
    int ViewResourceId { get; set; }
    bool IsCountdownLoginBonus { get; set; }
}

/// <summary>How far the player is in a bonus.</summary>
public interface IPlayerLoginBonus
{
    int PrimaryIndex { get; set; }
    int LoginBonusId { get; set; }
    int LoginCount { get; set; }
    /// <summary>The time from which the next reward can be received.</summary>
    string NextLoginValidateAt { get; set; }
    bool IsCompleted { get; set; }
    int ViewResourceId { get; set; }
}

/// <summary>A bonus for a returning player, with a period of its own.</summary>
public interface IPlayerLocalPeriodLoginBonus : IPlayerLoginBonus
{
    string StartDate { get; set; }
    string EndDate { get; set; }
}
