namespace Window.Tests;

/// <summary>A temporary data folder for a new player.</summary>
public sealed class DataFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("fernquill-").FullName;

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
