namespace Ostra.OutGame.Map;

/// <summary>The notice at a button in the drawer of events: a balloon, or only a dot.</summary>
public sealed class EventBadge : Component
{
    Node _balloon = null!, _dot = null!;

    public bool IsSmall
    {
        set
        {
            _balloon.Active = !value;
            _dot.Active = value;
        }
    }
}
