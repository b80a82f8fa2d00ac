using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>Where the crew meets: from here the player puts teams together and raises couriers and keepsakes.</summary>
public sealed class CharacterTopSceneStarter : CrewSceneStarter<CharacterTopSceneContext>
{
    CharacterTopRootView _rootView = null!;

    protected override CharacterTopSceneContext CreateDefaultContext() => new(SceneNames.OutGameMap);

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        _rootView.Setup();
        CharacterStore.Instance.Initialize();
        CharacterStore.Instance.InventoryListRegisterAction();
        SupportCardListStore.Instance.Initialize();
        SupportCardListStore.Instance.RegisterActions();
        CharacterTopStore.Instance.Initialize(Context.SourceSceneName);
        FriendStore.Instance.RegisterActions();
        await BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: true, NotificationType.HasNewHideOutRewards);
        GroupLevelStore.Instance.SetUp();
        TutorialStore.Instance.Initialize();
        PlayCrewMusic();
    }
}
