/*
 * Turns the ride's states and speed changes into the main rider's movement, poses and effects.
 * SetBikeCharacter spawns the bike and ties its subscriptions to it, so they end together with the
 * bike. Each later state starts PlayAsync as a task of its own, so one state can begin while the
 * moves or balloons of another are still awaited. States that place the bike themselves turn
 * FollowsThrottle off, and it comes back on after the entrance and in boost time. A wash spans
 * several states: BeginWash listens for drags, and EndWashAsync closes it once the model reports
 * completion.
 */
using Ostra.Stores;
using static Ostra.IdleCharacterState;

namespace Ostra.OutGame.Event.Idle;

/// <summary>
/// The main rider, who comes in, stops for whatever waits by the road, and is washed there. When the bike shifts up, it does a wheelie and the screen shakes.
/// </summary>
public sealed class IdleEventMainCharacterView : IdleEventCharacterView
{
    Node _screenTransform = null!;
    Vector3 _stopStageEventPosition, _stopBikeWashPosition;
    Camera _worldCamera = null!;
    /// <summary>
    /// Scales all shakes. A wheelie at speed value 2 asks for 2 * .15 + .1 = .4, which becomes .08.
    /// </summary>
    float _shakeStrength = .2f;
    Tween? _shaking;
    bool _isReacting;

    /// <summary>
    /// Returns null if no bike could be spawned. A bike that comes in waits at the start position
    /// until the entrance state moves it.
    /// </summary>
    public SDBikeCharacterView? SetBikeCharacter(string name, bool comesIn)
    {
        if (Spawn(name, Node) is not { } bike) return null;
        if (comesIn) bike.Place.LocalPosition = _startAnimationPosition;
        bike.ShowRunEffect(Ride.SpeedState.CurrentValue.Speed);
        // The current speed is shown above as a plain run effect. Skipping it here keeps a bike
        // that is already fast from doing a wheelie when it appears.
        Ride.SpeedState.Skip(1).Subscribe(speed => ShowSpeed(bike, speed)).AddTo(bike);
        Ride.CharacterState.Skip(1).Subscribe(state => bike.Node.Run(() => PlayAsync(bike, state))).AddTo(bike);
        bike.EventHandler.PublishWillieStartStream.Subscribe(_ => Shake(.4f, (int)Ride.SpeedState.CurrentValue.Speed * .15f + .1f, 35, 90))
            .AddTo(bike);
        bike.EventHandler.PublishWillieEndStream.Subscribe(_ => Shake(.15f, .15f, 20, 60)).AddTo(bike);
        return bike;
    }

    static void ShowSpeed(SDBikeCharacterView bike, IdleBikeSpeedDto speed)
    {
        switch (speed.Change)
        {
            case IdleSpeedChange.Up:
                bike.ShowStartEffect(speed.Speed);
                bike.ShowWillie();
                break;
            case IdleSpeedChange.Down: bike.ShowEndEffect(speed.Speed); break;
            default: bike.ShowRunEffect(speed.Speed); break;
        }
    }

    void Shake(float seconds, float strength, int vibrato, float randomness)
    {
        // Finishes the running shake first, so that the screen is back in place before the next
        // one starts from there.
        _shaking?.Complete();
        _shaking = _screenTransform.Shake(seconds, strength * _shakeStrength, vibrato, randomness);
    }

