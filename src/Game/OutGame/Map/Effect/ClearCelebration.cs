using Shared.Audio;

namespace Ostra.OutGame.Map.Effect;

/// <summary>What the celebrations of regions and events share: they appear, wait for a tap during fireworks, and disappear.</summary>
public abstract class ClearCelebration : Component
{
    protected ClipPlayer _animation = null!;
    protected CommonButton _finishButton = null!;
    protected MapClearFireworksView _fireworksView = null!;
    protected float _fireworksDelay = 1;

    /// <param name="isWait">Whether to wait for a tap. False if another celebration follows at once.</param>
    protected async Task Celebrate(string show, string hide, bool isWait, CancellationToken token)
    {
        if (isWait) Later.Call(_fireworksDelay, _fireworksView.Play, Node);
        await _animation.PlayAsTask(show, token);
        if (isWait) await WaitForFinish(token);
        await _animation.PlayAsTask(hide, token);
    }

    /// <summary>Waits for a tap. Earlier taps don't count.</summary>
    async Task WaitForFinish(CancellationToken token)
    {
        _fireworksView.Play();
        await _finishButton.OnClick.FirstAsync(token);
        _fireworksView.Stop();
    }

    // Called by the clips.
    public void PlayKenClearSE() => PlaySe(SoundCatalogue.Group.Se.Root, SoundCatalogue.Se.Map.MapKenClear);
    public void PlayRegionClearSE() => PlaySe(SoundCatalogue.Group.Se.Gacha1, SoundCatalogue.Se.Map.MapRegionClear);
    public void PlayJapanClearSE() => PlaySe(SoundCatalogue.Group.Se.Root, SoundCatalogue.Se.Map.MapJapanClear);
    public void PlayEventClearSE() => PlaySe(SoundCatalogue.Group.Se.Root, SoundCatalogue.Se.Map.MapCountryClear);

    static void PlaySe(string group, string path) => AudioMixerOperator.Instance.PlayOneShot(group, path, false);
}
