namespace Ostra.Data;

/// <summary>
/// A table's declaration, and its columns by position. An accessor serves the columns of its own type: for any other
/// position a getter gives 0, false or no text, and a setter does nothing.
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

    /// <summary>Gives a row all values of another.</summary>
    void Copy(IEntity from, IEntity to);
}
