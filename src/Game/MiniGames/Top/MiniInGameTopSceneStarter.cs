/*
 * Prepares the stores for the chosen game before the screen plays its intro. The icon store comes
 * first, because its Initialize provides the CurrentPlay that is loaded next and that the view
 * reads later.
 */
using Ostra.Nuts.InGame;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.MiniGames;

/// <summary>The entrance screen of one mini-game.</summary>
public sealed class MiniInGameTopSceneStarter : MiniGameMenuSceneStarter<MiniInGameTopSceneContext, MiniInGameTopBaseView>
{
    protected override MiniInGameTopSceneContext CreateDefaultContext() => new(2);

    protected override void OnLaunch()
    {
        base.OnLaunch();
        var games = MiniGameMapIconStore.Instance;
        games.Initialize(Context.MiniGameId);
        games.CurrentPlay!.Load(GoldPass.IsActive);
        MiniGameMissionStore.Instance.Initialize(Context.MiniGameId);
        MiniGameTopStore.Instance.Initialize(Context.MiniGameId);
        // Without a selected game or a file name, no music is started here.
        if (games.SelectedGame is { BgmFileName.Length: > 0 } game) PlayBgm(SoundCatalogue.Bgm.Root + game.BgmFileName);
    }

    protected override void OnLaunched() => _baseView.PlayIntro();
}
