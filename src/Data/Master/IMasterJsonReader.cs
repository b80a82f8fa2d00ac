namespace Ostra.Data;

/// <summary>One downloaded master category.</summary>
public interface IMasterJsonReader
{
    /// <summary>The table's rows, or nothing when the download lacks it.</summary>
    List<T>? ReadList<T>(int division) where T : class, IMasterEntity;
}
