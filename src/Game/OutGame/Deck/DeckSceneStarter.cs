using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Deck;

public sealed class DeckRootView : SimpleRootView;

/// <summary>Where the player puts teams together, for a stage or for later.</summary>
public sealed class DeckSceneStarter : OstraSceneStarter<DeckSceneContext>
{
    DeckRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override DeckSceneContext CreateDefaultContext() => new(1, null, null, "");

    protected override void OnLaunch()
    {
        _rootView.Setup();
        DeckStore.Instance.Initialize(Context);
        CharacterStore.Instance.Initialize(Context);
        TutorialStore.Instance.Initialize();
        GoOnWithBgm(SoundCatalogue.Bgm.Outgame);
    }
}
