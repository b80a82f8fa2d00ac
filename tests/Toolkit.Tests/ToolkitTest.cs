using Shared.Utility;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Shared.Tests;

/// <summary>A fresh engine, no singletons and a fresh data folder for every test.</summary>
public abstract class ToolkitTest : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("fernquill-").FullName;

    protected ToolkitTest()
    {
        Log.ToConsole = false;
        Files.Data = _folder;
        Singletons.ForgetAll();
        Loop.Reset();
    }

    protected static IEnumerable<string> Lines(LogKind kind) => Log.Recent().Where(l => l.Kind == kind).Select(l => l.Text);

    public virtual void Dispose()
    {
        Loop.Reset();
        Singletons.ForgetAll();
        Directory.Delete(_folder, true);
        GC.SuppressFinalize(this);
    }
}
