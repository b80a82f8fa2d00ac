using Ostra.Debugging;

namespace Ostra;

/// <summary>This part: starts the debug panel.</summary>
partial class OstraApplicationStarter
{
    static partial void StartDebugger() => OstraDebugger.Instance.Start();
}
