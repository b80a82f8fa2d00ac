/*
 * Tests the records that a player gathers: payments, presents, item logs, draws, skill deck parts,
 * mini game clears and limited stories. The tests write through the static API classes and often
 * call Reload before they assert, so that the result doesn't rest on objects from before the
 * reload. Expiry is tested by moving the clock with NowIs, and table rows are put directly into
 * Master. Much of what is checked concerns limits: which rows are dropped, and which must survive.
 */
namespace Ostra;

public sealed class PlayerRecordTests : RulesTest
{
    /// <summary>
    /// xUnit creates a new instance for each test, so each one starts by opening the store.
    /// </summary>
    public PlayerRecordTests() => OpenStore();

    [Fact]
    public void An_external_payment_is_registered_only_once()
    {
        // The result holds only ids that are new: the second "a" is dropped within one call, and
        // "b" is dropped in the next call because it is known by then.
        Assert.Equal(["a", "b"], ExternalPaymentRewardAPI.RegisterTransactions(["a", "b", "a"]));
        Assert.Equal(["c"], ExternalPaymentRewardAPI.RegisterTransactions(["b", "c"]));
        ExternalPaymentRewardAPI.MarkFailed(["a"], "Duplicate");
        // "a" has failed already. Marking it as tracked must not erase its reason, which is still
        // "Duplicate" below.
        ExternalPaymentRewardAPI.MarkTracked(["a", "b"]);
        Reload();
        Assert.Equal(["c"], ExternalPaymentRewardAPI.GetPendingTransactionIds());
        Assert.Equal(["Duplicate", "", ""], ExternalPaymentRewardAPI.GetAll().Select(row => row.ErrorReason));
    }

    [Fact]
    public void Presents_can_be_received_until_their_time_is_over()
    {
        Constants(("gift_box_received_show_limit_days", 1));
        var now = TimeUtility.NowSeconds;
        // A limit equal to the current second still counts as receivable; one second less is over.
        GiftBoxEntry Present(string at, long limit, ItemType type = ItemType.Character) => new(new(type, "123"), "123", 1, "", 0, "", "", at, limit, null);
        var added = GiftBoxAPI.AddPresents(
        [
            Present("2026-6-9 0:00:00", now), Present("2026-6-10 0:00:00", now),
            Present("2026-6-11 0:00:00", now - 1), Present("2026-6-12 0:00:00", now, ItemType.None),
        ]);
        Assert.Equal([1, 2, 3, 4], added.Select(row => row.Id));
        // Present 3 ended a second ago and present 4 has no item type, yet both were given ids.
        // The later present comes first.
        Assert.Equal([2, 1], GiftBoxAPI.GetReceivable().Select(row => row.Id));
        Assert.Equal("Character_123", added[0].ItemKey);

        GiftBoxAPI.MarkReceived([2], "2026-6-15 12:00:00");
        // A failed present also leaves the receivable list but doesn't enter the history, hence 0
        // and 1 below.
        GiftBoxAPI.MarkReceiveError([1], "full", "2026-6-15 12:00:00");
        Reload();
        Assert.Equal((0, 1), (GiftBoxAPI.GetReceivable().Count, GiftBoxAPI.GetReceivedHistory().Count));
        // One second more than the single day for which received presents are shown.
        NowIs("2026-6-16 12:00:01");
        Assert.Empty(GiftBoxAPI.GetReceivedHistory());
    }

    [Fact]
    public void The_log_of_items_keeps_the_last_hundred()
    {
        AcquisitionHistoryEntry Entry(int amount) => new(new(ItemType.Bolt, amount), new(RewardRoute.LoginBonus), TimeUtility.Now);
        // The first call already exceeds the limit by one and drops amount 1; the next call drops
        // amount 2. Amounts 3 to 102 remain, oldest first.
        AcquireItemLogAPI.AddLogs([.. Enumerable.Range(1, 101).Select(Entry)]);
        AcquireItemLogAPI.AddLogs([Entry(102)]);
        Reload();
        var logs = AcquireItemLogAPI.GetLogs();
        Assert.Equal((100, 3, 102), (logs.Count, logs[0].Item.Amount, logs[^1].Item.Amount));
    }

