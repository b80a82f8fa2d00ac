namespace Ostra.OutGame.Map;

/// <summary>The camera and the scroll area of the current map, for everything on it.</summary>
public sealed class MapCameraHolder : Singleton<MapCameraHolder>
{
    public Camera? MapCamera { get; set; }
    public ScrollArea? ScrollArea { get; set; }

    /// <summary>Passes swipes and the mouse wheel on this component on to the map, which scrolls as usual.</summary>
    public static void ForwardDrags(Component component)
    {
        var pointer = component.Node.Get<Pointer>() ?? component.Node.Add<Pointer>();
        Observable.Merge(pointer.BeginDrag, pointer.Drag, pointer.EndDrag, pointer.Wheel).Subscribe(e =>
        {
            if (Instance.ScrollArea is { } area) e.SendTo(area.Node);
        }).AddTo(component);
    }
}
