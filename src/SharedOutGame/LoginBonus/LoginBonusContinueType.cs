namespace SharedOutGame.LoginBonus;

public enum LoginBonusContinueType
{
    /// <summary>Ends after its last day.</summary>
    Shot,
    /// <summary>Starts again at day 1 after the last.</summary>
    Loop,
}

public enum LoginBonusFireConditionType
{
    /// <summary>For all players. Each player has one record for the bonus.</summary>
    Always = 1,
    /// <summary>A new record when the player returns after an absence, unless an earlier one hasn't been begun.</summary>
    LoginInterval,
}
