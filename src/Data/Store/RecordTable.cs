namespace Ostra.Data;

/// <summary>The mapper of a table in the player's database, for use without knowing its row type.</summary>
public interface ISqlTable : ITableSchema
{
    IRecord NewEntity();

    /// <summary>One for each physical table: a divided table has several.</summary>
    IEnumerable<TableStatements> AllStatements { get; }

    /// <param name="division">Ignored if the table isn't divided.</param>
    TableStatements Statements(int division);

    int DivisionOf(IRecord record);
}

public abstract class RecordTable<T>(TableDeclaration table, string columns) : TableMapper(table, columns, typeof(T)), ISqlTable
    where T : class, IRecord
{
    readonly TableStatements?[] _statements = new TableStatements?[Math.Max(1, table.DivisionCount)];

    public abstract IRecord NewEntity();

    public IEnumerable<TableStatements> AllStatements => Enumerable.Range(1, _statements.Length).Select(Statements);

    public TableStatements Statements(int division)
    {
        if (DivisionCount == 0) return _statements[0] ??= new(Name, Columns, typeof(T).IsAssignableTo(typeof(IVariantEntity)));
        if (division < 1 || division > DivisionCount)
            throw new ArgumentOutOfRangeException(nameof(division), division, $"{Name} has the divisions 1 to {DivisionCount}");
        return _statements[division - 1] ??= new($"{Name}_{division}", Columns, isVariant: true);
    }

    public int DivisionOf(IRecord record) => DivisionCount > 0 && record is IDividedEntity divided ? divided.DivisionIndex : 0;
}
