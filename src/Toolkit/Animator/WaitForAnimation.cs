namespace Shared.Animator;

/// <summary>Waits until the state that plays has reached its end, or another one has taken its place.</summary>
public sealed class WaitForAnimation
{
    StateAnimator m_animator;
    int m_lastStateHash;
    int m_layerNo;

    public WaitForAnimation(StateAnimator animator, int layerNo)
    {
        m_animator = animator;
        m_layerNo = layerNo;
        m_lastStateHash = animator.PathHash;
    }

    public void Init(StateAnimator animator, int layerNo, int hash) => (m_animator, m_layerNo, m_lastStateHash) = (animator, layerNo, hash);

    public bool KeepWaiting => m_layerNo == 0 && m_animator.PathHash == m_lastStateHash && m_animator.Progress < 1;

    public Task Ended(CancellationToken cancellationToken = default) => Wait.Until(() => !KeepWaiting, cancellationToken);
}
