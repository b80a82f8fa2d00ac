using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>A visited room with its controls. `Setup` is called again for each host.</summary>
public sealed class TravelRootView : Component
{
    TravelDesigner _designerView = null!;
    SocialTravelRootView _rootView = null!;
    Template _guestTemplate = null!;
    GuestView? _me;
    bool _isSetUp;

    public void Setup(SocialUser host)
    {
        HideoutServices.ActionCreator.InitializeHideout((GridCoordinates.XSize, GridCoordinates.YSize), LayoutModel.GroundGroupId);
        if (!_isSetUp)
        {
            _designerView.Setup();
            _rootView.Setup();
            _rootView.OnLiked.Subscribe(_ => _me?.ShowHeart()).AddTo(this);
            _isSetUp = true;
        }
        _designerView.ShowRoom();
        _rootView.Show(host);
        WalkIn();
    }

    /// <summary>Shows the player as a guest who walks in.</summary>
    void WalkIn()
    {
        if (_me.IsAlive()) _me.Node.Destroy();
        _me = _guestTemplate.Create<GuestView>(IHideoutSceneContext.Current.LayoutElementRoot);
        if (_me.Dress(StatusAPI.GetThumbnailKey(), AccountAPI.GetNickName())) _me.Node.Run(_me.ComeAsync);
        else _me.Node.Destroy();
    }
}

/// <summary>Builds another player's room, in which nothing can be changed.</summary>
public sealed class TravelDesigner : RoomView
{
    public void ShowRoom()
    {
        HideoutServices.ActionCreator.LoadLayout(false);
        _hideoutCameraOperator.Arrive();
    }

    /// <summary>Shows an empty room instead: published data can contain anything.</summary>
    protected override void OnBroken(Exception failure)
    {
        Log.Warning($"a hideout can't be shown: {failure.Message}");
        Build(LayoutSet.CreateDefault());
    }
}
