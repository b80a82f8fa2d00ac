using Ostra.Stores;

namespace Ostra.OutGame.Event.Idle;

/// <summary>The place of a rider on the road. The bike reacts to speed-ups as long as FollowsThrottle is set.</summary>
public abstract class IdleEventCharacterView : Component
{
    protected Vector3 _startAnimationPosition;

    protected static IdleEventModel Ride => IdleEventModel.Instance;
    protected SDBikeCharacterView? Bike { get; private set; }
    protected bool FollowsThrottle { get; set; }

    /// <summary>The number of frames after which the bike reacts to a speed-up.</summary>
    protected int Delay { get; set; }

    /// <param name="name">The name of the template.</param>
    protected SDBikeCharacterView? Spawn(string name, Node parent)
    {
        if (Bike.IsAlive()) Bike.Node.Destroy();
        Bike = ResourceLoader.LoadIdleBikeCharacterTemplate(name)?.Create<SDBikeCharacterView>(parent);
        if (Bike is not { } bike) return null;
        bike.PlayRun();
        Delay = 0;
        FollowsThrottle = true;
        Ride.SpeedState.Subscribe(speed => bike.SetAnimationSpeed(Ride.SpeedLevels[(int)speed.Speed].AnimationSpeedRatio)).AddTo(bike);
        Tween? push = null;
        var target = IdleEventConstants.GetFloat("tap_speed_up_position_x");
        React(Ride.OnSpeedUpStart, bike.ShowSpeedUp);
        React(Ride.OnSpeedUpAccelerate, () => Push(target, "speed_acceleration_time"));
        React(Ride.OnSpeedUpDecelerate, () => Push(0, "speed_deceleration_time"));
        return bike;

        // The time depends on the distance: a bike that is halfway there needs half the time.
        void Push(float to, string time)
        {
            push?.Kill();
            var from = bike.Place.LocalPosition.X;
            var seconds = target > 0 ? MathF.Abs(to - from) / target * IdleEventConstants.GetFloat(time) : 0;
            push = Tween.Value(from, to, seconds, x =>
            {
                if (FollowsThrottle) bike.Place.LocalPosition = bike.Place.LocalPosition with { X = x };
            }).Of(bike.Node);
        }

        void React(Observable<Unit> moment, Action reaction) => moment.Where(_ => FollowsThrottle).Subscribe(_ => After(bike, Delay, () =>
        {
            if (FollowsThrottle) reaction();
        })).AddTo(bike);
    }

    protected static void After(Component owner, int frames, Action action)
    {
        if (frames <= 0) action();
        else owner.Node.Run(async () =>
        {
            await Wait.Frames(frames, owner.Node.Life);
            action();
        });
    }

    /// <summary>Moves the bike to a position, which takes one second.</summary>
    protected static Task MoveAsync(SDBikeCharacterView bike, Vector3 to, Ease ease) =>
        bike.Node.Move(to, 1).Ease(ease).Wait(bike.Node.Life);
}
