using Ostra.Stores;

namespace Ostra.OutGame.Character;

public sealed class CharacterDetailRootView : SimpleRootView;

/// <summary>A courier's page. It opens on top of another screen, whose music continues.</summary>
public sealed class CharacterDetailSceneStarter : OstraSceneStarter<CharacterDetailSceneContext>
{
    CharacterDetailRootView _rootView = null!;

    /// <summary>The screen below already reacts when the game is paused or resumed.</summary>
    protected override bool WatchesBackground => false;
    protected override CharacterDetailSceneContext CreateDefaultContext() => new(1) { SourceSceneName = SceneNames.OutGameCharacterTop };

    protected override void OnLaunch()
    {
        _rootView.Setup();
        CharacterDetailStore.Instance.Initialize(Context.SourceSceneName, Context.SelectUniqId);
    }
}
