using Ostra.Stores;

namespace Ostra.OutGame.Character;

public sealed class CharacterDetailRootView : SimpleRootView;

/// <summary>A courier's own page, over the screen that opened it, whose music goes on.</summary>
public sealed class CharacterDetailSceneStarter : OstraSceneStarter<CharacterDetailSceneContext>
{
    CharacterDetailRootView _rootView = null!;

    /// <summary>The screen below does.</summary>
    protected override bool WatchesBackground => false;
    protected override CharacterDetailSceneContext CreateDefaultContext() => new(1) { SourceSceneName = SceneNames.OutGameCharacterTop };

    protected override void OnLaunch()
    {
        _rootView.Setup();
        CharacterDetailStore.Instance.Initialize(Context.SourceSceneName, Context.SelectUniqId);
    }
}
