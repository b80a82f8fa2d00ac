namespace Ostra.Data;

/// <summary>1 to 5 are SQLite's own types, the others are declared by our tables.</summary>
public enum ColumnValueType { Integer = 1, Real, Text, Blob, Null, Bool, Long }
