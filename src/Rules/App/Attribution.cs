using System.Diagnostics;
using Shared.Utility;

namespace Ostra;

/// <summary>A purchase at the platform's store.</summary>
/// <param name="Currency">The ISO code of the price's currency.</param>
public sealed record SoldProduct(double Price, string Currency, string TransactionId);

/// <summary>
/// Reports what players reach and buy, to measure the advertising campaigns that brought them. Master data defines
/// most of the events that are sent: each row maps a <see cref="Milestone"/> and a value to an event.
/// </summary>
public static class Attribution
{
    enum Milestone { AreaComplete = 1, StorePurchase = 3, CharacterCount = 4, TeamRank = 5, ShopAppeal = 6, PackPurchase = 7 }

    const string Yen = "JPY";

    static bool _isEnabled = true;

    public static void Initialize(bool isAgeOverSixteen) =>
        Send(service => service.Start(Deployment.Get("attribution.app"), isForChildren: !isAgeOverSixteen));

    /// <summary>Returns the last known state. Also asks the service for the current one, which later calls return.</summary>
    public static bool IsEnabled()
    {
        _ = RefreshIsEnabledAsync();
        return _isEnabled;
    }

    static async Task RefreshIsEnabledAsync()
    {
        try
        {
            if (Locator.Instance.Resolve<IAttributionService>() is { } service) _isEnabled = await service.IsEnabledAsync();
        }
        catch (Exception unanswered)
        {
            Log.Warning($"can't find out whether attribution is enabled: {unanswered.Message}");
        }
    }

    public static void SetEnabled(bool enabled)
    {
        _isEnabled = enabled;
        Send(service => service.SetEnabled(enabled));
    }

    public static void TrackEvent(string token) => Track(new(token));

    /// <summary>Counts once for each player.</summary>
    public static void TrackUniqueEvent(string token) => Track(new(token, TransactionId: token));

    /// <exception cref="ArgumentOutOfRangeException">The step is None.</exception>
    public static void TrackTutorialStep(TutorialAnalyticsStep step)
    {
        ArgumentOutOfRangeException.ThrowIfEqual(step, TutorialAnalyticsStep.None);
        TrackUniqueEvent(Deployment.Get("attribution.tutorial").Split(' ')[(int)step - 1]);
    }

    public static void TrackAreaComplete(int areaId) => TrackMilestone(Milestone.AreaComplete, areaId);
    public static void TrackCharacterCount(int count) => TrackMilestone(Milestone.CharacterCount, count);

    /// <param name="level">The level of the team's rank.</param>
    public static void TrackLevelReached(int level) => TrackMilestone(Milestone.TeamRank, level);

    /// <summary>Reports that the player was shown an offer of this product, not that they bought it.</summary>
    public static void TrackShopPurchase(int iapId) => TrackMilestone(Milestone.ShopAppeal, iapId);

    public static void TrackGenericPurchase() => TrackEvent(Deployment.Get("attribution.purchase"));

    /// <param name="product">Null if the purchase was only simulated.</param>
    public static void TrackStorePurchase(SoldProduct? product, int iapId)
    {
        if (product is null)
        {
            TrackTestPurchase();
            return;
        }
        TrackGenericPurchase();
        if (TokenOf(Milestone.StorePurchase, iapId) is { } token) Track(new(token, product.TransactionId, product.Price, product.Currency));
    }

    /// <summary>Reports a purchase in the web shop.</summary>
    public static void TrackPackPurchase(string? transactionId, int priceYen, int packId)
    {
        if (string.IsNullOrEmpty(transactionId))
        {
            TrackTestPurchase();
            return;
        }
        if (TokenOf(Milestone.PackPurchase, packId) is not { } token) return;
        TrackGenericPurchase();
        Track(new(token, transactionId, priceYen, Yen));
    }

    /// <summary>Reports a simulated purchase as a separate event, to keep it out of the real revenue.</summary>
    [Conditional("DEBUG")]
    static void TrackTestPurchase() => Track(new(Deployment.Get("attribution.test-purchase"), Revenue: 9.87, Currency: Yen));

    static void TrackMilestone(Milestone kind, int value)
    {
        if (TokenOf(kind, value) is { } token) TrackEvent(token);
    }

    static string? TokenOf(Milestone kind, int value) =>
        DataContainers.Instance.Outgame.AdjustList?.Find(row => row.TargetEventId == (int)kind && row.Value == value)?.AdjustEventId;

    static void Track(AttributionEvent reached) => Send(service => service.Track(reached));

    static void Send(Action<IAttributionService> send) => Analytics.Report(send);
}
