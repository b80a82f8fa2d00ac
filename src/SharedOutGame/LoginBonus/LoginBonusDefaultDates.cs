namespace SharedOutGame.LoginBonus;

public static class LoginBonusDefaultDates
{
    /// <summary>Never again, and the end of a period that isn't fixed yet.</summary>
    public const string MaximumDate = "2970-01-01 00:00:00";
    /// <summary>At once, and the start of a period that isn't fixed yet.</summary>
    public const string MinimumDate = "1970-01-01 00:00:00";
}
