namespace Ostra.OutGame.Character;

/// <summary>The screens of the crew: header and footer stand around them, and leave together with what is between.</summary>
public abstract class CrewSceneStarter<TContext> : OstraSceneStarter<TContext> where TContext : SceneContextBase
{
    const string Music = "Audio/BGM/bgm_outgame";

    [States("Show", "Hide")]
    ClipPlayer _sceneTransitionAnimation = null!;

    protected override bool ClearsBus => true;

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter();
    }

    /// <summary>From one of these screens to the next the music goes on.</summary>
    protected static void PlayCrewMusic() => GoOnWithBgm(Music);

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        HideHeaderAndFooter();
        _sceneTransitionAnimation.Stop();
        await _sceneTransitionAnimation.PlayAway("Hide", token);
        await base.PrepareUnloadSceneAsync(nextSceneName, token);
    }
}
