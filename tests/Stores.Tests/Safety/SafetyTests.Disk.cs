using System.Reflection;
using SQLitePCL;

namespace Ostra.Tests.Safety;

/// <summary>This part: a disk that is full for a moment.</summary>
public sealed partial class SafetyTests
{
    /// <summary>Draws something else when what came first can't be given.</summary>
    const string FilmInGiftBox = "a film in the gift box";

    [Theory]
    [MemberData(nameof(Names))]
    public void What_the_disk_refuses_has_not_happened_in_memory_either(string name)
    {
        var deed = Deeds.All.Single(deed => deed.Name == name);
        var (_, after) = Record(deed);
        for (var (change, isRefused) = (0, true); isRefused; change++)
        {
            StartFrom(() => _start.PutBack(Files.Path(Book)));
            Begin();
            isRefused = false;
            var left = change;
            RefuseChanges(() => left-- == 0 && (isRefused = true));
            try
            {
                Run(deed.Do);
            }
            catch (Exception)
            {
                // Whatever the player is told.
            }
            RefuseChanges(null);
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
            var remembered = Belongings.Of(Player);
            Reload();
            PlayerInitializer.Run();
            var drift = Belongings.Difference(Belongings.Of(Player), remembered);
            Assert.True(drift == "", $"{name}, change {change + 1} is refused. Stored and remembered:\n{drift}");
            if (name == FilmInGiftBox || Belongings.Difference(after, Settled()) == "") continue;
            Run(deed.Do);
            var difference = Belongings.Difference(after, Settled());
            Assert.True(difference == "", $"{name}, change {change + 1} was refused, and it is done once more:\n{difference}");
        }
    }

    /// <summary>What waits to be taken: gifts, and rewards of missions.</summary>
    static (int, int, int) Marks() =>
        (GiftBoxStore.Instance.UnreceivedCount.CurrentValue, MissionStore.Instance.TotalReceivableCount, MiniGameMissionStore.Instance.TotalClaimableCount);

    [Fact]
    public void What_the_disk_refuses_is_not_seen_on_the_bike_either()
    {
        Begin();
        Run(() => Deeds.All.Single(deed => deed.Name == "a better part").Need(Backend));
        SkillDeckStore.Instance.Initialize();
        var part = SkillDeckStore.Instance.OwnedParts.CurrentValue.Single();
        RefuseChanges(() => true);
        Assert.ThrowsAny<Exception>(() => Bus.Publish(new SkillDeckSetSkillDeckAction(part.PrimaryIndex, part.PartsType)));
        Assert.ThrowsAny<Exception>(() => Bus.Publish(new SkillDeckSetFavoriteAction(part.PrimaryIndex, part.PartsType)));
        RefuseChanges(null);
        Assert.Equal((false, false, 0), (part.IsEquipped, part.IsFavorite, SkillDeckStore.Instance.Deck.TotalPower()));
    }

    /// <summary>Else a reward arrives before its road counts as cleared, and the next try tells that it has to wait.</summary>
    [Fact]
    public void The_backend_hears_nothing_of_what_the_disk_refuses()
    {
        Begin();
        var gems = RewardEntryFactory.Create(new(ItemType.FreeCoin, 10), new(RewardRoute.StageClear), 0,
            item => RewardKeyFactory.ForStageClearReward(1005, StageRewardKind.First, item));
        var told = Task.CompletedTask;
        void Clear() => RecordStore.Instance.InTransaction(() => told = Task.WhenAll(UserProfileActions.AddExpAsync(1000, default),
            ItemAcquisitionActions.AcquireAsync(gems, isSendToGiftBoxOnError: true, isShowErrorPopupOnSendToGiftBox: false,
                isSuppressErrorPopup: true, isSendActionLog: false, default)));
        _recorder.Begin();
        RefuseChanges(() => true);
        Run(() =>
        {
            Assert.Throws<SqliteException>(Clear);
            return told;
        });
        RefuseChanges(null);
        Assert.Equal(0, _recorder.Requests);
        Run(() =>
        {
            Clear();
            return told;
        });
        Assert.Equal((10, 0), (Wallet.TotalCoin.CurrentValue, GiftBoxAPI.GetReceivable().Count));
    }

    /// <summary>Who looks again after a refusal may want to store something, too: what they found missing.</summary>
    [Fact]
    public void An_event_that_begins_on_a_full_disk_is_refused_like_anything_else()
    {
        Begin();
        RecordStore.Instance.SaveKeyedList<PlayerCollectingRecord>([]);
        RefuseChanges(() => true);
        Assert.Throws<SqliteException>(CollectingStore.Instance.Initialize);

        var (refusals, isKept) = (1, Task.FromResult(true));
        RefuseChanges(() => refusals-- > 0);
        Assert.Throws<SqliteException>(() => RecordStore.Instance.InTransaction(() =>
        {
            StatusAPI.SetExp(5);
            isKept = RecordStore.Instance.IsCommittedAsync();
        }));
        RefuseChanges(null);
        Assert.Single(Player.PlayerCollectingList);
        Run(async () => Assert.False(await isKept));
    }

    /// <summary>The last moment at which a change of the database can fail.</summary>
    static void RefuseChanges(Func<bool>? isRefused)
    {
        const BindingFlags hidden = BindingFlags.Instance | BindingFlags.NonPublic;
        var connection = typeof(RecordStore).GetMethod("Connection", hidden)!.Invoke(RecordStore.Instance, null)!;
        var database = (sqlite3)typeof(SqliteConnection).GetField("_database", hidden)!.GetValue(connection)!;
        raw.sqlite3_commit_hook(database, isRefused is null ? null : _ => isRefused() ? 1 : 0, null);
    }
}
