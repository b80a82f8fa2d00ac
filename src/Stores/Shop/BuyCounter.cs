namespace Ostra.Stores;

/// <summary>
/// How many of a thing the player wants. Counting up stops once at what they can pay for; going on from there shows what it would
/// take. What is left on the shelf can't be passed.
/// </summary>
/// <param name="most">What the player can pay for and take.</param>
/// <param name="left">On the shelf; none for any number.</param>
public sealed class BuyCounter(int most, int? left)
{
    /// <summary>The shop sells no more in one go.</summary>
    public const int Limit = 999;

    bool _stopsAtMost = true;

    public int Count { get; private set; } = 1;
    public int Most => most;
    public bool CanLess => Count > 1;
    public bool CanMore => Count < Math.Min(left ?? Limit, Limit);
    public bool IsLeft => left is null || Count <= left;

    public void Change(int step)
    {
        var count = Count + step;
        if (_stopsAtMost && count > most) (_stopsAtMost, count) = (false, most);
        else if (count < most) _stopsAtMost = true;
        Count = Math.Max(1, Math.Min(count, Math.Min(left ?? Limit, Limit)));
    }
}
