namespace Ostra.Debugging;

/// <summary>A page of the developers' panel.</summary>
public interface IOstraDebugOptions
{
    /// <summary>Whether it is offered in this scene.</summary>
    bool IsEnable(string sceneName);

    /// <summary>Entries that depend on what there is.</summary>
    DynamicOptionContainer GetDynamicOptionContainer();
}

public sealed class DynamicOptionContainer : List<DebugEntry>;
