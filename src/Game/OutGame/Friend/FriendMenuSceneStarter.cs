using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Friend;

public sealed class FriendMenuRootView : SimpleRootView;

/// <summary>The friend menu. It unloads the header and footer when it is left.</summary>
public sealed class FriendMenuSceneStarter : OstraSceneStarter<FriendMenuSceneContext>
{
    const string ShowAnimationKey = "Show", HideAnimationKey = "Hide";

    FriendMenuRootView _rootView = null!;
    [States(ShowAnimationKey, HideAnimationKey)]
    ClipPlayer[] _animationUIs = [];

    protected override bool ClearsBus => true;
    protected override FriendMenuSceneContext CreateDefaultContext() => new();

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter();
    }

    protected override void OnLaunch()
    {
        _rootView.Setup();
        GoOnWithBgm(SoundCatalogue.Bgm.Map);
        Node.Run(() => PlayAnimationUisAsync(isActive: true, Node.Life));
    }

    async Task PlayAnimationUisAsync(bool isActive, CancellationToken cancellation)
    {
        await Task.WhenAll(_animationUIs.Select(panel => panel.PlayAsTask(isActive ? ShowAnimationKey : HideAnimationKey, cancellation)));
        if (isActive) TutorialStore.Instance.ShowTutorialIfNew(TutorialType.Friend);
    }

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        HideHeaderAndFooter();
        SceneNavigator.RemoveSceneIfLoaded(SceneNames.OutGameHeader);
        SceneNavigator.RemoveSceneIfLoaded(SceneNames.OutGameFooter);
        await PlayAnimationUisAsync(isActive: false, token);
        await base.PrepareUnloadSceneAsync(nextSceneName, token);
    }
}
