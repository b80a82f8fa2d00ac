using Shared.Utility;

namespace Shared.Tests;

/// <summary>A base for tests of the engine that begin without singletons.</summary>
public abstract class ToolkitTest : EngineTest
{
    protected ToolkitTest() => Singletons.ForgetAll();

    public override void Dispose()
    {
        base.Dispose();
        Singletons.ForgetAll();
        GC.SuppressFinalize(this);
    }
}
