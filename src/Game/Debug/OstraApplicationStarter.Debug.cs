using Ostra.Debugging;

namespace Ostra;

/// <summary>This part: developers get their panel.</summary>
partial class OstraApplicationStarter
{
    static partial void StartDebugger() => OstraDebugger.Instance.Start();
}
