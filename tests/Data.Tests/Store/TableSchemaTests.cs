/*
 * Guards the layout of the tables in two ways. For six tables the start of the CREATE TABLE
 * statement is compared with SQL written out here, including defaults. For all tables, found by
 * reflection, the names, types and order of the columns are compared with stored-columns.txt,
 * which has one line for each column. New columns are accepted only at the end of a table, and
 * only once they are in that file.
 */
namespace Ostra.Data.Store;

/// <summary>The databases of players were created with exactly these definitions.</summary>
public sealed class TableSchemaTests
{
    /// <summary>
    /// These cases fix the defaults, too, which stored-columns.txt doesn't contain.
    /// </summary>
    [Theory]
    [InlineData(typeof(PlayerAccountTable), """
        CREATE TABLE player_account (
            id INTEGER PRIMARY KEY NOT NULL DEFAULT 1,
            user_id TEXT NOT NULL DEFAULT '0',
            login_token TEXT NOT NULL DEFAULT '0',
            displayable_user_id TEXT NOT NULL DEFAULT '0',
            nick_name TEXT NOT NULL DEFAULT '',
            last_login_at TEXT NOT NULL DEFAULT '0',
            game_start_at TEXT NOT NULL DEFAULT '0',
            friend_count INTEGER NOT NULL DEFAULT 0,
            is_agree_service_terms BOOLEAN NOT NULL DEFAULT false,
            last_login_interval TEXT NOT NULL DEFAULT '');
        """)]
    [InlineData(typeof(PlayerIdleMileageTable), """
        CREATE TABLE player_idle_mileage (
            id INTEGER PRIMARY KEY NOT NULL DEFAULT 1,
            idle_id INTEGER NOT NULL DEFAULT 0,
            last_save_mileage_at TEXT NOT NULL DEFAULT '0',
            mileage_normal REAL NOT NULL DEFAULT 0,
            mileage_limited REAL NOT NULL DEFAULT 0,
            total_mileage REAL NOT NULL DEFAULT 0,
            last_lottery_sub_character_mileage REAL NOT NULL DEFAULT 0,
            bike_wash_schedule_at TEXT NOT NULL DEFAULT '0',
            is_encount_bike_wash_mileage BOOLEAN NOT NULL DEFAULT 0);
        """)]
    [InlineData(typeof(PlayerMapTable), """
        CREATE TABLE player_map (
            id INTEGER PRIMARY KEY NOT NULL DEFAULT 1,
            division_index INTEGER NOT NULL DEFAULT 1,
            area_id INTEGER NOT NULL DEFAULT 0,
            map_id INTEGER NOT NULL DEFAULT 0,
            stage_id INTEGER NOT NULL DEFAULT 0,
            is_shown_start_story BOOLEAN NOT NULL DEFAULT false,
            is_shown_clear_story BOOLEAN NOT NULL DEFAULT false,
            country_id INTEGER NOT NULL DEFAULT 1);
        """)]
    [InlineData(typeof(PlayerMarathonStoryTable), """
        CREATE TABLE player_marathon_story (
            id INTEGER PRIMARY KEY NOT NULL DEFAULT 1,
            is_logical_deleted BOOLEAN NOT NULL DEFAULT false,
            marathon_id INTEGER NOT NULL DEFAULT 0,
            story_json_path TEXT NOT NULL DEFAULT '0',
            is_shown BOOLEAN NOT NULL DEFAULT 0);
        """)]
    [InlineData(typeof(PlayerMiniGameNutsRecentlyClearHistoryTable), """
        CREATE TABLE player_mini_game_nuts_recently_clear_history (
            id INTEGER PRIMARY KEY NOT NULL DEFAULT 1,
            mini_game_id INTEGER NOT NULL DEFAULT 0,
            stage_id INTEGER NOT NULL DEFAULT 0,
            clear_date LONG NOT NULL DEFAULT 0);
        """)]
    [InlineData(typeof(PlayerRaidDetailTable), """
        CREATE TABLE player_raid_detail (
            id INTEGER PRIMARY KEY NOT NULL DEFAULT 1,
            raid_id INTEGER NOT NULL DEFAULT 0,
            raid_detail_id INTEGER NOT NULL DEFAULT 0,
            is_receive_total_score_rank_reward BOOLEAN NOT NULL DEFAULT 0,
            is_fail_total_score_ranking_user_information BOOLEAN NOT NULL DEFAULT 0);
        """)]
    public void Tables_are_created_as_in_existing_databases(Type mapper, string sql)
    {
        var table = (ISqlTable)Activator.CreateInstance(mapper)!;
        sql = string.Concat(sql.Split('\n', StringSplitOptions.TrimEntries));
        // The first statement of a divided table is that of division 1, so its name needs the
        // suffix, as in player_map_1.
        if (table.DivisionCount > 0) sql = sql.Replace(table.Name, table.Name + "_1");
        // Cutting off the closing ");" leaves a text that ends with the last known column, so the
        // real statement may go on with a comma and more columns.
        Assert.StartsWith(sql[..^2], table.AllStatements.First().CreateSql);    // new columns can follow
    }

