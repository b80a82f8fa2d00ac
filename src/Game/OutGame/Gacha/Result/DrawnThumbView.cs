using Ostra.OutGame.Event;
using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>An item that was drawn together with others. ShowAsync completes when the next one can follow.</summary>
[Needs(typeof(CanvasGroup))]
public abstract class DrawnThumbView : Component
{
    MarkedClip _showAnimation = null!;
    int _index;

    protected void Cover() => Node.Get<CanvasGroup>()!.Alpha = 0;

    public Task ShowAsync(int index, CancellationToken token)
    {
        _index = index;
        var shined = _showAnimation.PlayAsync(token);
        Node.Get<CanvasGroup>()!.Alpha = 1;
        return shined;
    }

    public void Skip() => _showAnimation.Skip();

    /// <summary>Called by the clip. Each of the first ten items has a sound channel of its own.</summary>
    public void StartAppear() => AudioMixerOperator.Instance.PlayOneShot(
        _index < 10 ? $"SE_Gacha{_index + 1}" : SoundCatalogue.Group.Se.Root, SoundCatalogue.Se.EventgachaOpen, false);
}
