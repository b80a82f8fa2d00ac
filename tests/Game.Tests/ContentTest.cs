using Ostra.Desktop;
using Packer;

namespace Ostra.Tests;

/// <summary>Base class for tests that use the real content without running the game.</summary>
public abstract class ContentTest : IDisposable
{
    protected ContentTest()
    {
        Log.ToConsole = false;
        Loop.Reset();
        TextTables.Language = Language.English;
        PackedContent.Open();
        GameParts.RegisterComponents();
    }

    public void Dispose()
    {
        Loop.Reset();
        GC.SuppressFinalize(this);
    }
}
