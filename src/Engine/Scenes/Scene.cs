namespace Engine;

/// <summary>A set of topmost nodes that come and go together.</summary>
public sealed class Scene(string name)
{
    public string Name { get; } = name;
    public bool IsLoaded { get; internal set; }
    public IReadOnlyList<Node> Roots => Nodes;
    internal List<Node> Nodes { get; } = [];

    public override string ToString() => Name;
}
