using System.Globalization;

namespace Ostra;

/// <summary>
/// What a stored payment or request is for, so that a retry continues it. Saved as text (<see cref="PlayerPaymentRecord"/>), which an
/// update of the game must find again, so the format can't change. Texts that aren't in one of these forms only equal themselves.
/// <list type="bullet">
/// <item>A purchase: its route, the items of the price, the validation id and the goods, as in "ShopItem.7:AllCoin..50,AllCoin..50:50:"</item>
/// <item>A draw: the gacha detail that is paid for, and the one that is drawn from, as in "Gacha.2501.2502"</item>
/// <item>A like: the day in seconds, and the user, as in "like 1781449200 1234"</item>
/// <item>A gift for likes: its route, as in "gift for likes HideoutSocialGift.1.5"</item>
/// </list>
/// </summary>
public sealed record PaymentPurpose(string Text)
{
    const string LikeWord = "like", GiftPrefix = "gift for likes ";

    public static PaymentPurpose Of(PlayerPaymentRecord payment) => new(payment.Purpose);

    public static PaymentPurpose ForPurchase(SpendCurrencyAction purchase)
    {
        var price = Write(purchase.SpendItems);
        var goods = Write(purchase.RewardItems ?? []);
        return new(string.Create(CultureInfo.InvariantCulture, $"{purchase.SpendRoute?.RouteText}:{price}:{purchase.ValidateId}:{goods}"));
    }

    public static PaymentPurpose ForDraw(int paidDetailId, int drawnDetailId) =>
        new(string.Create(CultureInfo.InvariantCulture, $"{SpendRoute.Gacha}.{paidDetailId}.{drawnDetailId}"));

    /// <param name="day">The start of the day. Players can like each hideout once a day.</param>
    public static PaymentPurpose ForLike(long day, string userId) =>
        new(string.Create(CultureInfo.InvariantCulture, $"{LikeWord} {day} {userId}"));

    public static PaymentPurpose ForLikeGift(RewardRouteKey gift) => new(GiftPrefix + gift.RouteText);

    /// <summary>The number of items in the price of a purchase: one for each copy of a shop item. 0 if this isn't for a purchase.</summary>
    public int PriceItemCount => Text.Split(':') is [_, var price, ..] ? price.Split(',').Length : 0;

    /// <summary>The player whose hideout is liked. Null if this isn't for a like.</summary>
    public string? LikedUserId => Text.Split(' ', 3) is [LikeWord, _, var userId] ? userId : null;

    /// <summary>Null if this isn't for a gift for likes.</summary>
    public RewardRouteKey? LikeGift =>
        Text.StartsWith(GiftPrefix, StringComparison.Ordinal) ? RewardRouteKey.Parse(Text[GiftPrefix.Length..]) : null;

    /// <summary>Whether both are for the same purchase, at whatever price.</summary>
    public bool IsSamePurchase(PaymentPurpose other) => WithoutAmounts() == other.WithoutAmounts();

    /// <summary>Returns the text without the amounts of the price, and without the validation id, which stands for them.</summary>
    string WithoutAmounts()
    {
        if (Text.Split(':') is not [var route, var price, _, var goods]) return Text;
        var items = price.Split(',').Select(item => item[..(item.LastIndexOf('.') + 1)]);
        return $"{route}:{string.Join(',', items)}:{goods}";
    }

    static string Write(IEnumerable<ItemAmount> items) =>
        string.Join(',', items.Select(item => string.Create(CultureInfo.InvariantCulture, $"{item.Type}.{item.OptionId}.{item.Amount}")));
}
