using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UserProfile.View;

/// <summary>The page of a profile. Popups that were open below it come back when it is left.</summary>
public sealed class UserProfileMainView : SimpleRootView
{
    Node _camera = null!;
    UserProfileOtherUserStatusView _userProfileOtherUserStatusView = null!;
    UserProfileCloseupCharaView _userProfileCloseupCharaView = null!;
    CommonButton _backButton = null!;
    [States(ProfileAnimationModel.ShowAnimationKey, ProfileAnimationModel.HideAnimationKey)]
    ClipPlayer[] _displayAnimations = [];
    int _popupGroup = -1;

    public async Task SetupAsync()
    {
        ProfileAnimationModel.Instance.SetAnimations(_displayAnimations);
        Setup();
        await LoadingScreen.Instance.HideAsync(Node.Life, LoadingScreenKind.Indicator);
        PopupProvider.Instance.InvisualizePopupGroup(out _popupGroup);
        _camera.Active = true;
        _userProfileOtherUserStatusView.OnSetDetailPopupActive.Subscribe(isOpen => _userProfileCloseupCharaView.SetSdCharaActive(!isOpen))
            .AddTo(this);
        _userProfileOtherUserStatusView.OnLeave.Subscribe(_ => Leave()).AddTo(this);
        _backButton.Setup(SoundCatalogue.Se.Close);
        _backButton.OnClickOnce.Subscribe(_ => Node.Run(CloseAsync)).AddTo(this);
    }

    public Task SetUisActiveAnimations(bool isActive, CancellationToken cancellation) =>
        ProfileAnimationModel.Instance.PlayDisplayAnimations(isActive, cancellation);

    async Task CloseAsync()
    {
        await SetUisActiveAnimations(isActive: false, Node.Life);
        Leave();
    }

    void Leave()
    {
        PopupProvider.Instance.VisualizeCurrentPopupGroup(_popupGroup);
        RestoreFrame();
        SceneNavigator.RemoveSceneIfLoaded(SceneNames.OutGameUserProfile);
    }

    /// <summary>Restores the header and footer as they were before.</summary>
    public static void RestoreFrame()
    {
        EventBus.Instance.Publish(new RestoreFooterCameraDepthAction());
        EventBus.Instance.Publish(new RestoreHeaderDisplayModeAction());
    }
}

/// <summary>Shows the player's own profile data, or another player's.</summary>
public sealed class UserProfileStatusRootView : SimpleViewBase
{
    UserProfilePlayerStatusView _userProfilePlayerStatusView = null!;
    UserProfileOtherUserStatusView _userProfileOtherUserStatusView = null!;

    public override void Setup()
    {
        var store = UserProfileStore.Instance;
        _userProfilePlayerStatusView.Node.Active = store.IsOwnProfile;
        _userProfileOtherUserStatusView.Node.Active = !store.IsOwnProfile;
        if (store.IsOwnProfile) _userProfilePlayerStatusView.Setup(store.Profile!);
        else _userProfileOtherUserStatusView.Setup(store.OtherProfile!);
    }
}
