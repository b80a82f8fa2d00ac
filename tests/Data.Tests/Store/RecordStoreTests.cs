/*
 * Tests how RecordStore keeps a table and the matching list in Player together: a save changes
 * both, and a failed one leaves both as they were. The constructor starts the store for each test.
 * A later Restart loads Player again, so that the asserts after it see only what was stored, while
 * StoredItems reads the table directly to compare it with the list. The transaction tests force a
 * rollback by saving a PlayerOptionRecord with id 2, which its table of one row refuses with an
 * ArgumentException.
 */
namespace Ostra.Data.Store;

public sealed class RecordStoreTests : DataTest
{
    public RecordStoreTests() => Restart();

    static PlayerItemInventoryRecord Item(int id, int amount = 0) => new() { Id = id, Amount = amount };
    static int[] StoredItems() => Store.LoadList<PlayerItemInventoryRecord>().Select(item => item.Id).ToArray();

    [Fact]
    public void Every_type_of_column_survives_a_restart()
    {
        // Quotes, SQL, a null character and a non-Latin letter come back unchanged only if the
        // text is passed as a value with its full length, neither pasted into the statement nor
        // cut at the null.
        Store.Save(new PlayerAccountRecord { Id = 1, NickName = "O'Hara \0 \"; DROP TABLE player_account;-- 猫", FriendCount = -5, IsAgreeServiceTerms = true });
        Store.Save(new PlayerOptionRecord { Id = 1, BgmVolume = .25f });
        Store.Save(new PlayerPuzzleLogRecord { Id = 1, HpBig = long.MaxValue });

        Restart();

        Assert.Equal(("O'Hara \0 \"; DROP TABLE player_account;-- 猫", -5, true, ""),
            (Player.PlayerAccount!.NickName, Player.PlayerAccount.FriendCount, Player.PlayerAccount.IsAgreeServiceTerms, Player.PlayerAccount.UserId));
        Assert.Equal(.25f, Player.PlayerOption!.BgmVolume);
        Assert.Equal(long.MaxValue, Player.PlayerPuzzleLog!.HpBig);
    }

    [Fact]
    public void Saves_without_sync_survive_a_crash_and_a_closed_store_is_one_file()
    {
        var file = new DatabaseLocation().FilePath;
        string[] parts = [file, .. DatabaseLocation.CompanionSuffixes.Select(ending => file + ending)];
        Store.WithoutSync(() => Store.Save(Item(7)));
        // Copied while the store is still open, so these are the files that a game killed right
        // after the save would leave behind.
        var left = parts.Where(File.Exists).ToDictionary(part => part, part => ReadShared(part));

        Store.Close();
        // Closing moves the log into the main file and removes the companions, which is why the
        // main file alone is then a full copy.
        Assert.Equal([file], parts.Where(File.Exists));

        // Restores the files as a killed game would have left them.
        File.Delete(file);
        foreach (var (part, bytes) in left) File.WriteAllBytes(part, bytes);
        Restart();
        Assert.Equal([7], StoredItems());
    }

    static byte[] ReadShared(string path)
    {
        // The store has the file open for writing, so this handle must allow others to write and
        // delete, or Windows would refuse to open it.
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        var bytes = new byte[file.Length];
        file.ReadExactly(bytes);
        return bytes;
    }

    [Fact]
    public void Lists_in_memory_follow_what_is_saved()
    {
        var list = Player.PlayerItemInventoryList;
        Store.SaveList([Item(1), Item(2)]);
        var changed = Item(2, 20);
        // Id 3 comes twice in one call: the later row wins, and the list gets a single entry with
        // amount 30.
        Store.SaveList([changed, Item(3), Item(3, 30)]);
        Assert.Equal([(1, 0), (2, 20), (3, 30)], list.Select(item => (item.Id, item.Amount)));
        // The list holds the saved object itself and not a copy, so later edits of that object are
        // visible in the list.
        Assert.Same(changed, list[1]);

        // A keyed save replaces everything: ids 1 and 2 disappear from the list and the table. The
        // list keeps the order given, 9 then 3, while the table is read back by id. An empty list,
        // as below, therefore clears both.
        Store.SaveKeyedList([Item(9), Item(3)]);
        Assert.Equal([9, 3], list.Select(item => item.Id));
        Assert.Equal([3, 9], StoredItems());

        Store.SaveKeyedList<PlayerItemInventoryRecord>([]);
        Assert.Empty(Player.PlayerItemInventoryList);
        Assert.Empty(StoredItems());
    }

