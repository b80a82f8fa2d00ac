/*
 * Tests the database file as a whole: encryption, damage, growth, older tables, a full disk and a
 * killed process. A test usually saves through Store and then calls Restart, so that its last
 * asserts see what came back from the disk and not what was left in memory. Where the bytes of the
 * file are read or replaced, Store.Release comes first. The kill test starts this same assembly as
 * a second process, which runs SavingGame and shares the data folder through an environment
 * variable.
 */
using System.Diagnostics;
using System.Text;

namespace Ostra.Data.Store;

/// <summary>What can happen to the file that holds everything a player has.</summary>
public sealed class DatabaseFileTests : DataTest
{
    static readonly string DatabasePath = "Master.db";

    static DatabaseLocation Location => new();

    static void SaveAccount(string name)
    {
        Restart();
        Store.Save(new PlayerAccountRecord { Id = 1, NickName = name });
        Store.Release();
    }

    [Fact]
    public void The_database_file_is_encrypted()
    {
        SaveAccount("a name to look for");
        var bytes = File.ReadAllBytes(Files.Path(DatabasePath));
        Assert.Equal(-1, bytes.AsSpan().IndexOf("a name to look for"u8));
        // A plain SQLite file begins with this text, so its absence shows that the header is
        // encrypted as well as the rows.
        Assert.Equal(-1, bytes.AsSpan().IndexOf("SQLite format"u8));
    }

    [Theory]
    [InlineData("another key")]
    [InlineData("foreign")]
    [InlineData("cut off")]
    public void An_unreadable_database_throws_and_is_left_unchanged(string fault)
    {
        SaveAccount("a");
        var path = Files.Path(DatabasePath);
        var bytes = File.ReadAllBytes(path);
        if (fault == "foreign") bytes = Encoding.UTF8.GetBytes(new string('x', 5000));
        // A database is a whole number of pages, so half of it plus 100 bytes ends in the middle
        // of a page.
        if (fault == "cut off") bytes = bytes[..(bytes.Length / 2 + 100)];
        File.WriteAllBytes(path, bytes);
        // The changed key keeps its length and form. The real one must contain a 4, or both keys
        // would be the same.
        var location = fault == "another key" ? Location with { Key = Location.Key!.Replace('4', '5') } : Location;

        // Both calls are inside because the error may come from opening the file or only from
        // reading its tables.
        var error = Assert.Throws<SqliteException>(() =>
        {
            Store.Setup(new(location, Player));
            Player.LoadAll();
        });

        Assert.True(error.IsUnreadable);
        Assert.DoesNotContain(location.Key!, error.ToString());
        // Released before the comparison, so that anything written while closing would show up as
        // a difference.
        Store.Release();
        Assert.Equal(bytes, File.ReadAllBytes(path));
    }

    [Fact]
    public void A_large_write_ahead_log_is_emptied()
    {
        Restart();
        // Each save replaces a name of a million characters, so the three together put about 3 MB
        // into the log.
        for (var i = 0; i < 3; i++) Store.Save(new PlayerAccountRecord { Id = 1, NickName = new string((char)('a' + i), 1_000_000) });
        var log = new FileInfo(Files.Path(DatabasePath) + "-wal");
        Assert.True(log.Length > 2_000_000);
        Store.CheckpointLargeLog();
        // FileInfo keeps the length it has already read; without Refresh the old size would be
        // compared.
        log.Refresh();
        Assert.Equal(0, log.Length);
        Restart();
        // The last name consists of the letter c ('a' + 2), so emptying the log must have moved
        // the newest save into the main file.
        Assert.StartsWith("ccc", Player.PlayerAccount!.NickName);
    }

    /// <summary>The file was written with the first database library of the game, and its table has only two columns.</summary>
    [Fact]
    public void An_old_database_opens_and_gets_the_columns_that_were_added_since()
    {
        File.Copy(Path.Combine(AppContext.BaseDirectory, "Store/of-2026.db"), Files.Path(DatabasePath));
        Restart();
        var row = Assert.Single(Player.PlayerMapLapList);
        // Three values can't all come from a table of two columns, so at least one is a default.
        // Saving CountryId 2 and reading it back then shows that the column can be written, too.
        Assert.Equal((4, false, 1), (row.Lap, row.IsShownAllClearStory, row.CountryId));
        row.CountryId = 2;
        Store.Save(row);
        Restart();
        Assert.Equal(2, Player.PlayerMapLapList[0].CountryId);
    }

    [Fact]
    public void A_table_with_incompatible_columns_stops_the_start_and_changes_nothing()
    {
        using (var old = Location.Open()) old.Execute("CREATE TABLE player_map_lap (id INTEGER PRIMARY KEY,lap TEXT);");
        Assert.Contains("player_map_lap is can not resolve column diff", Assert.Throws<ColumnMismatchException>(Restart).Message);
        using var file = Location.Open();
        // This table would exist if the setup had created tables before it compared the columns,
        // or had kept them after the failure.
        Assert.False(file.HasTable("player_account"));
    }

