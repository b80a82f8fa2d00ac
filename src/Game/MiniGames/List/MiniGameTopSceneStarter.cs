using Ostra.Stores;
using Shared.Audio;

namespace Ostra.MiniGames;

/// <summary>The list of the mini-games.</summary>
public sealed class MiniGameTopSceneStarter : MiniGameMenuSceneStarter<MiniGameTopSceneContext, MiniGameTopBaseView>
{
    protected override MiniGameTopSceneContext CreateDefaultContext() => new();

    protected override void OnLaunch()
    {
        base.OnLaunch();
        MiniGameMapIconStore.Instance.ShowSelectList();
        GoOnWithBgm(SoundCatalogue.Bgm.Outgame);
    }
}
