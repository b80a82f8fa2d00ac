namespace Ostra.OutGame.Map;

/// <summary>What a key in the tray of the town says: a balloon, or only that it has something to say.</summary>
public sealed class TownCall : Component
{
    Node _balloon = null!, _dot = null!;

    public bool IsSmall
    {
        set => (_balloon.Active, _dot.Active) = (!value, value);
    }
}
