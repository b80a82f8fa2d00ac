using Shared.Utility;

namespace Shared.Tests;

/// <summary>An engine's test that begins without singletons.</summary>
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
