/*
 * Turns the ad reward table into weighted entries, leaving out one excluded item, and finds a row
 * again by the TargetId that its entry carries.
 */
namespace Ostra;

/// <summary>The possible rewards for watching the gift box's ad.</summary>
public static class GiftBoxAdRewardAPI
{
    static List<GiftBoxAdRewardEntity>? Rows => DataContainers.Instance.Outgame.GiftBoxAdRewardList;

    public static List<WeightedItemEntry> GetCandidates(ItemType excluded) =>
        [.. Rows.OrEmpty().Where(row => row.ItemId != (int)excluded)
            .Select(row => new WeightedItemEntry(ItemAmountConverter.FromRewardRow(row), row.TargetId, row.Weight))];

    public static GiftBoxAdRewardEntity? FindByTarget(int targetId) => Rows?.Find(row => row.TargetId == targetId);
}
