using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>The room of whoever is visited, with what lies over it. It is set up anew for each host.</summary>
public sealed class TravelRootView : Component
{
    TravelDesigner _designerView = null!;
    SocialTravelRootView _rootView = null!;
    bool _isSetUp;

    public void Setup(SocialUser host)
    {
        HideoutServices.ActionCreator.InitializeHideout((GridCoordinates.XSize, GridCoordinates.YSize), LayoutModel.GroundGroupId);
        if (!_isSetUp)
        {
            _designerView.Setup();
            _rootView.Setup();
            _isSetUp = true;
        }
        _designerView.ShowRoom();
        _rootView.Show(host);
    }
}

/// <summary>Builds another player's room, in which nothing can be changed.</summary>
public sealed class TravelDesigner : RoomView
{
    public void ShowRoom()
    {
        _hideoutCameraOperator.ResetCamera();
        HideoutServices.ActionCreator.LoadLayout(false);
    }

    /// <summary>What others have published can say anything.</summary>
    protected override void OnBroken(Exception failure)
    {
        Log.Warning($"a hideout can't be shown: {failure.Message}");
        Build(LayoutSet.CreateDefault());
    }
}
