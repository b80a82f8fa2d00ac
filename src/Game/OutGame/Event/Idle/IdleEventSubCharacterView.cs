using Ostra.Stores;
using Shared.Audio;
using static Ostra.IdleCharacterState;

namespace Ostra.OutGame.Event.Idle;

/// <summary>
/// The companion, who joins for a while in the lane behind, with a present or to boost
/// the ride. Plays what the ride's state asks for, and reports when that is done.
/// </summary>
public sealed class IdleEventSubCharacterView : IdleEventCharacterView
{
    const float DashPositionX = -1.2f;

    Vector3 _stayDefaultPosition, _stayBoostTimePosition;
    Node _position01 = null!, _position02 = null!;
    Tween? _move, _dash;
    bool _isExiting, _isInBoost;

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    /// <param name="hasBike">False if the companion comes in something larger than a bike.</param>
    public SDBikeCharacterView? SetBikeCharacter(string name, bool hasBike)
    {
        if (Spawn(name, hasBike ? _position01 : _position02) is not { } bike) return null;
        _isExiting = false;
        _isInBoost = false;
        FollowsThrottle = false;
        _move = _dash = null;
        bike.Place.LocalPosition = _startAnimationPosition;
        if (!hasBike) bike.PlayFace("Attack");
        bike.ShowRunEffect(Ride.SpeedState.CurrentValue.Speed);
        Ride.SpeedState.Skip(1).Subscribe(speed =>
        {
            var delay = Ride.CharacterState.CurrentValue.State == BoostTime ? Delay : 10;
            After(bike, delay, () => ShowSpeed(bike, speed));
        }).AddTo(bike);
        Ride.CharacterState.Subscribe(state => bike.Node.Run(() => PlayAsync(bike, state))).AddTo(bike);
        // Vary the companion's reaction time.
        Ride.SpeedState.Skip(1).Select(_ => Unit.Default).Merge(Ride.OnSpeedUpStart).Subscribe(_ => Delay = Dice.Effects.Range(5, 10))
            .AddTo(bike);
        bike.OnClickEvent.Take(1).Subscribe(_ =>
        {
            AudioMixerOperator.PlaySe(SoundCatalogue.Se.Charatap);
            Publish(new IdlePresentItemAcquireAction());
        }).AddTo(bike);
        return bike;
    }

    void ShowSpeed(SDBikeCharacterView bike, IdleBikeSpeedDto speed)
    {
        if (speed.Change == IdleSpeedChange.Down) bike.ShowEndEffect(speed.Speed);
        if (speed.Change != IdleSpeedChange.Up || _isExiting) return;
        bike.ShowStartEffect(speed.Speed);
        if (_isInBoost) bike.ShowWillie();
        else FallBack(bike);
    }

    /// <summary>
    /// Lets the companion fall behind for a moment, as the main rider is faster. If this happens again meanwhile, it starts from where the companion is.
    /// </summary>
    void FallBack(SDBikeCharacterView bike)
    {
        if (_move is { IsPlaying: true }) return;
        _dash?.Kill();
        _dash = new Sequence().Then(ToX(DashPositionX, .5f).Ease(Ease.OutCubic)).Then(ToX(_stayDefaultPosition.X, 1.5f).Ease(Ease.OutQuad))
            .Of(bike.Node);

        Tween ToX(float x, float seconds) => bike.Node.Move(_stayDefaultPosition with { X = x }, seconds);
    }

    async Task PlayAsync(SDBikeCharacterView bike, IdleCharacterStateDto state)
    {
        switch (state.State)
        {
            case StartStopBikeForStageEvent or StartStopBikeWash:
                await LeaveAsync(bike);
                break;
            case EnterSubCharacterForBoostTimeFromAd:
                if (await RideToAsync(bike, _stayBoostTimePosition)) Publish(new IdleBoostTimeEffectStartAction());
                break;
            case EnterSubCharacterForBoostTimeFromPresent:
                await bike.TapRewardBalloon(state.RewardBalloon);
                if (await RideToAsync(bike, _stayBoostTimePosition)) Publish(new IdleBoostTimeEffectStartAction());
                break;
            case StartBoostTimeEffect:
                FollowsThrottle = false;
                await bike.ShowTextBalloon(state.BalloonText, state.VoiceName, isBikeWash: false);
                Publish(new IdleSpeedLevelUpAction());
                _isInBoost = true;
                break;
            case BoostTime:
                FollowsThrottle = true;
                _isInBoost = true;
                bike.Place.LocalPosition = _stayBoostTimePosition;
                break;
            case EnterSubCharacterForPresentItem:
                if (!await RideToAsync(bike, _stayDefaultPosition) || _isExiting) break;
                bike.ShowRewardBalloon();
                Publish(new IdleCharacterStateAction(WaitSubCharacterForPresentItem));
                break;
            case ExitSubCharacterFromPresentItem:
                await LeaveAsync(bike, async () =>
                {
                    await bike.TapRewardBalloon(state.RewardBalloon);
                    await bike.ShowTextBalloon(state.BalloonText, state.VoiceName, isBikeWash: false);
                });
                break;
            case EndBoostTimeEffect:
                await LeaveAsync(bike, () => bike.ShowTextBalloon(state.BalloonText, state.VoiceName, isBikeWash: false));
                break;
            case Exit: await LeaveAsync(bike); break;
        }
    }

    /// <returns>False if another move has begun meanwhile.</returns>
    async Task<bool> RideToAsync(SDBikeCharacterView bike, Vector3 place, Ease ease = Ease.OutQuad)
    {
        _move?.Kill();
        _dash?.Kill();
        var move = _move = bike.Node.Move(place, 1).Ease(ease);
        await move.Wait(bike.Node.Life);
        return _move == move;
    }

    /// <summary>Runs <paramref name="before"/>, then lets the companion leave. Further calls are ignored.</summary>
    async Task LeaveAsync(SDBikeCharacterView bike, Func<Task>? before = null)
    {
        if (_isExiting) return;
        _isExiting = true;
        _isInBoost = false;
        FollowsThrottle = false;
        if (before is not null) await before();
        await RideToAsync(bike, _startAnimationPosition, Ease.InQuad);
        bike.Node.Destroy();
        Publish(new IdleCharacterStateResetAction());
    }
}
