namespace Engine;

/// <summary>Draws everything below as one item among its neighbours; inside, it sorts for itself.</summary>
public sealed class SortGroup : Component
{
    string? _sortLayer;

    public string? SortLayer
    {
        get => _sortLayer;
        set
        {
            _sortLayer = value;
            SortRank = Layers.Order(value);
        }
    }

    public int Order { get; set; }

    internal int SortRank { get; private set; }
}
