namespace Ostra;

/// <summary>What the pages around the map share: header and footer, and the music of the town.</summary>
public abstract class TownSceneStarter<TContext> : OstraSceneStarter<TContext> where TContext : SceneContextBase
{
    protected const string TownMusic = "Audio/BGM/bgm_outgame", MarketMusic = "Audio/BGM/bgm_hideout";

    protected override bool ClearsBus => true;
    protected virtual HeaderDisplayMode Header => HeaderDisplayMode.Normal;

    /// <summary>None lets go on what is playing.</summary>
    protected virtual string? Music => TownMusic;

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter(Header);
    }

    protected override void OnLaunch()
    {
        SetUp();
        if (Music is { } music) GoOnWithBgm(music);
    }

    protected abstract void SetUp();

    public override Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        HideHeaderAndFooter();
        return base.PrepareUnloadSceneAsync(nextSceneName, token);
    }
}
