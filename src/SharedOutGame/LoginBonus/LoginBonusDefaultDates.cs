namespace SharedOutGame.LoginBonus;

public static class LoginBonusDefaultDates
{
    /// <summary>Means "never again", or that the end of a period isn't fixed yet.</summary>
    public const string MaximumDate = "2970-01-01 00:00:00";
    /// <summary>Means "at once", or that the start of a period isn't fixed yet.</summary>
    public const string MinimumDate = "1970-01-01 00:00:00";
}
