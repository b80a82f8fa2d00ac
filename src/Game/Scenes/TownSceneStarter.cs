using Shared.Audio;

namespace Ostra;

/// <summary>The base of the pages around the map, with header, footer and the town's music.</summary>
public abstract class TownSceneStarter<TContext> : OstraSceneStarter<TContext> where TContext : SceneContextBase
{
    protected const string TownMusic = SoundCatalogue.Bgm.Outgame, MarketMusic = SoundCatalogue.Bgm.Hideout;

    protected override bool ClearsBus => true;
    protected virtual HeaderDisplayMode Header => HeaderDisplayMode.Normal;

    /// <summary>If null, the current music continues.</summary>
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
