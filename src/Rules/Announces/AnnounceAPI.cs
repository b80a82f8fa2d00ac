/*
 * Keeps track of read news in the player's announcement rows. Lookups go through Find, and changes
 * through Store. The bulk methods look only at news that is open now, and each runs in one
 * transaction.
 */
namespace Ostra;

/// <summary>Which news the player has read.</summary>
public static class AnnounceAPI
{
    public static IReadOnlyList<PlayerAnnounceRecord> GetAll() => Player.PlayerAnnounceList;
    /// <summary>
    /// Only a row with IsNew false counts as read; news without a row is new.
    /// </summary>
    public static bool IsNew(int announceId) => Find(announceId) is not { IsNew: false };

    public static void MarkRead(int announceId)
    {
        if (!IsNew(announceId)) return;
        // Here the row is either still marked as new or missing. If Change returns false, a row is
        // added.
        if (!Store.Change(Find(announceId), row => row.IsNew = false)) Store.Add(new PlayerAnnounceRecord { AnnounceId = announceId });
    }

    public static void MarkNoticesRead() =>
        MarkRead(AnnounceCategory.Info, AnnounceCategory.Event, AnnounceCategory.Gacha, AnnounceCategory.Awakening);
    public static void MarkBugReportsRead() => MarkRead(AnnounceCategory.Bug);

    static void MarkRead(params AnnounceCategory[] categories) => Store.InTransaction(() =>
    {
        foreach (var news in AnnounceQuery.GetOpenAnnounces())
            if (categories.Contains((AnnounceCategory)news.Category)) MarkRead(news.AnnounceId);
    });

    /// <summary>Marks news as unread if it has started again since the last visit. News that recurs every season keeps its id.</summary>
    public static void MarkReturnedAsNew(DateTime lastVisit) => Store.InTransaction(() =>
    {
        // News without a row already counts as new, so only news that was read needs changing.
        foreach (var news in AnnounceQuery.GetOpenAnnounces())
            if (!IsNew(news.AnnounceId) && news.HasBegunSince(lastVisit))
                Store.Change(Find(news.AnnounceId), row => row.IsNew = true);
    });

    static PlayerAnnounceRecord? Find(int announceId) => Player.PlayerAnnounceList.Find(row => row.AnnounceId == announceId);
}
