using Ostra.Stores;

namespace Ostra.OutGame.Character;

public sealed class CharacterTopRootView : SimpleRootView;

/// <summary>Where the crew meets: from here the player puts teams together and raises couriers and keepsakes.</summary>
public sealed class CharacterTopSceneStarter : CrewSceneStarter<CharacterTopSceneContext>
{
    CharacterTopRootView _rootView = null!;

    protected override CharacterTopSceneContext CreateDefaultContext() => new();

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        _rootView.Setup();
        CharacterTopStore.Instance.Initialize(Context.SourceSceneName);
        await BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: true, NotificationType.HasNewHideOutRewards);
        GroupLevelStore.Instance.Initialize();
        TutorialStore.Instance.Initialize();
        PlayCrewMusic();
    }
}
