namespace Ostra.Debugging;

/// <summary>
/// A page of the debug panel. To add one, just write a class: each public property that
/// can be set becomes a value to edit, each public method without arguments a button.
/// </summary>
public abstract class OstraDebugOptions : IOstraDebugOptions
{
    /// <summary>The scenes in which the page is offered. Empty for all.</summary>
    public virtual IReadOnlyList<string> EnableSceneNames => [];

    public bool IsEnable(string sceneName) => EnableSceneNames.Count == 0 || EnableSceneNames.Contains(sceneName);
    public virtual DynamicOptionContainer GetDynamicOptionContainer() => [];
}
