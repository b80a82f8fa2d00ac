using Ostra.Debugging;
using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>This part applies the settings of the developers' page to the room.</summary>
partial class HideoutSceneStarter
{
    protected override void OnUpdate()
    {
        base.OnUpdate();
        var (now, wanted) = (RoomSettings.Current, HideOutDebugOptions.Instance.Room);
        if (wanted == now) return;
        RoomSettings.Current = wanted;
        // The camera looks at its numbers each time.
        if ((wanted.Slant, wanted.Width, wanted.Height, wanted.XSize, wanted.YSize) != (now.Slant, now.Width, now.Height, now.XSize,
            now.YSize)) Rebuild();
    }

    /// <summary>The room as it is stored, with everything that the player has by now. A visit elsewhere comes first.</summary>
    public void Rebuild()
    {
        if (HideoutServices.IsAtHome) _rootView.Rebuild();
    }
}

partial class RootView
{
    public void Rebuild() => _designerView.Rebuild();
}

partial class Designer
{
    public void Rebuild()
    {
        _editor.ClearAll();
        HideoutServices.ActionCreator.InitializeHideout((GridCoordinates.XSize, GridCoordinates.YSize), LayoutModel.GroundGroupId);
        _ground.Recut();
        Reload();
    }
}

partial class GridView
{
    /// <summary>Cells of another shape, or another number of them.</summary>
    public void Recut()
    {
        foreach (var cell in _cells.Values) cell.Node.Destroy();
        _cells.Clear();
        _shape = CutCell();
    }
}
