using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>Whose turn it is to awaken.</summary>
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

/// <summary>What an awakening takes and gives, and the awakening itself.</summary>
public sealed class CharacterAwakeningDetailSceneStarter : CrewSceneStarter<CharacterAwakeningDetailSceneContext>
{
    CharacterAwakeningDetailRootView _rootView = null!;

    /// <summary>Opened on its own it shows the first who can.</summary>
    protected override CharacterAwakeningDetailSceneContext CreateDefaultContext() =>
        new(CharacterAwakeningStore.BuildInventoryList().FirstOrDefault()?.Thumbnail.ItemId ?? 0);

    protected override void OnLaunch()
    {
        _rootView.Setup(Context.CharacterUniqId);
        PlayCrewMusic();
    }
}
