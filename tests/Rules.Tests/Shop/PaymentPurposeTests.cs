/*
 * Pins the text by which a payment is recognised again after it has been stored. The first test
 * builds purposes from actions and compares their text; the other two go the opposite way and read
 * stored text. Nothing here uses the clock, the database or the shared data, so the class does not
 * derive from RulesTest.
 */
namespace Ostra;

public sealed class PaymentPurposeTests
{
    static readonly ItemAmount Price = new(ItemType.AllCoin, 50);
    static readonly SpendCurrencyAction TwoTickets = new([Price, Price], 50, new(SpendRoute.ShopItem, 7));
    /// <summary>
    /// Has no route and no second argument, which the text shows as an empty first part and a 0.
    /// </summary>
    static readonly SpendCurrencyAction Exchange = new([new(ItemType.Coin, 30)], RewardItems: [new(ItemType.Furniture, 2, "36"), new(ItemType.Lottery, 1, "4")]);

    /// <summary>
    /// A purchase is written as route, price items, number and rewards, parted by colons. An item
    /// is type, option and amount, so two of furniture 36 become "Furniture.36.2", and a missing
    /// option leaves two dots in a row.
    /// </summary>
    public static TheoryData<string, PaymentPurpose> Written => new()
    {
        { "ShopItem.7:AllCoin..50,AllCoin..50:50:", PaymentPurpose.ForPurchase(TwoTickets) },
        { ":Coin..30:0:Furniture.36.2,Lottery.4.1", PaymentPurpose.ForPurchase(Exchange) },
        { "Gacha.2501.2502", PaymentPurpose.ForDraw(2501, 2502) },
        { "like 1781449200 a b", PaymentPurpose.ForLike(1781449200, "a b") },
        { "gift for likes HideoutSocialGift.1.5", PaymentPurpose.ForLikeGift(new(RewardRoute.HideoutSocialGift, [1, 5])) },
    };

    [Theory]
    [MemberData(nameof(Written))]
    public void Payments_of_earlier_versions_are_found_because_the_text_never_changes(string stored, PaymentPurpose purpose) =>
        Assert.Equal(stored, purpose.Text);

    /// <summary>
    /// Amounts and the number after them may differ, as 80 and 81 do. Route id, the types and count
    /// of the price items, and the rewards must agree, and a text cut short, even by its last
    /// colon, matches nothing.
    /// </summary>
    [Theory]
    [InlineData("ShopItem.7:AllCoin..50,AllCoin..50:50:", true)]
    [InlineData("ShopItem.7:AllCoin..80,AllCoin..80:81:", true)]
    [InlineData("ShopItem.7:AllCoin..50:50:", false)]
    [InlineData("ShopItem.8:AllCoin..50,AllCoin..50:50:", false)]
    [InlineData("ShopItem.7:OstraCoin..50,OstraCoin..50:50:", false)]
    [InlineData("ShopItem.7:AllCoin..50,AllCoin..50:50:Lottery.4.1", false)]
    [InlineData("ShopItem.7:AllCoin..50,AllCoin..50:50", false)]
    [InlineData("ShopItem.7:AllCoin..50,AllC", false)]
    [InlineData("", false)]
    public void A_payment_is_for_the_same_purchase_even_if_the_price_has_changed(string stored, bool isSame) =>
        Assert.Equal(isSame, new PaymentPurpose(stored).IsSamePurchase(PaymentPurpose.ForPurchase(TwoTickets)));

    /// <summary>
    /// Parts that do not apply come back as 0 or null instead of failing, also for a text that
    /// breaks off. A user id may contain a space, so everything after the time belongs to it.
    /// </summary>
    [Theory]
    [InlineData("ShopItem.7:AllCoin..50,AllCoin..50:50:", 2, null, null)]
    [InlineData(":Coin..30:0:Furniture.36.2,Lottery.4.1", 1, null, null)]
    [InlineData("Gacha.2501.2502", 0, null, null)]
    [InlineData("like 1781449200 a b", 0, "a b", null)]
    [InlineData("gift for likes HideoutSocialGift.1.5", 0, null, "1.5")]
    [InlineData("like 17814", 0, null, null)]
    [InlineData("", 0, null, null)]
    public void A_stored_text_tells_what_was_paid_for(string stored, int priceItems, string? likedUser, string? gift)
    {
        var purpose = new PaymentPurpose(stored);
        Assert.Equal((priceItems, likedUser, gift), (purpose.PriceItemCount, purpose.LikedUserId, purpose.LikeGift?.IdText));
    }
}