    [Fact]
    public void Old_table_definitions_keep_their_odd_spaces_and_capitals()
    {
        // The two spaces after REAL and the capitals of FALSE are part of the expected text, since
        // the comparison is exact.
        Assert.Contains(",bgm_volume REAL  NOT NULL DEFAULT 0", new PlayerOptionTable().Statements(0).CreateSql);
        Assert.Contains(",is_already_show_tutorial BOOLEAN NOT NULL DEFAULT FALSE", new PlayerCollectingTable().Statements(0).CreateSql);
        Assert.Equal(15, new PlayerHideoutLayoutedBackgroundInLocationTable().AllStatements.Count());
    }

    /// <summary>
    /// Rows are read by position, and the game doesn't compare the names of columns: if two
    /// of the same type changed places, the values of all players would, too, without an error.
    /// </summary>
    [Fact]
    public void Columns_keep_their_names_types_and_places_and_new_ones_come_last()
    {
        // Groups the lines by their first word, the name of the table. A lookup keeps the order of
        // the lines within a group, which the comparison by place needs, and gives an empty group
        // for a table it doesn't know.
        var stored = File.ReadLines(Path.Combine(AppContext.BaseDirectory, "Store/stored-columns.txt")).ToLookup(line => line.Split(' ')[0]);
        // Creates every concrete table class, so a new one is covered without being listed here
        // but needs a constructor without parameters. The first two words of a definition are
        // kept: "country_id INTEGER NOT NULL DEFAULT 1" in player_map becomes "player_map
        // country_id INTEGER".
        var declared = (from type in typeof(ISqlTable).Assembly.GetTypes()
                        where type is { IsAbstract: false } && type.IsAssignableTo(typeof(ISqlTable))
                        let table = (ISqlTable)Activator.CreateInstance(type)!
                        from column in table.Columns
                        select $"{table.Name} {string.Join(' ', column.Definition.Split(' ')[..2])}").ToLookup(line => line.Split(' ')[0]);

        // Compares each stored line with the declared one at the same place. A column inserted in
        // the middle shifts the others, so all that follow are reported; a removed last column or
        // a missing table gives null and is reported as well.
        string[] changed = [.. stored.SelectMany(table => table.Where((line, place) => line != declared[table.Key].ElementAtOrDefault(place)))];
        Assert.True(changed.Length == 0, $"""
            Existing games have these columns in another place, or with another name or type:
            {string.Join('\n', changed)}
            Undo the change in content/schema/player.tsv (docs/saved-games.md has the reasons).
            """);
        // The stored lines match by now, so whatever lies beyond their number is new. A new table
        // has no stored lines, and all its columns are listed.
        string[] added = [.. declared.SelectMany(table => table.Skip(stored[table.Key].Count()))];
        Assert.True(added.Length == 0, $"""
            Add the new columns to tests/Data.Tests/Store/stored-columns.txt, below the others of their table:
            {string.Join('\n', added)}
            """);
    }
}