    async Task PlayAsync(SDBikeCharacterView bike, IdleCharacterStateDto state)
    {
        // Without a course this is false, so the "Attack" clips are used.
        var isStory = state.Course?.Kind == IdleCourseKind.Story;
        switch (state.State)
        {
            case EnterMainCharacterStart:
                FollowsThrottle = false;
                bike.Place.LocalPosition = _startAnimationPosition;
                await MoveAsync(bike, default, Ease.OutQuad);
                FollowsThrottle = true;
                break;
            case StartStopBikeForStageEvent or StartStopBikeWash:
                FollowsThrottle = false;
                if (state.State == StartStopBikeWash) bike.ShowDirt(_worldCamera, splashes: true);
                bike.ShowEmoteBalloonExclamation();
                await Wait.Seconds(1, bike.Node.Life);
                // The move starts after the one-second pause for the exclamation mark. The two
                // kinds of stop differ only in the dirt and in where the bike ends up.
                await MoveAsync(bike, state.State == StartStopBikeWash ? _stopBikeWashPosition : _stopStageEventPosition, Ease.OutQuad);
                break;
            case StopBikeForStageEvent:
                FollowsThrottle = false;
                // Sets the final position outright, so the bike stands in the right place even if
                // the slow approach was not played or not finished.
                bike.Place.LocalPosition = _stopStageEventPosition;
                bike.PlayStop(isStory ? "Default" : "Attack");
                break;
            case EndStopBikeForStageEvent: bike.PlayRunStop(isStory ? "Default" : "Attack"); break;
            case StartBoostTimeEffect: FollowsThrottle = false; break;
            case BoostTime: FollowsThrottle = true; break;
            case StopBikeWash: BeginWash(bike); break;
            case CompleteBikeWash: await EndWashAsync(bike, state); break;
        }
    }

    void BeginWash(SDBikeCharacterView bike)
    {
        FollowsThrottle = false;
        bike.Place.LocalPosition = _stopBikeWashPosition;
        bike.PlayRunStop("Damage");
        bike.PlayFace("Damage");
        bike.ShowDirt(_worldCamera, splashes: false);
        bike.ShowEmoteBalloonSweat();
        bike.OnDragBikeEvent.Subscribe(_ => bike.ShowDirtNext()).AddTo(bike);
        bike.OnDragHeadEvent.Subscribe(_ => bike.Node.Run(() => ReactAsync(bike))).AddTo(bike);
        // Only reports that the wash is done. The sponge phase ends when the model answers with
        // CompleteBikeWash.
        bike.OnCompleteBikeWash.Subscribe(_ => EventBus.Instance.Publish(new IdleBikeWashCompleteAction())).AddTo(bike);
        bike.SetEnable(true);
    }

    async Task EndWashAsync(SDBikeCharacterView bike, IdleCharacterStateDto state)
    {
        bike.HideEmoteBalloon();
        bike.SetEnable(false);
        bike.PlayStop("Smile");
        // Not awaited: the effect starts half a second later, while the text balloon is already
        // up. The reward balloon, in contrast, waits for the text.
        Engine.Later.Call(.5f, bike.ShowWashGoko, bike.Node);
        await bike.ShowTextBalloon(state.BalloonText, state.VoiceName, isBikeWash: true);
        if (state.RewardBalloon is { } present) await bike.ShowRewardBalloonBikeWash(present);
    }

    /// <summary>Plays the rider's reaction to a sponge in the face.</summary>
    async Task ReactAsync(SDBikeCharacterView bike)
    {
        // Drags come in quick succession, so those during a running reaction are dropped. A
        // missing or empty list also ends here, so there is always an entry to draw below.
        if (_isReacting || Ride.WashReactions is not { Count: > 0 } reactions) return;
        _isReacting = true;
        try
        {
            var (line, voice) = reactions[Dice.Effects.Range(0, reactions.Count)];
            bike.PlayStop("Attack");
            bike.PlayTap();
            bike.ShowEmoteBalloonAngry();
            await bike.ShowTextBalloon(line, voice, isBikeWash: true);
            // The wash may have been completed while the balloon was up. The smile of EndWashAsync
            // must then not be replaced.
            if (Ride.CharacterState.CurrentValue.State == StopBikeWash) bike.PlayStop("Damage");
        }
        finally
        {
            // Also runs if the balloon is cancelled or fails, or else all later drags would be
            // ignored.
            _isReacting = false;
        }
    }
}
