namespace Ostra.OutGame.Map;

/// <summary>Camera and scroll area of the map that is shown, for everything that stands on it.</summary>
public sealed class MapCameraHolder : Singleton<MapCameraHolder>
{
    public Camera? MapCamera { get; set; }
    public ScrollArea? ScrollArea { get; set; }

    /// <summary>A swipe that begins on this thing, or the wheel over it, moves the map all the same.</summary>
    public static void PassDragsOn(Component thing)
    {
        var pointer = thing.Node.Get<Pointer>() ?? thing.Node.Add<Pointer>();
        Observable.Merge(pointer.BeginDrag, pointer.Drag, pointer.EndDrag, pointer.Wheel).Subscribe(e =>
        {
            if (Instance.ScrollArea is { } area) e.SendTo(area.Node);
        }).AddTo(thing);
    }
}
