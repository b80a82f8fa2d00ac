/*
 * Checks how MasterJsonReader turns a table of the downloaded JSON into entities. Read wraps a
 * fragment in a whole document and returns the rows of one division. In each table the first inner
 * list names the columns, the second gives their types, and the rows follow.
 */
using System.Text;

namespace Ostra.Data.Master;

public sealed class MasterJsonReaderTests : DataTest
{
    public MasterJsonReaderTests() => Restart();

    static List<T>? Read<T>(string table, int division = 0) where T : class, IMasterEntity =>
        new MasterJsonReader(Encoding.UTF8.GetBytes("""{"other":[1],"gameMaster":{""" + table + "}}"), Store).ReadList<T>(division);

    [Fact]
    public void Columns_are_found_by_name_and_read_by_the_type_that_the_download_declares()
    {
        var row = Read<IdleStageRewardDetailEntity>("""
            "idle_stage_reward_detail":[["percent","nobody","item_id","type","amount","id","stage_reward_id","validate_id"],
            ["REAL NOT NULL","TEXT","INTEGER","TEXT","BIGINT","INTEGER","INTEGER","INTEGER"],
            [0.1,"x","7","dropped",5,4294967298,"not a number",null]]
            """)!.Single();
        // 4294967298 is 2^32 + 2, so an INTEGER keeps the low 32 bits and Id becomes 2. The 5
        // under BIGINT and the word under TEXT leave 0 in Amount and Type, as null and unparsable
        // text do elsewhere.
        Assert.Equal((.1f, 7, 0, 0, 2, 0, 0), (row.Percent, row.ItemId, row.Type, row.Amount, row.Id, row.StageRewardId, row.ValidateId));
    }

    [Theory]
    [InlineData("true", true)]
    [InlineData("1", true)]
    [InlineData("0", false)]
    [InlineData("\"true\"", true)]
    [InlineData("\"1\"", false)]   // logged; the column keeps its default value
    [InlineData("[true]", false)]
    public void A_flag_can_be_written_as_a_boolean_a_number_or_a_text(string value, bool flag) =>
        Assert.Equal(flag, Read<RaidBaseEntity>($$""" "raid_base":[["is_maintenance"],["BOOLEAN"],[{{value}}]] """)!.Single().IsMaintenance);

    [Fact]
    public void Each_division_of_a_table_is_read_from_its_own_entry()
    {
        // Division 1 gives null although plain "stage" has a row, because that entry doesn't stand
        // in for it; stage_3 gives null because it ends after the column names.
        const string tables = """ "stage_2":[["id"],["INTEGER"],[5],[6]],"stage":[["id"],["INTEGER"],[1]],"stage_3":[["id"]] """;
        Assert.Equal([5, 6], Read<StageEntity>(tables, 2)!.Select(stage => stage.Id));
        Assert.Null(Read<StageEntity>(tables, 1));
        Assert.Null(Read<StageEntity>(tables, 3));
    }

    [Fact]
    public void A_row_that_is_not_a_list_gets_default_values()
    {
        var row = Read<BankWordEntity>(""" "bank_word":[["id","text"],["INTEGER","TEXT"],7] """)!.Single();
        Assert.Equal((0, "", null), (row.Id, row.Text, row.Keyword));
    }
}