    [Fact]
    public void A_full_disk_only_loses_the_save_that_fails()
    {
        Restart();
        Store.Save(new PlayerItemInventoryRecord { Id = 1, Amount = 5 });
        // SQLite doesn't lower this limit below the present size, so 1 freezes the file as it is.
        // The limit belongs to the connection and is gone after a restart.
        Store.Execute("PRAGMA max_page_count = 1;");   // the file can't grow any more

        // Id 1 is among these rows with amount 0, so a save that was kept in part would overwrite
        // the 5 checked below.
        var many = Enumerable.Range(1, 5000).Select(id => new PlayerItemInventoryRecord { Id = id, OptionalId = "x" }).ToArray();
        var error = Assert.Throws<SqliteException>(() => Store.SaveList(many));

        Assert.Equal(SqliteResult.Full, error.Result);
        Assert.Equal(5, Player.PlayerItemInventoryList.Single().Amount);
        Store.Save(new PlayerItemInventoryRecord { Id = 1, Amount = 6 });
        Restart();
        Assert.Equal(6, Player.PlayerItemInventoryList.Single().Amount);
    }

    /// <summary>After a cleared stage, for example, a step that fails doesn't stop the next ones.</summary>
    [Fact]
    public void A_transaction_that_ran_out_of_room_stores_nothing_even_if_the_caller_goes_on()
    {
        Restart();
        Store.Save(new PlayerItemInventoryRecord { Id = 1, Amount = 5 });
        Store.Execute("PRAGMA max_page_count = 1;");
        // The errors are caught inside the action, which therefore ends normally. InTransaction
        // has to throw all the same, or the caller would believe that the rows were stored.
        var error = Assert.Throws<SqliteException>(() => Store.InTransaction(() =>
        {
            Store.Save(new PlayerItemInventoryRecord { Id = 1, Amount = 6 });
            var many = Enumerable.Range(2, 50_000).Select(id => new PlayerItemInventoryRecord { Id = id, OptionalId = "x" }).ToArray();
            Assert.Throws<SqliteException>(() => Store.SaveList(many));
            // Even one small row is refused after the failure; if it were accepted, a part of the
            // lost transaction could be stored.
            Assert.True(Assert.Throws<SqliteException>(() => Store.Save(new PlayerItemInventoryRecord { Id = 3, Amount = 7 })).IsDiskFullOrReadOnly);
        }));
        Assert.True(error.IsDiskFullOrReadOnly);
        Assert.Equal(5, Player.PlayerItemInventoryList.Single().Amount);
        Restart();
        Assert.Equal(5, Player.PlayerItemInventoryList.Single().Amount);
    }

    [Fact]
    public void Triggers_and_views_in_a_saved_game_do_not_run()
    {
        Restart();
        Store.Execute("CREATE TRIGGER t AFTER INSERT ON player_item_inventory BEGIN UPDATE player_item_inventory SET amount = 999; END;");
        Store.Execute("CREATE VIEW v AS SELECT 1;");
        // The trigger and the view now belong to a file that is being opened, as in a saved game.
        // A trigger that ran would turn the 5 into 999.
        Restart();
        Store.Save(new PlayerItemInventoryRecord { Id = 1, Amount = 5 });
        Assert.Throws<SqliteException>(() => Store.Execute("SELECT * FROM v;"));
        Restart();
        Assert.Equal(5, Player.PlayerItemInventoryList.Single().Amount);
    }

    [Fact]
    public void The_last_complete_save_survives_a_kill_during_the_next_one()
    {
        for (var attempt = 0; attempt < 3; attempt++)
        {
            // Loading the assembly runs SavingGame.Run, which finds the variable and saves until
            // it is killed.
            using var game = Process.Start(new ProcessStartInfo("dotnet", ["exec", typeof(SavingGame).Assembly.Location])
            {
                Environment = { [SavingGame.Folder] = Files.DataFolder },
                RedirectStandardOutput = true,
            })!;
            var told = 0;
            for (var saves = 0; saves < 5 + attempt; saves++) told = int.Parse(game.StandardOutput.ReadLine()!);
            // The number of saves (5, 6, 7) and the wait (0, 1, 2 ms) differ, so that the kill
            // hits different moments.
            Thread.Sleep(attempt);
            game.Kill();
            // Lines still in the pipe were printed before the kill, so the last of them is the
            // newest save known to be complete.
            var rest = game.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
            if (rest.Length > 0) told = int.Parse(rest[^1]);
            game.WaitForExit();

            Restart();
            var amount = Assert.Single(Player.PlayerItemInventoryList.Select(item => item.Amount).Distinct());
            // The game prints after it saves, so it can die between the two: with 7 as the last
            // number, the rows hold 7 or 8. Assert.Single above rules out a mixture of both.
            Assert.InRange(amount, told, told + 1);
            Assert.Equal(SavingGame.Rows, Player.PlayerItemInventoryList.Count);
            Store.Release();
        }
    }
}
