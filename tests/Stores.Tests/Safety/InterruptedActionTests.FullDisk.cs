using System.Reflection;
using SQLitePCL;

namespace Ostra.Tests.Safety;

/// <summary>This part: a disk that is full for a moment.</summary>
public sealed partial class InterruptedActionTests
{
    /// <summary>Draws something else after a failure, so the results can't be compared.</summary>
    const string FilmInGiftBox = "a film in the gift box";

    [Theory]
    [MemberData(nameof(Names))]
    public void A_failed_commit_is_rolled_back_in_memory(string name)
    {
        var action = PlayerActions.All.Single(action => action.Name == name);
        var (_, after) = Record(action);
        for (var (change, isRefused) = (0, true); isRefused; change++)
        {
            StartFrom(() => _start.PutBack(Files.Path(Book)));
            Begin();
            isRefused = false;
            var left = change;
            FailCommits(() => left-- == 0 && (isRefused = true));
            try
            {
                Run(action.Do);
            }
            catch (Exception)
            {
                // The error doesn't matter here.
            }
            FailCommits(null);
            if (isRefused)
            {
                Assert.Equal((StatusAPI.GetOstraCoin(), StatusAPI.GetStaminaCount(), ItemInventoryAPI.GetAmount(ItemType.SkipTicket)),
                    (Wallet.OstraCoin.CurrentValue, StaminaStore.Instance.Stamina.CurrentValue, StageSkipStore.Instance.SkipTicketCount.CurrentValue));
                var marks = Marks();
                GiftBoxStore.Instance.UpdateUnreceivedCount();
                MissionStore.Instance.Refresh();
                MiniGameMissionStore.Instance.Reload();
                Assert.Equal(Marks(), marks);
            }
            PlayerInitializer.Run();
            var remembered = PlayerSnapshot.Of(Player);
            Reload();
            PlayerInitializer.Run();
            var drift = PlayerSnapshot.Difference(PlayerSnapshot.Of(Player), remembered);
            Assert.True(drift == "", $"{name}, commit {change + 1} fails. On the disk and in memory:\n{drift}");
            if (name == FilmInGiftBox || PlayerSnapshot.Difference(after, Settled()) == "") continue;
            Run(action.Do);
            var difference = PlayerSnapshot.Difference(after, Settled());
            Assert.True(difference == "", $"{name}, commit {change + 1} has failed, and the action is repeated:\n{difference}");
        }
    }

    /// <summary>The numbers on the badges: gifts and mission rewards that can be received.</summary>
    static (int, int, int) Marks() =>
        (GiftBoxStore.Instance.UnreceivedCount.CurrentValue, MissionStore.Instance.TotalReceivableCount, MiniGameMissionStore.Instance.TotalClaimableCount);

    [Fact]
    public void A_bike_part_looks_unchanged_after_a_failed_commit()
    {
        Begin();
        Run(() => PlayerActions.All.Single(action => action.Name == "a better part").Prepare(Backend));
        SkillDeckStore.Instance.Initialize();
        var part = SkillDeckStore.Instance.OwnedParts.CurrentValue.Single();
        FailCommits(() => true);
        Assert.ThrowsAny<Exception>(() => Bus.Publish(new SkillDeckSetSkillDeckAction(part.PrimaryIndex, part.PartsType)));
        Assert.ThrowsAny<Exception>(() => Bus.Publish(new SkillDeckSetFavoriteAction(part.PrimaryIndex, part.PartsType)));
        FailCommits(null);
        Assert.Equal((false, false, 0), (part.IsEquipped, part.IsFavorite, SkillDeckStore.Instance.Deck.TotalPower()));
    }

    /// <summary>Otherwise, a reward could arrive before its stage counts as cleared, and the next try would say that it has to wait.</summary>
    [Fact]
    public void No_request_is_sent_for_a_transaction_that_fails()
    {
        Begin();
        var gems = RewardEntryFactory.Create(new(ItemType.FreeCoin, 10), new(RewardRoute.StageClear), 0,
            item => RewardKeyFactory.ForStageClearReward(1005, StageRewardKind.First, item));
        var told = Task.CompletedTask;
        void Clear() => RecordStore.Instance.InTransaction(() => told = Task.WhenAll(UserProfileActions.AddExpAsync(1000, default),
            ItemAcquisitionActions.AcquireAsync(gems, isSendToGiftBoxOnError: true, isShowErrorPopupOnSendToGiftBox: false,
                isSuppressErrorPopup: true, isSendActionLog: false, default)));
        _recorder.Begin();
        FailCommits(() => true);
        Run(() =>
        {
            Assert.Throws<SqliteException>(Clear);
            return told;
        });
        FailCommits(null);
        Assert.Equal(0, _recorder.Requests);
        Run(() =>
        {
            Clear();
            return told;
        });
        Assert.Equal((10, 0), (Wallet.TotalCoin.CurrentValue, GiftBoxAPI.GetReceivable().Count));
    }

    /// <summary>The answer to a payment got lost, and both the player and the map try again. The disk is full when the first answer comes.</summary>
    [Fact]
    public void If_paid_goods_can_not_be_saved_another_caller_with_the_same_payment_delivers_them()
    {
        var clocks = PlayerActions.All.Single(action => action.Name == "clocks from the shop");
        Begin();
        Run(() => clocks.Prepare(Backend));
        Try(clocks, request: 0, Loss.Answer);
        var bought = Hear(ShopPackStore.Instance.ItemBought);
        var refusals = 1;
        FailCommits(() => refusals-- > 0);
        Run(() => Task.WhenAll(UnfinishedPurchases.FinishAsync(), clocks.Do()));
        FailCommits(null);
        Assert.Equal((9, 0), (ItemInventoryAPI.GetAmount(ItemType.SkipTicket), PendingPaymentAPI.GetAll().Count));
        Assert.True(bought.Count == 1 ^ ShopStore.Instance.TakeRestored());
    }

    /// <summary>After a rollback, the stores read their data again, and may save rows that are missing.</summary>
    [Fact]
    public void Stores_can_save_missing_rows_after_a_failed_commit()
    {
        Begin();
        RecordStore.Instance.SaveKeyedList<PlayerCollectingRecord>([]);
        FailCommits(() => true);
        Assert.Throws<SqliteException>(CollectingStore.Instance.Initialize);

        var refusals = 1;
        var isKept = Task.FromResult(true);
        FailCommits(() => refusals-- > 0);
        Assert.Throws<SqliteException>(() => RecordStore.Instance.InTransaction(() =>
        {
            StatusAPI.SetExp(5);
            isKept = RecordStore.Instance.IsCommittedAsync();
        }));
        FailCommits(null);
        Assert.Single(Player.PlayerCollectingList);
        Run(async () => Assert.False(await isKept));
    }

    /// <summary>Makes commits fail, which is the last moment at which a change can.</summary>
    static void FailCommits(Func<bool>? isRefused)
    {
        const BindingFlags hidden = BindingFlags.Instance | BindingFlags.NonPublic;
        var connection = typeof(RecordStore).GetMethod("Connection", hidden)!.Invoke(RecordStore.Instance, null)!;
        var database = (sqlite3)typeof(SqliteConnection).GetField("_database", hidden)!.GetValue(connection)!;
        raw.sqlite3_commit_hook(database, isRefused is null ? null : _ => isRefused() ? 1 : 0, null);
    }
}
