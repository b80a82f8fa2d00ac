using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>The base of the crew's screens. They show the header and footer, and hide them together with their own content.</summary>
public abstract class CrewSceneStarter<TContext> : OstraSceneStarter<TContext> where TContext : SceneContextBase
{
    const string Music = SoundCatalogue.Bgm.Outgame;

    [States("Show", "Hide")]
    ClipPlayer _sceneTransitionAnimation = null!;

    protected override bool ClearsBus => true;

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter();
    }

    /// <summary>Plays the music of the crew's screens. It doesn't start again when the player moves from one to the next.</summary>
    protected static void PlayCrewMusic() => GoOnWithBgm(Music);

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        HideHeaderAndFooter();
        _sceneTransitionAnimation.Stop();
        await _sceneTransitionAnimation.PlayClosing("Hide", token);
        await base.PrepareUnloadSceneAsync(nextSceneName, token);
    }
}
