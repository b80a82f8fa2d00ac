namespace Ostra.InGame.View;

/// <summary>Marks a cell that a skill will reach, until <see cref="Hide"/> is called.</summary>
public sealed class PieceRangeEffectView : EffectView
{
    public override void Play() => _playSubscription ??= _anim.PlayAsObservable("Show").Subscribe(_ => _anim.Play("Wait")).AddTo(this);

    public void Hide()
    {
        _playSubscription?.Dispose();
        PlayToTheEnd("Hide");
    }
}
