using System.Globalization;

namespace Ostra;

/// <summary>
/// Payments to the backend whose goods the player hasn't got yet. Each keeps the id of its request, so that trying again costs
/// nothing if it was booked the first time, also after the program has ended in between. It is closed together with the goods.
/// </summary>
public static class PaymentAPI
{
    static List<PlayerPaymentRecord> Rows => Player.PlayerPaymentList;

    public static IReadOnlyList<PlayerPaymentRecord> GetAll() => Rows;
    public static PlayerPaymentRecord? Find(string purpose) => Rows.Find(row => row.Purpose == purpose);

    /// <summary>Known by what is bought for how much: which coins are taken for it may have changed when the player tries again.</summary>
    public static PlayerPaymentRecord Open(SpendCurrencyAction price) => Open(PurposeOf(price));

    /// <summary>For whatever else the backend counts, and the player gets something for.</summary>
    public static PlayerPaymentRecord Open(string purpose) =>
        Find(purpose) ?? Store.Add(new PlayerPaymentRecord { Purpose = purpose, RequestId = Guid.NewGuid().ToString("N") });

    /// <summary>It may be paid already: what the player still has says nothing about whether they can buy it.</summary>
    public static bool IsBegun(SpendCurrencyAction price) => Find(PurposeOf(price)) is not null;

    public static string PurposeOf(SpendCurrencyAction price) =>
        string.Create(CultureInfo.InvariantCulture,
            $"{price.SpendRoute?.RouteText}:{Texts(price.SpendItems)}:{price.ValidateId}:{Texts(price.RewardItems ?? [])}");

    static string Texts(IEnumerable<ItemAmount> items) =>
        string.Join(',', items.Select(item => string.Create(CultureInfo.InvariantCulture, $"{item.Type}.{item.OptionId}.{item.Amount}")));

    /// <summary>What was drawn is settled before it is paid: the next try is for the same things.</summary>
    public static PlayerPaymentRecord OpenDraw(string purpose, int gachaId, int gachaDetailId, IEnumerable<PatternEntity> drawn) =>
        Find(purpose) ?? Store.Add(new PlayerPaymentRecord
        {
            Purpose = purpose, RequestId = Guid.NewGuid().ToString("N"), GachaId = gachaId, GachaDetailId = gachaDetailId,
            Drawn = Write(drawn),
        });

    public static List<PatternEntity> GetDrawn(PlayerPaymentRecord payment) => ReadDrawn(payment.Drawn);

    public static string Write(IEnumerable<PatternEntity> drawn) => string.Join(',',
        drawn.Select(thing => string.Create(CultureInfo.InvariantCulture, $"{thing.ItemType}.{thing.ItemId}.{thing.ItemVal}")));

    public static List<PatternEntity> ReadDrawn(string text) =>
    [
        .. text.Split(',', StringSplitOptions.RemoveEmptyEntries)
            .Select(thing => thing.Split('.').Select(number => int.Parse(number, CultureInfo.InvariantCulture)).ToArray())
            .Select(thing => new PatternEntity { ItemType = thing[0], ItemId = thing[1], ItemVal = thing[2] }),
    ];

    /// <summary>In the moment in which the goods become the player's.</summary>
    public static void Settle(PlayerPaymentRecord payment)
    {
        payment.IsSettled = true;
        Close(payment);
    }

    /// <summary>The backend has refused the price, or there are no goods.</summary>
    public static void Close(PlayerPaymentRecord payment) => Store.SaveKeyedList(Rows.FindAll(row => row.Id != payment.Id));
}
