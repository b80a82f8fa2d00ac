/*
 * Throws a LotteryInvalidValueException for a value that breaks a rule and otherwise passes the
 * value through, so that checks can be nested or stand in a property initializer, as in
 * LotteryNumber.
 */
namespace SharedOutGame.Lottery;

/// <summary>Checks the values that a record is made of. Both bounds are included. A valid value is returned.</summary>
public static class ArgumentCheck
{
    /// <summary>
    /// With a minimum of 1, the value 1 is returned and 0 throws.
    /// </summary>
    public static int AtLeast(int minimum, int value, string name) =>
        value >= minimum ? value : throw new LotteryInvalidValueException($"{name}: {value} is not more than {minimum}, but it should be more than {minimum}");

    public static int AtMost(int maximum, int value, string name) =>
        value <= maximum ? value : throw new LotteryInvalidValueException($"{name}: {value} is not more than {maximum}, but it should be less than {maximum}");

    public static string NotNullOrEmpty(string? value, string name) =>
        !string.IsNullOrEmpty(value) ? value : throw new LotteryInvalidValueException($"{name}: {value} is empty or null, but it should not be empty or null");

    /// <summary>
    /// For reference types only.
    /// </summary>
    public static T NotNull<T>(T? value, string name) where T : class =>
        value ?? throw new LotteryInvalidValueException($"{name}:  is null, but it should not be null");
}
