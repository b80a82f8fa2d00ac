using Ostra.Debugging;
using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>This part applies the settings of the developers' page to the room.</summary>
partial class HideoutSceneStarter
{
    protected override void OnUpdate()
    {
        base.OnUpdate();
        var now = RoomSettings.Current;
        var wanted = HideOutDebugOptions.Instance.Room;
        if (wanted == now) return;
        RoomSettings.Current = wanted;
        // The camera reads its settings every time, so only the others need a new room.
        if ((wanted.Slant, wanted.Width, wanted.Height, wanted.XSize, wanted.YSize) != (now.Slant, now.Width, now.Height, now.XSize,
            now.YSize)) Rebuild();
    }

    /// <summary>
    /// Builds the room again from the saved data, with everything that the
    /// player has by now. Does nothing during a visit to another player.
    /// </summary>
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
        _ground.RecreateCells();
        Reload();
    }
}

partial class GridView
{
    /// <summary>Removes all cells, so that they are created with the new shape and number.</summary>
    public void RecreateCells()
    {
        foreach (var cell in _cells.Values) cell.Node.Destroy();
        _cells.Clear();
        _shape = CreateCellMesh();
    }
}
