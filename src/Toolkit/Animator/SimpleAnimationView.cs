namespace Shared.Animator;

/// <summary>Plays one named state at a time and knows whether it has ended.</summary>
public class SimpleAnimationView : Component
{
    protected ClipPlayer? _anim;
    CancellationTokenSource? _cor;
    bool _isCompete;

    /// <summary>The state that this view started last.</summary>
    public string CurrentAnimStateName { get; set; } = "";

    protected override void OnCreate() => _anim ??= Get<ClipPlayer>();

    public void PlayOnce(string stateName, float speed)
    {
        if (ValidateAnimStateName(stateName)) Start(stateName, speed);
    }

    /// <summary>Completes when the state has ended, or has been stopped or replaced.</summary>
    public async Task Play(string stateName, float speed)
    {
        if (!ValidateAnimStateName(stateName)) return;
        Start(stateName, speed);
        var ownRun = _cor;
        await Wait.Until(() => _isCompete || _cor != ownRun, Node.Life);
    }

    public virtual async Task IEPlay(string stateName, float speed, CancellationToken cancellationToken)
    {
        _isCompete = false;
        var state = _anim![stateName]!;
        state.Speed = speed;
        CurrentAnimStateName = stateName;
        _anim.Play(stateName);
        var length = state.Length;
        while (state.Time < length) await Wait.Frame(cancellationToken);
        _isCompete = true;
    }

    public void Stop()
    {
        _isCompete = true;
        _cor?.Cancel();
        _cor = null;
        _anim?.Stop();
    }

    public void ChangeSpeed(float speed)
    {
        if (_anim?[CurrentAnimStateName] is { } state) state.Speed = speed;
    }

    public bool IsFinishedAnim() => _anim?[CurrentAnimStateName] is { Progress: >= 1 };

    public bool ValidateAnimStateName(string? stateName)
    {
        if (FaultOf(stateName) is not { } fault) return true;
        Log.Error(fault, Node);
        return false;
    }

    /// <summary>Returns why a state can't be played, or null if it can.</summary>
    string? FaultOf(string? stateName)
    {
        if (stateName is null or "" or "None") return $"{stateName}: ステート名が空またはnullです (a state without a name)";
        if (_anim is null) return $"{Name}: _animがnullです (nothing to play it)";
        if (_anim[stateName] is null) return $"{Name}: {stateName}アニメーションは設定されてません (no such clip)";
        return null;
    }

    void Start(string stateName, float speed)
    {
        Stop();
        _cor = CancellationTokenSource.CreateLinkedTokenSource(Node.Life);
        var token = _cor.Token;
        Node.Run(() => IEPlay(stateName, speed, token));
    }
}
