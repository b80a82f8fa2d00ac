[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Engine.Tests;

/// <summary>A fresh engine and a fresh data folder for every test; time passes only when the test says so.</summary>
public abstract class EngineTest : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("fernquill-").FullName;

    protected EngineTest()
    {
        Log.ToConsole = false;
        Files.DataFolder = _folder;
        Loop.Reset();
    }

    protected static IEnumerable<string> Errors => Lines(LogKind.Error);
    protected static IEnumerable<string> Lines(LogKind kind) => Log.Recent().Where(l => l.Kind == kind).Select(l => l.Text);

    public virtual void Dispose()
    {
        Loop.Reset();
        Directory.Delete(_folder, true);
        GC.SuppressFinalize(this);
    }
}
