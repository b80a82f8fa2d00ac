namespace Ostra.Debugging;

/// <summary>A page of the debug panel.</summary>
public interface IOstraDebugOptions
{
    /// <summary>Whether it is offered in this scene.</summary>
    bool IsEnable(string sceneName);

    /// <summary>Returns entries that depend on the current data.</summary>
    DynamicOptionContainer GetDynamicOptionContainer();
}

public sealed class DynamicOptionContainer : List<DebugEntry>;
