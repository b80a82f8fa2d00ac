namespace Ostra;

/// <summary>A reward that waits in the gift box: everything that its stored row needs.</summary>
/// <param name="OptionId">The reward's complete option. For bike parts, it includes the skills; the key contains only type and rarity.</param>
/// <param name="PresentAt">When it was put in.</param>
/// <param name="LimitTime">From then on it can't be received any more, in seconds of the game clock.</param>
public sealed record GiftBoxEntry(ItemKey Key, string OptionId, int Amount, string Description, int ValidateId, string RouteText,
    string FreeCurrencyId, string PresentAt, long LimitTime, RewardKey? RewardKey);
