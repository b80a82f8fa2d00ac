namespace Shared.Animator;

/// <summary>Waits until the state that plays has reached its end, or another one has taken its place.</summary>
public sealed class WaitForAnimation
{
    StateAnimator _animator;
    int _state, _layer;

    public WaitForAnimation(StateAnimator animator, int layerNo) =>
        (_animator, _layer, _state) = (animator, layerNo, animator.PathHash);

    public void Init(StateAnimator animator, int layerNo, int hash) => (_animator, _layer, _state) = (animator, layerNo, hash);

    public bool KeepWaiting => _layer == 0 && _animator.PathHash == _state && _animator.Progress < 1;

    public Task Ended(CancellationToken cancellationToken = default) => Wait.Until(() => !KeepWaiting, cancellationToken);
}
