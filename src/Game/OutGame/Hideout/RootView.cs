using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>Starts the views of the player's own room in their order.</summary>
public sealed partial class RootView : SimpleRootView
{
    Designer _designerView = null!;

    public override void Setup()
    {
        HideoutServices.ActionCreator.InitializeHideout((GridCoordinates.XSize, GridCoordinates.YSize), LayoutModel.GroundGroupId);
        base.Setup();
        _designerView.Setup();
    }

    public void Arrive() => _designerView.Arrive();
}
