using Ostra.Stores;

namespace Ostra.OutGame.Event.Idle;

/// <summary>
/// Shows the bike's speed with effects on the whole screen. Effects at the screen's edges show high speed, stops at stages, boost time
/// and bike washes.
/// </summary>
public sealed class IdleEventScreenEffectView : SimpleViewBase
{
    [States("Loop_01", "Loop_02", "Loop_03")]
    ClipPlayer _fullScreenAnimation = null!;
    [States("Loop_02", "Loop_03", "Loop_04", "Loop_05", "Loop_06")]
    ClipPlayer _sideScreenAnimation = null!;
    bool _isBoosted;

    static IdleEventModel Ride => IdleEventModel.Instance;

    public override void Setup()
    {
        if (!Ride.IsOpen) return;
        Ride.SpeedState.Subscribe(_ => ShowLevel()).AddTo(this);
        Ride.CharacterState.Subscribe(state => Follow(state.State, state.Course)).AddTo(this);
    }

    /// <summary>Shows the effects for the current speed. Changes during boost time are only shown after it.</summary>
    void ShowLevel()
    {
        if (_isBoosted) return;
        var level = (int)Ride.SpeedState.CurrentValue.Speed;
        Play(_fullScreenAnimation, level is >= 1 and <= 3 ? $"Loop_0{level}" : "");
        Play(_sideScreenAnimation, level is 2 or 3 ? $"Loop_0{level}" : "");
    }

    void Follow(IdleCharacterState state, IdleCourseDto? stop)
    {
        if (_isBoosted && state != IdleCharacterState.BoostTime)
        {
            _isBoosted = false;
            ShowLevel();
        }
        switch (state)
        {
            case IdleCharacterState.StartStopBikeForStageEvent
                or IdleCharacterState.StopBikeForStageEvent when stop is { Kind: not IdleCourseKind.Story }:
                Play(_sideScreenAnimation, "Loop_04");
                break;
            case IdleCharacterState.BoostTime:
                _isBoosted = true;
                Play(_sideScreenAnimation, "Loop_05");
                break;
            case IdleCharacterState.StartStopBikeWash or IdleCharacterState.StopBikeWash:
                ShowLevel();
                Play(_sideScreenAnimation, "Loop_06");
                break;
            case IdleCharacterState.CompleteBikeWash: Play(_sideScreenAnimation, ""); break;
        }
    }

    static void Play(ClipPlayer animation, string state)
    {
        animation.Node.Active = state.Length > 0;
        if (state.Length > 0 && !animation.IsPlaying(state)) animation.Play(state);
    }
}
