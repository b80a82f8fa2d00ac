using Ostra.OutGame.UserProfile.View;
using Ostra.Stores;

namespace Ostra.OutGame.UserProfile;

/// <summary>A player's profile, over the screen from which it was opened. The header is hidden meanwhile.</summary>
public sealed class UserProfileSceneStarter : OstraSceneStarter<UserProfileSceneContext>
{
    UserProfileMainView _rootView = null!;

    /// <summary>The profile that is open; null if there is none.</summary>
    public static UserProfileSceneStarter? Instance { get; private set; }

    protected override bool WatchesBackground => false;
    protected override UserProfileSceneContext CreateDefaultContext() => new();

    protected override void OnStart()
    {
        base.OnStart();
        EventBus.Instance.Publish(new SaveHeaderDisplayModeAction());
        EventBus.Instance.Publish(new SetHeaderDisplayModeAction(HeaderDisplayMode.Invisible));
        SceneNavigator.OpenSubScene(new FooterSceneContext(SceneNames.OutGameUserProfile, "Show"));
    }

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        Instance = this;
        await LoadingScreen.Instance.ShowAsync(LoadingScreenKind.Indicator, token);
        EventBus.Instance.Publish(new RefreshMaxTotalPowerAction());
        EmblemStore.Instance.Initialize();
        try
        {
            if (Context.UserId.Length == 0) UserProfileActions.RefreshMyProfile();
            else await UserProfileActions.LoadProfileAsync(Context.UserId, token);
        }
        catch (Exception failure) when (!token.IsCancellationRequested && failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            await TellFailureAsync(failure);
            UserProfileMainView.RestoreFrame();
            SceneNavigator.RemoveSceneIfLoaded(SceneNames.OutGameUserProfile);
            // The player has been told already, so the launch ends here without another popup.
            throw new OperationCanceledException("the profile can't be shown", failure);
        }
        await _rootView.SetupAsync();
        await ProfileAnimationModel.Instance.PlayDisplayAnimations(isActive: true, token);
    }

    async Task TellFailureAsync(Exception failure)
    {
        await LoadingScreen.Instance.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator);
        var message = failure is WrappedException or BackendErrorException
            ? $"{ExceptionTexts.UserProfileFailedInitialize}\n"
                + LocalizedText.Format("user-profile-scene-starter-error-code-label", ErrorCodes.ProfileErrorCode(failure))
            : ExceptionTexts.UnexpectedException;
        var popup = Notices.TellWithClose(PopupTexts.Confirm, message);
        await Wait.Until(() => !popup.IsAlive(), Node.Life);
    }

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        EventBus.Instance.Publish(new PlayFooterAnimationAction("Hide"));
        await _rootView.SetUisActiveAnimations(isActive: false, token);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Instance == this) Instance = null;
    }
}
