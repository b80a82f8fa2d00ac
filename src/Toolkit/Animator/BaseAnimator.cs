namespace Shared.Animator;

/// <summary>Plays a state and calls back at its end. <see cref="AfterEvent"/> is called when the state in which the animator starts has ended.</summary>
public class BaseAnimator : Component
{
    public StateAnimator? Animator { get; set; }
    public Action? AfterEvent { get; set; }

    protected override void OnCreate()
    {
        Animator ??= Get<StateAnimator>();
        if (Animator is not { } animator) return;
        Node.Run(async () =>
        {
            await Wait.Frame(Node.Life);
            await new WaitForAnimation(animator, 0).Ended(Node.Life);
            AfterEvent?.Invoke();
        });
    }

    public void Play(string StateName, Action? callback = null) => Play(StateName, 0, callback);

    public void Play(string StateName, string LayerName, Action? callback) => Play(StateName, StateAnimator.LayerOf(LayerName), callback);

    /// <summary>Jumps to the middle of the current state, despite the name. Ignores <paramref name="startFrame"/>.</summary>
    public void ResetAnimation(float startFrame) => Animator?.Play(Animator.PathHash, 0, .5f);

    public int GetCurrentNameHash() => Animator?.PathHash ?? 0;

    public void SkipAnimation(string StateName) => SkipAnimation(StateAnimator.Hash(StateName));

    public void SkipAnimation(int StateHash) => Animator?.Play(StateHash, 0, 1);

    /// <summary>Returns the length of the first clip whose name contains this, or 0 if there is none.</summary>
    public float GetAnimLength(string StateName) =>
        Animator?.Clips.FirstOrDefault(clip => clip.Name.Contains(StateName, StringComparison.Ordinal)).Length ?? 0;

    void Play(string stateName, int layer, Action? callback)
    {
        if (Animator is not { } animator) return;
        Node.Run(async () =>
        {
            animator.Play(stateName, layer);
            await Wait.Frame(Node.Life);
            await new WaitForAnimation(animator, 0).Ended(Node.Life);
            callback?.Invoke();
        });
    }
}
