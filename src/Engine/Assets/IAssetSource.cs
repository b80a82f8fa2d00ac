namespace Engine;

/// <summary>A place that assets come from, such as a pack or the downloaded bundles.</summary>
public interface IAssetSource
{
    /// <summary>The bytes at exactly this path, or null. May be called from any thread.</summary>
    byte[]? Read(string path);

    bool Has(string path) => Read(path) is not null;

    /// <summary>All paths below a folder, sorted.</summary>
    IEnumerable<string> Below(string folder);
}
