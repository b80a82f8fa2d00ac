namespace Ostra.Stores;

/// <summary>
/// Counts how many copies the player wants to buy. An increase beyond what they can pay for first stops at
/// that number. The next one goes beyond it, to show the price of more. The count can't exceed the stock.
/// </summary>
/// <param name="most">How many the player can pay for and receive.</param>
/// <param name="left">How many are in stock; null for any number.</param>
public sealed class BuyCounter(int most, int? left)
{
    /// <summary>The most that the shop sells at once.</summary>
    public const int MaxCount = 999;

    bool _stopsAtMost = true;

    public int Count { get; private set; } = 1;
    public int Most => most;
    public bool CanDecrease => Count > 1;
    public bool CanIncrease => Count < Math.Min(left ?? MaxCount, MaxCount);
    public bool IsInStock => left is null || Count <= left;

    public void Change(int step)
    {
        var count = Count + step;
        if (_stopsAtMost && count > most)
        {
            _stopsAtMost = false;
            count = most;
        }
        else if (count < most) _stopsAtMost = true;
        Count = Math.Max(1, Math.Min(count, Math.Min(left ?? MaxCount, MaxCount)));
    }
}
