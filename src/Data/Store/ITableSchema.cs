namespace Ostra.Data;

/// <summary>
/// The declaration of a table, with access to its columns by index. Each accessor handles columns
/// of its own type only: for others, getters return 0, false or null, and setters do nothing.
/// </summary>
public interface ITableSchema
{
    string Name { get; }
    bool IsSingle { get; }
    bool IsBatch { get; }
    bool IsSafe { get; }
    int DivisionCount { get; }
    bool IsLogicalDelete { get; }
    Type RowType { get; }
    IReadOnlyList<ColumnDeclaration> Columns { get; }

    int GetInt(IEntity record, int column);
    long GetLong(IEntity record, int column);
    double GetDouble(IEntity record, int column);
    string? GetString(IEntity record, int column);
    bool GetBool(IEntity record, int column);
    void SetInt(IEntity record, int column, int value);
    void SetLong(IEntity record, int column, long value);
    void SetDouble(IEntity record, int column, double value);
    void SetString(IEntity record, int column, string? value);
    void SetBool(IEntity record, int column, bool value);

    /// <summary>Copies the values of all columns.</summary>
    void Copy(IEntity from, IEntity to);
}
