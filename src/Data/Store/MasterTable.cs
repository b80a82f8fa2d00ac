using System.Text.Json;

namespace Ostra.Data;

/// <summary>The mapper of a master table, for those who don't know its row type.</summary>
public interface IMasterTable : ITableSchema
{
    /// <summary>Reads the table's array in a download into a list of its rows; nothing when its two head rows are missing.</summary>
    object? ReadRows(ref Utf8JsonReader json, string key);
}

public abstract class MasterTable<T>(TableDeclaration table, string columns) : TableMapper<T>(table, columns), IMasterTable
    where T : class, IMasterEntity, new()
{
    public object? ReadRows(ref Utf8JsonReader json, string key) => MasterRowReader.Read<T>(this, ref json, key);
}
