namespace Ostra.Debugging;

/// <summary>
/// A page of the developers' panel. A class is all it takes: each public property that can be set is an entry to edit, each public
/// method without arguments a button.
/// </summary>
public abstract class OstraDebugOptions : IOstraDebugOptions
{
    /// <summary>Where the page is offered; empty for everywhere.</summary>
    public virtual IReadOnlyList<string> EnableSceneNames => [];

    public bool IsEnable(string sceneName) => EnableSceneNames.Count == 0 || EnableSceneNames.Contains(sceneName);
    public virtual DynamicOptionContainer GetDynamicOptionContainer() => [];
}
