using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>The screen on which the player chooses a courier to awaken.</summary>
public sealed class CharacterAwakeningTopSceneStarter : CrewSceneStarter<CharacterAwakeningTopSceneContext>
{
    CharacterAwakeningTopRootView _rootView = null!;

    protected override CharacterAwakeningTopSceneContext CreateDefaultContext() => new(0);

    protected override void OnLaunch()
    {
        _rootView.Setup(Context.CharacterUniqId);
        PlayCrewMusic();
    }

    protected override void OnLaunched() => TutorialStore.Instance.ShowTutorialIfNew(TutorialType.CharaAwakening);
}

/// <summary>The screen on which the chosen courier is awakened.</summary>
public sealed class CharacterAwakeningDetailSceneStarter : CrewSceneStarter<CharacterAwakeningDetailSceneContext>
{
    CharacterAwakeningDetailRootView _rootView = null!;

    /// <summary>If the scene is started on its own, it shows the first courier who can awaken.</summary>
    protected override CharacterAwakeningDetailSceneContext CreateDefaultContext() =>
        new(CharacterAwakeningStore.BuildInventoryList().FirstOrDefault()?.Thumbnail.ItemId ?? 0);

    protected override void OnLaunch()
    {
        _rootView.Setup(Context.CharacterUniqId);
        PlayCrewMusic();
    }
}
