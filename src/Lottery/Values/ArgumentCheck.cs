namespace SharedOutGame.Lottery;

/// <summary>Rules for the values that a record is made of. Both bounds are included.</summary>
public static class ArgumentCheck
{
    public static void AtLeast(int minimum, int value, string name)
    {
        if (value < minimum) throw new LotteryInvalidValueException($"{name}: {value} is not more than {minimum}, but it should be more than {minimum}");
    }

    public static void AtMost(int maximum, int value, string name)
    {
        if (value > maximum) throw new LotteryInvalidValueException($"{name}: {value} is not more than {maximum}, but it should be less than {maximum}");
    }

    public static void NotNullOrEmpty(string? value, string name)
    {
        if (string.IsNullOrEmpty(value)) throw new LotteryInvalidValueException($"{name}: {value} is empty or null, but it should not be empty or null");
    }

    public static void NotNull(object? value, string name)
    {
        if (value is null) throw new LotteryInvalidValueException($"{name}:  is null, but it should not be null");
    }
}
