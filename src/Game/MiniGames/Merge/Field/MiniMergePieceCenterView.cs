namespace Ostra.Merge.InGame;

/// <summary>The centre of a piece. Once it has been above the line for a second, the game is over.</summary>
public sealed class MiniMergePieceCenterView : Component
{
    const string LineTag = "Finish";
    const float MaxSecondsAboveLine = 1;

    CircleCollider _centerCollider = null!;
    float? _secondsLeft;

    public Collider Collider => _centerCollider;

    public void Setup()
    {
        _centerCollider.Entered.Where(other => other.Tag == LineTag).Subscribe(_ => _secondsLeft ??= MaxSecondsAboveLine).AddTo(this);
        _centerCollider.Left.Where(other => other.Tag == LineTag).Subscribe(_ => _secondsLeft = null).AddTo(this);
    }

    protected override void OnUpdate()
    {
        if (_secondsLeft is null || !MergeGameModel.Instance.IsPlaying) return;
        _secondsLeft -= Time.Delta;
        if (_secondsLeft > 0) return;
        _secondsLeft = null;
        EventBus.Instance.Publish(new MergeGameOverMessage());
    }
}
