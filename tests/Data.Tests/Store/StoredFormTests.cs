/*
 * Compares the CREATE TABLE statements that six table classes produce with the SQL written out
 * here. Each case names a class and gives its statement on several lines; the test creates the
 * class by reflection, joins the lines and demands equal text. Since the end is compared as well,
 * a column added to one of these tables fails here until its case is extended.
 */
namespace Ostra.Data.Store;

/// <summary>The databases of players were created with exactly these definitions.</summary>
public sealed class StoredFormTests
{
    /// <summary>
    /// The spelling is uneven, with false beside 0 as the default of a BOOLEAN, and LONG as the
    /// type of clear_date. It is compared letter by letter, so tidying it breaks the match.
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
        // Trims each line and joins them with nothing between, so "player_account (" is followed
        // directly by "id INTEGER". A space that matters must therefore stand inside a line.
        sql = string.Concat(sql.Split('\n', StringSplitOptions.TrimEntries));
        // A table without divisions keeps its plain name. In the others the first statement
        // belongs to division 1, so player_map is expected as player_map_1.
        Assert.Equal(table.DivisionCount == 0 ? sql : sql.Replace(table.Name, table.Name + "_1"), table.AllStatements.First().CreateSql);
    }

    [Fact]
    public void Old_table_definitions_keep_their_odd_spaces_and_capitals()
    {
        // Contains compares case and spaces exactly: a single space after REAL, or a lower-case
        // false below, would fail.
        Assert.Contains(",bgm_volume REAL  NOT NULL DEFAULT 0", new PlayerOptionTable().Statements(0).CreateSql);
        Assert.Contains(",is_already_show_tutorial BOOLEAN NOT NULL DEFAULT FALSE", new PlayerCollectingTable().Statements(0).CreateSql);
        Assert.Equal(15, new PlayerHideoutLayoutedBackgroundInLocationTable().AllStatements.Count());
    }
}
