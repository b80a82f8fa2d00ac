namespace Engine;

/// <summary>What the display list has to do at a node. For most nodes, that is nothing.</summary>
[Flags]
enum DrawRole : byte
{
    None = 0,
    Visual = 1,
    Tap = 2,
    Fade = 4,
    Clip = 8,
    Sort = 16,
    Camera = 32,
    Mask = 64,
}

static class DrawRoles
{
    public static DrawRole Of(Component component)
    {
        var role = component switch
        {
            Visual => DrawRole.Visual,
            CanvasGroup => DrawRole.Fade,
            ClipBox => DrawRole.Clip,
            Canvas or SortGroup => DrawRole.Sort,
            Camera => DrawRole.Camera,
            SpriteMask => DrawRole.Mask,
            _ => DrawRole.None,
        };
        return component is ITapTarget ? role | DrawRole.Tap : role;
    }
}
