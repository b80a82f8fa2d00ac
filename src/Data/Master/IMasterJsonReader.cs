namespace Ostra.Data;

/// <summary>One downloaded master category.</summary>
public interface IMasterJsonReader
{
    /// <summary>Returns the rows of a table, or null if the download doesn't contain it.</summary>
    List<T>? ReadList<T>(int division) where T : class, IMasterEntity;
}