    [Fact]
    public void Draws_are_counted_however_fast_they_come()
    {
        GachaResultItemDto[] ten = [.. Enumerable.Range(1, 10).Select(id => new GachaResultItemDto { GachaId = 1, GachaDetailId = 2, ItemId = id })];
        GachaHistoryAPI.AddHistory(ten);
        // The clock isn't moved between the calls, so time alone can't separate the draws. Twenty
        // rows must count as two draws, not as one or twenty.
        GachaHistoryAPI.AddHistory(ten);
        Assert.Equal(2, GachaHistoryAPI.CountDraws(1, 2, isDailyCount: true));
        NowIs("2026-6-17 12:00:00");
        Assert.Equal((0, 2), (GachaHistoryAPI.CountDraws(1, 2, isDailyCount: true), GachaHistoryAPI.CountDraws(1, 2, isDailyCount: false)));

        // Draws that were made while the clock was days ahead don't count today.
        NowIs("2026-6-19 12:00:00");
        GachaHistoryAPI.AddHistory(ten);
        NowIs("2026-6-17 12:00:00");
        GachaHistoryAPI.AddHistory(ten);
        Assert.Equal(1, GachaHistoryAPI.CountDraws(1, 2, isDailyCount: true));

        // Draws with a total limit are remembered as long as their gacha is open.
        Master.Gacha.GachaBaseList = [new() { GachaId = 1, StartDate = "0", EndDate = "2026-12-1 0:00:00", VersionAndroid = "0", VersionIos = "0" }];
        // The limit on the total keeps old draws: in September the four draws still have their 40
        // rows, and a day after the gacha's end they are gone.
        Master.Gacha.GachaDetailList = [new() { GachaId = 1, GachaDetailId = 2, LimitPlayType = "TotalCount" }];
        NowIs("2026-9-1 12:00:00");
        GachaHistoryAPI.PurgeOldHistory();
        Assert.Equal(40, GachaHistoryAPI.GetAll().Count);
        NowIs("2026-12-2 12:00:00");
        GachaHistoryAPI.PurgeOldHistory();
        Assert.Empty(GachaHistoryAPI.GetAll());
    }

    [Fact]
    public void Parts_are_numbered_by_type_and_numbers_are_never_reused()
    {
        PlayerSkillDeckPartRecord Part(SkillDeckPartsType type, int rarity) => new() { PartsType = (int)type, Rarity = rarity, Level = 1 };
        var parts = SkillDeckPartAPI.AddParts(
            [Part(SkillDeckPartsType.Tire, 1), Part(SkillDeckPartsType.Engine, 5), Part(SkillDeckPartsType.Tire, 4)], new(RewardRoute.Trade));
        // Numbers run separately for each type: the tires get 1 and 2, and the engine between them
        // gets 1.
        Assert.Equal([1, 1, 2], parts.Select(part => part.Id));
        SkillDeckPartAPI.DeletePart(parts[2]);
        Reload();
        Assert.Null(SkillDeckPartAPI.SetFavorite(parts[2], true));
        // Only tire 1 is left, so a number taken from the remaining rows would be 2. The deleted
        // tire had that number, so the next one is 3.
        Assert.Equal(3, SkillDeckPartAPI.AddParts([Part(SkillDeckPartsType.Tire, 2)], new(RewardRoute.Trade))[0].Id);
        Assert.Equal([(2, 1), (2, 3), (3, 1)], SkillDeckPartAPI.GetParts(SkillDeckPartsType.None).Select(part => (part.PartsType, part.Id)));
        // None selects parts of any type here. The tire with rarity 4 was deleted, which leaves
        // the engine with rarity 5.
        var good = SkillDeckPartAPI.GetParts(SkillDeckPartsType.None, [SkillDeckPartsRarity.Star4, SkillDeckPartsRarity.Star5]);
        Assert.Equal([5], good.Select(part => part.Rarity));
        SkillDeckPartAPI.ClearNewFlags(SkillDeckPartsType.None);
        Assert.DoesNotContain(SkillDeckPartAPI.GetParts(SkillDeckPartsType.None), part => part.IsNew);
    }

    [Fact]
    public void Recent_stages_of_one_game_never_push_out_those_of_another()
    {
        for (var stage = 1; stage <= 4; stage++)
        {
            MiniGameAPI.RecordClear(1, stage, keepCount: 3, clearDate: stage);
            MiniGameAPI.RecordClear(2, stage * 10, keepCount: 3, clearDate: stage);
        }
        Assert.Equal([2, 3, 4], MiniGameAPI.GetRecentClears(1).Select(row => row.StageId).Order());
        // A smaller keepCount applies at once: of the kept stages 20, 30 and 40, both 20 and 30 go
        // when 50 arrives.
        MiniGameAPI.RecordClear(2, 50, keepCount: 2, clearDate: 5);
        Assert.Equal([40, 50], MiniGameAPI.GetRecentClears(2).Select(row => row.StageId).Order());
        Assert.Equal(3, MiniGameAPI.GetRecentClears(1).Count);
    }

    [Fact]
    public void A_limited_story_is_unwatched_from_the_first_time_it_is_listed()
    {
        Master.LimitedEdition.LimitedStoryList =
        [
            new() { LimitedStoryId = 1, IsEnable = true, StartDate = "2026-1-1 0:00:00", EndDate = "2026-7-1 0:00:00" },
            new() { LimitedStoryId = 2, StartDate = "2026-1-1 0:00:00", EndDate = "2026-7-1 0:00:00" },
        ];
        Assert.Single(LimitedStoryLister.ListOpenStories(isWatched: false));
        LimitedStoryAPI.SetWatched(1, true);
        Reload();
        Assert.Empty(LimitedStoryLister.ListOpenStories(isWatched: false));
        Assert.Equal(1, LimitedStoryLister.ListOpenStories(isWatched: true).Single().LimitedStoryId);
        Assert.Single(LimitedStoryAPI.GetAll());
    }
}
