namespace Ostra.Tests.Announces;

public sealed class NewsTests : StoresTest
{
    [Fact]
    public void News_stay_new_until_their_tab_is_left_and_bad_rows_do_not_break_them()
    {
        var rows = DataContainers.Instance.Outgame.AnnounceAwakeningDataList ??= [];
        var news = AnnounceQuery.GetOpenAnnounces().Find(row => row.Category == (int)AnnounceCategory.Event)!;
        rows.Add(new() { AnnounceId = news.AnnounceId, ItemType = (int)ItemType.Bolt, IsAppeal = true });
        var store = AnnounceStore.Instance;
        store.Initialize();
        var lists = Hear(store.ListOpened);
        var appeals = Hear(store.AppealAnnounces);

        Bus.Publish(new LoadAppealAnnouncesAction());
        Bus.Publish(new OpenAnnounceListAction());
        Assert.True(store.HasUnread.CurrentValue);
        Assert.Contains(Assert.Single(lists), entry => entry.AnnounceId == news.AnnounceId && entry.AwakeningAppealItems.Count == 0);
        Assert.All(Assert.Single(appeals), entry => Assert.True(entry.IsNew));

        var unread = store.UnreadNewsCount.CurrentValue;
        Bus.Publish(new ReadAnnounceAction(news.AnnounceId));
        Assert.Equal(unread - 1, store.UnreadNewsCount.CurrentValue);
        Bus.Publish(new ChangeAnnounceTabAction(AnnounceTab.Bugs));
        Bus.Publish(new CloseAnnounceListAction());
        Assert.False(store.HasUnread.CurrentValue);
        Reload();
        store.Initialize();
        Assert.False(store.HasUnread.CurrentValue);
    }
}
