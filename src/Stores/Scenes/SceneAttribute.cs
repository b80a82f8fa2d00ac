namespace Ostra;

/// <summary>Names the scene to which a context belongs, so that the context alone is enough to open it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SceneAttribute(string name) : Attribute
{
    public string Name => name;

    /// <exception cref="InvalidOperationException">The context doesn't belong to one particular scene.</exception>
    public static string Of<TContext>() where TContext : SceneContextBase =>
        Known<TContext>.Name ?? throw new InvalidOperationException($"{typeof(TContext).Name} has no SceneAttribute: pass the scene's name");

    static class Known<TContext>
    {
        public static readonly string? Name = ((SceneAttribute?)GetCustomAttribute(typeof(TContext), typeof(SceneAttribute),
            inherit: false))?.Name;
    }
}
