namespace Window.Tests;

/// <summary>A new player's.</summary>
public sealed class DataFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("fernquill-").FullName;

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