    [Fact]
    public void Many_rows_are_merged_as_if_saved_one_by_one()
    {
        // Filling the list directly bypasses the store, which is how it can hold id 5 twice and
        // out of order.
        Player.PlayerItemInventoryList.AddRange([Item(5), Item(1), Item(5)]);
        Store.SaveList([Item(5, 1), .. Enumerable.Range(10, 10).Select(id => Item(id)), Item(12, 7)]);
        Assert.Equal([5, 1, 5, .. Enumerable.Range(10, 10)], Player.PlayerItemInventoryList.Select(item => item.Id));
        // Only the first row with id 5 is replaced, so index 0 has amount 1 and index 2 keeps 0.
        // Ids 10, 11 and 12 are appended from index 3 on, and the second Item(12) replaces the
        // first at index 5 with amount 7.
        Assert.Equal((1, 0, 7), (Player.PlayerItemInventoryList[0].Amount, Player.PlayerItemInventoryList[2].Amount, Player.PlayerItemInventoryList[5].Amount));
    }

    [Fact]
    public void Rows_go_to_their_division()
    {
        // Both rows have id 1 and don't collide, because each division has its own rows. Divisions
        // run from 1 to 60; 0 and 61 give null below.
        Store.SaveList([new PlayerMapRecord { Id = 1, DivisionIndex = 2 }, new PlayerMapRecord { Id = 1, DivisionIndex = 60 }]);
        Assert.Empty(Player.PlayerMapList1);
        Assert.Single(Player.GetPlayerMapList(60)!);
        Assert.Equal((null, null), (Player.GetPlayerMapList(0), Player.GetPlayerMapList(61)));
        Restart();
        Assert.Equal((1, 1, 0), (Player.PlayerMapList2.Count, Player.PlayerMapList60.Count, Player.PlayerMapList3.Count));

        // The second row names no division, so the whole call is refused, and the valid first row
        // isn't stored either: the count below stays 1.
        Assert.Throws<ArgumentOutOfRangeException>(() => Store.SaveList([new PlayerMapRecord { Id = 2, DivisionIndex = 2 }, new PlayerMapRecord { Id = 2 }]));
        // The division in the row (3) contradicts the one in the argument (2).
        Assert.Throws<ArgumentException>(() => Store.SaveKeyed(new PlayerMapRecord { Id = 2, DivisionIndex = 3 }, 2));
        Assert.Equal(1, Store.Count<PlayerMapRecord>(2));
    }

    [Fact]
    public void Rows_marked_as_deleted_stay_in_the_table_but_not_in_memory()
    {
        Player.PlayerMissionDailyList = [new() { Id = 1, IsLogicalDeleted = true }, new() { Id = 2 }];
        Player.SavePlayerMissionDailyList();
        Player.LoadPlayerMissionDailyList();
        Assert.Equal([2], Player.PlayerMissionDailyList.Select(mission => mission.Id));
        Assert.Equal(2, Store.LoadList<PlayerMissionDailyRecord>(hideDeleted: false).Count);
        // One more than the largest stored id, which is 2.
        Assert.Equal(3, Store.NextId<PlayerMissionDailyRecord>());
    }

    [Fact]
    public void A_table_of_one_row_takes_no_other()
    {
        Store.Save(new PlayerAccountRecord { Id = 1, NickName = "a" });
        Assert.Contains("PrimaryIndex:2", Assert.Throws<ArgumentException>(() => Store.Save(new PlayerAccountRecord { Id = 2 })).Message);
        // Two rows are refused even if both have the permitted id 1.
        Assert.Throws<ArgumentException>(() => Store.SaveList([new PlayerAccountRecord { Id = 1 }, new PlayerAccountRecord { Id = 1 }]));
        Assert.Equal("a", Player.PlayerAccount!.NickName);
    }

    [Fact]
    public void A_ticket_uses_its_lottery_id_as_its_row_id()
    {
        var ticket = new PlayerLotteryRecord { LotteryId = 7, LotterySet = 3 };
        Assert.Equal(7, ticket.Id);
        // Id and LotteryId share one value, so setting either changes both. The trip through
        // LotteryRecord below must keep the new 8.
        ticket.Id = 8;
        Store.Save(new PlayerLotteryRecord((SharedOutGame.Lottery.LotteryRecord)ticket));
        Assert.Equal((8, 8, 3), (Player.PlayerLotteryList[0].Id, Player.PlayerLotteryList[0].LotteryId, Player.PlayerLotteryList[0].LotterySet));
    }

    [Fact]
    public void The_file_can_be_replaced_between_two_saves()
    {
        Store.Save(Item(1));
        // Close leaves everything in Master.db, so copying that one file is enough. The next save
        // opens the file again without another Setup.
        Store.Close();
        File.Copy(Files.Path("Master.db"), Files.Path("copy"));
        Store.Save(Item(2));
        Store.Close();
        File.Copy(Files.Path("copy"), Files.Path("Master.db"), overwrite: true);
        // Reads the file that was put back, which was copied before item 2 was saved.
        Assert.Equal([1], StoredItems());
    }

    [Fact]
    public void The_store_throws_before_its_setup()
    {
        // Unlike Close, Release also ends the setup, so the next use throws and doesn't reopen the
        // file.
        Store.Release();
        Assert.Equal("dao not setup, use Setup", Assert.Throws<InvalidOperationException>(() => Store.LoadList<PlayerBankRecord>()).Message);
    }

