namespace Engine.Tests;

public sealed class PhysicsTests : EngineTest
{
    static Node Box(float x, float y, float width, float height, bool isTrigger = false)
    {
        var box = Node.Create("box");
        box.Place.Position = new(x, y, 0);
        box.Add(new BoxCollider { Size = new(width, height), IsTrigger = isTrigger });
        return box;
    }

    static (RigidBody Body, CircleCollider Shape) Ball(float x, float y, float radius = .5f, BodyKind kind = BodyKind.Dynamic)
    {
        var ball = Node.Create("ball");
        ball.Place.Position = new(x, y, 3);
        return ((RigidBody)ball.Add(new RigidBody { Kind = kind }), (CircleCollider)ball.Add(new CircleCollider { Radius = radius }));
    }

    [Theory, InlineData(30), InlineData(60), InlineData(144)]
    public void A_ball_comes_to_rest_on_the_ground_at_any_frame_rate(int framesPerSecond)
    {
        Box(0, -1, 20, 2);
        var (ball, _) = Ball(0, 4);
        for (var frame = 0; frame < 5 * framesPerSecond; frame++) Loop.Step(1f / framesPerSecond);
        Assert.Equal(.5f, ball.Place.Position.Y, .02f);
        Assert.Equal(3, ball.Place.Position.Z);
    }

    [Fact]
    public void A_falling_body_moves_smoothly_between_physics_steps()
    {
        var (ball, _) = Ball(0, 0);
        Loop.RunFor(1);
        var speeds = new List<float>();
        for (var i = 0; i < 30; i++)
        {
            var before = ball.Place.Position.Y;
            Loop.Step(1 / 60f);
            speeds.Add(before - ball.Place.Position.Y);
        }
        // It falls a little further in each frame. A step too many or too few would show here.
        Assert.All(speeds.Zip(speeds.Skip(1)), pair => Assert.InRange(pair.Second, pair.First, pair.First * 1.1f));
    }

    [Fact]
    public void Both_colliders_report_a_touch_one_right_after_the_other()
    {
        Box(0, -1, 20, 2);
        var told = new List<string>();
        foreach (var (name, x) in new[] { ("a", -1f), ("b", 1f) })
        {
            var (body, shape) = Ball(x, .5f);
            shape.Node.Name = name;
            shape.Touched.Where(other => other.Name != "box").Subscribe(other => told.Add($"{name} {other.Name}"));
            body.Push(new(-3 * x, 0));
        }
        Loop.RunFor(1);
        Assert.Equal(["a b", "b a"], told.Take(2).Order());
    }

    [Fact]
    public void A_trigger_lets_bodies_through_and_reports_when_they_enter_and_leave()
    {
        var told = new List<string>();
        var line = Box(0, 0, 20, .2f, isTrigger: true).Get<Collider>()!;
        line.Entered.Subscribe(_ => told.Add("in"));
        line.Left.Subscribe(_ => told.Add("out"));
        Ball(0, 2);
        Loop.RunFor(2);
        Assert.Equal(["in", "out"], told);
    }

    [Fact]
    public void A_static_body_falls_from_its_position_once_it_is_dynamic_and_physics_run()
    {
        var (ball, shape) = Ball(0, 3, kind: BodyKind.Static);
        shape.IsTrigger = true;
        Loop.RunFor(.5f);
        ball.Place.Position = new(2, 3, 0);
        Loop.RunFor(.1f);
        shape.IsTrigger = false;
        ball.Kind = BodyKind.Dynamic;
        Physics.Running = false;
        Loop.RunFor(1);
        Assert.Equal(new(2, 3, 0), ball.Place.Position);
        Physics.Running = true;
        Loop.RunFor(.5f);
        Assert.Equal(2, ball.Place.Position.X, .01f);
        Assert.InRange(ball.Place.Position.Y, 1.5f, 2);
    }

    [Fact]
    public void Sixty_balls_of_all_sizes_stay_in_their_crate()
    {
        Box(0, -1, 8, 2);
        Box(-3.68f, 5, 2, 20);
        Box(3.68f, 5, 2, 20);
        var balls = Enumerable.Range(0, 60).Select(i => Ball(i % 7 * .6f - 1.8f, 1 + i * .3f, .17f + i % 5 * .1f).Body).ToList();
        Loop.RunFor(12);
        Assert.All(balls, ball => Assert.True(Math.Abs(ball.Place.Position.X) < 2.68f && ball.Place.Position.Y > 0, $"{ball.Place.Position}"));
        var rest = balls.Select(ball => ball.Place.Position).ToList();
        Loop.RunFor(1);
        Assert.All(balls.Zip(rest), pair => Assert.True((pair.First.Place.Position - pair.Second).Length() < .02f));
    }
}
