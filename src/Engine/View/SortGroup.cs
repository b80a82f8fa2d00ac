namespace Engine;

/// <summary>Draws everything below as one item among its neighbours; inside, it sorts for itself.</summary>
public sealed class SortGroup : Component
{
    public string? SortLayer { get; set { field = value; SortRank = Layers.Order(value); } }
    internal int SortRank { get; private set; }
    public int Order { get; set; }
}