    [Fact]
    public void A_failed_transaction_is_rolled_back_in_memory_and_on_disk()
    {
        var owned = Store.Add(new PlayerEmblemRecord { EmblemId = 1 });
        Assert.Throws<ArgumentException>(() => Store.InTransaction(() =>
        {
            Store.Add(new PlayerEmblemRecord { EmblemId = 2 });
            Store.Change(owned, row => row.EmblemId = 3);
            Store.SaveKeyedList<PlayerDeckRankRecord>([new() { Id = 1 }]);
            // A table of one row refuses this.
            Store.Save(new PlayerOptionRecord { Id = 2 });
        }));

        Assert.Equal([1], Player.PlayerEmblemList.Select(row => row.EmblemId));
        // The rollback puts the old values back into the same object, so code that still holds
        // this row isn't left with one that is no longer in the list.
        Assert.Same(owned, Player.PlayerEmblemList[0]);
        Assert.Empty(Player.PlayerDeckRankList);
        Restart();
        Assert.Equal([(1, 1)], Player.PlayerEmblemList.Select(row => (row.Id, row.EmblemId)));
        Assert.Empty(Player.PlayerDeckRankList);
    }

    [Fact]
    public void A_failed_nested_transaction_is_rolled_back_and_the_outer_one_committed()
    {
        var owned = Store.Add(new PlayerEmblemRecord { EmblemId = 1 });
        Store.InTransaction(() =>
        {
            Store.Change(owned, row => row.EmblemId = 2);
            Assert.Throws<ArgumentException>(() => Store.InTransaction(() =>
            {
                Store.Add(new PlayerEmblemRecord { EmblemId = 3 });
                Store.Change(owned, row => row.EmblemId = 4);
                Store.Save(new PlayerOptionRecord { Id = 2 });
            }));
            // The increment happens before int.Parse fails on "five2", so the row already holds 3
            // when the exception comes. Change has to set it back to 2, and the outer transaction
            // goes on.
            Assert.Throws<FormatException>(() => Store.Change(owned, row => row.EmblemId = int.Parse("five" + row.EmblemId++)));
            Store.Add(new PlayerEmblemRecord { EmblemId = 6 });
        });
        // 2 comes from the outer change and 6 from the row added after both failures; 3 and 4 went
        // with the nested transaction.
        Assert.Equal([2, 6], Player.PlayerEmblemList.Select(row => row.EmblemId));
        Restart();
        Assert.Equal([2, 6], Player.PlayerEmblemList.Select(row => row.EmblemId));
    }

    [Fact]
    public void A_row_replaced_in_a_nested_transaction_is_restored_if_the_outer_one_fails()
    {
        Store.Save(new PlayerAccountRecord { Id = 1, NickName = "a" });
        Assert.Throws<FormatException>(() => Store.InTransaction(() =>
        {
            Store.Save(new PlayerAccountRecord { Id = 1, NickName = "b" });
            Assert.Throws<ArgumentException>(() => Store.InTransaction(() =>
            {
                Store.Save(new PlayerAccountRecord { Id = 1, NickName = "c" });
                Store.Save(new PlayerOptionRecord { Id = 2 });
            }));
            // The nested rollback returns from "c" to "b", which is itself uncommitted. The outer
            // one must still know the row from before both, with "a".
            throw new FormatException();
        }));
        Assert.Equal("a", Player.PlayerAccount!.NickName);
    }

    [Fact]
    public void A_failed_transaction_is_rolled_back_even_if_its_list_was_reloaded()
    {
        var old = Store.Add(new PlayerGachaHistoryRecord { GachaId = 1 });
        Assert.Throws<ArgumentException>(() => Store.InTransaction(() =>
        {
            Store.Add(new PlayerGachaHistoryRecord { GachaId = 2 });
            Store.Change(old, row => row.IsLogicalDeleted = true);
            // Reads the table in the middle of the transaction, with the new row and the deletion
            // mark in it. The rollback therefore can't rely on the list still being the one it was
            // when the first changes were made.
            Player.LoadPlayerGachaHistoryList();
            Store.Add(new PlayerGachaHistoryRecord { GachaId = 3 });
            Store.Save(new PlayerOptionRecord { Id = 2 });
        }));
        Assert.Equal([(1, false)], Player.PlayerGachaHistoryList.Select(row => (row.GachaId, row.IsLogicalDeleted)));
    }

    [Fact]
    public void New_rows_follow_the_largest_id_of_their_division()
    {
        Store.SaveList<PlayerStageRecord>([new() { Id = 7, DivisionIndex = 2 }, new() { Id = 9, DivisionIndex = 3 }]);
        Store.AddList<PlayerStageRecord>([new() { DivisionIndex = 2 }, new() { DivisionIndex = 2 }]);
        // The new rows get 8 and 9, counted on from the 7 of division 2; the 9 in division 3 has
        // no effect.
        Assert.Equal([7, 8, 9], Player.PlayerStageList2.Select(row => row.Id));
    }
}
