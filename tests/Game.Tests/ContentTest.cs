using Ostra.Desktop;
using Packer;

namespace Ostra.Tests;

/// <summary>The content as it is, without a game around it.</summary>
public abstract class ContentTest : IDisposable
{
    protected ContentTest()
    {
        Log.ToConsole = false;
        Loop.Reset();
        Tables.Language = Language.English;
        PackedContent.Open();
        GameParts.RegisterComponents();
    }

    public void Dispose()
    {
        Loop.Reset();
        GC.SuppressFinalize(this);
    }
}
