namespace Ostra;

/// <summary>The scene that a context is for, so that the context alone says where to go.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SceneAttribute(string name) : Attribute
{
    public string Name => name;

    /// <exception cref="InvalidOperationException">The context belongs to no scene in particular.</exception>
    public static string Of<TContext>() where TContext : SceneContextBase =>
        Known<TContext>.Name ?? throw new InvalidOperationException($"{typeof(TContext).Name} says no scene: give its name");

    static class Known<TContext>
    {
        public static readonly string? Name = ((SceneAttribute?)GetCustomAttribute(typeof(TContext), typeof(SceneAttribute),
            inherit: false))?.Name;
    }
}
