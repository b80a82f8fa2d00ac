/*
 * Reads and writes the columns of a row object by position or by name, so that callers need not
 * know the row's type. Columns parses the declaration text and thereby fixes the positions. The
 * accessors by name get a position from PositionOf and pass it to the accessors by position, which
 * derived mappers override. Copy goes through the same overrides and picks one by the type of each
 * column.
 */
namespace Ostra.Data;

/// <summary>The base class of the generated mappers, which override the accessors for the column types that they have.</summary>
public abstract class TableMapper(TableDeclaration table, string columns, Type rowType) : ITableSchema
{
    public string Name => table.Name;
    public bool IsSingle => table.IsSingle;
    public bool IsBatch => table.IsBatch;
    public bool IsSafe => table.IsSafe;
    public int DivisionCount => table.DivisionCount;
    public bool IsLogicalDelete => table.IsLogicalDelete;
    public Type RowType => rowType;
    /// <summary>
    /// Parsed on first use and then kept. The order of the lines gives each column its position, so
    /// the overrides must number their columns in the same order.
    /// </summary>
    public IReadOnlyList<ColumnDeclaration> Columns => field ??= ColumnDeclaration.ReadAll(columns);

#nullable disable
    /// <summary>
    /// These defaults answer for types that a mapper has no column of: getters return 0, false or
    /// null, and setters do nothing.
    /// </summary>
    public virtual int GetInt(IEntity record, int column) => 0;
    public virtual long GetLong(IEntity record, int column) => 0;
    public virtual double GetDouble(IEntity record, int column) => 0;
    public virtual string GetString(IEntity record, int column) => null;
    public virtual bool GetBool(IEntity record, int column) => false;
    public virtual void SetInt(IEntity record, int column, int value) { }
    public virtual void SetLong(IEntity record, int column, long value) { }
    public virtual void SetDouble(IEntity record, int column, double value) { }
    public virtual void SetString(IEntity record, int column, string value) { }
    public virtual void SetBool(IEntity record, int column, bool value) { }

    /// <summary>
    /// An unknown name reaches the accessor by position as -1; nothing is thrown here.
    /// </summary>
    public int GetInt(IEntity record, string column) => GetInt(record, PositionOf(column));
    public long GetLong(IEntity record, string column) => GetLong(record, PositionOf(column));
    public double GetDouble(IEntity record, string column) => GetDouble(record, PositionOf(column));
    public string GetString(IEntity record, string column) => GetString(record, PositionOf(column));
    public bool GetBool(IEntity record, string column) => GetBool(record, PositionOf(column));
    public void SetInt(IEntity record, string column, int value) => SetInt(record, PositionOf(column), value);
    public void SetLong(IEntity record, string column, long value) => SetLong(record, PositionOf(column), value);
    public void SetDouble(IEntity record, string column, double value) => SetDouble(record, PositionOf(column), value);
    public void SetString(IEntity record, string column, string value) => SetString(record, PositionOf(column), value);
    public void SetBool(IEntity record, string column, bool value) => SetBool(record, PositionOf(column), value);
#nullable restore

    /// <summary>
    /// Overwrites the columns of an existing object, so references to that object stay valid.
    /// </summary>
    public void Copy(IEntity from, IEntity to)
    {
        for (var column = 0; column < Columns.Count; column++)
        {
            switch (Columns[column].Type)
            {
                case ColumnValueType.Integer: SetInt(to, column, GetInt(from, column)); break;
                case ColumnValueType.Long: SetLong(to, column, GetLong(from, column)); break;
                case ColumnValueType.Real: SetDouble(to, column, GetDouble(from, column)); break;
                case ColumnValueType.Bool: SetBool(to, column, GetBool(from, column)); break;
                // Takes Text, but also Null, the type that ColumnDeclaration gives to unknown type
                // names.
                default: SetString(to, column, GetString(from, column)); break;
            }
        }
    }

    /// <summary>Returns -1 if there is no column of this name.</summary>
    public int PositionOf(string? column)
    {
        // Names must match exactly, including case. The scan starts over at each call, so loops
        // over many rows do better to keep the position.
        var all = Columns;
        for (var position = 0; position < all.Count; position++)
            if (all[position].Name == column) return position;
        return -1;
    }
}
