namespace Ostra.Data;

/// <summary>The type of a column. 1 to 5 are SQLite's own type codes; Bool and Long exist only in our declarations.</summary>
public enum ColumnValueType { Integer = 1, Real, Text, Blob, Null, Bool, Long }
