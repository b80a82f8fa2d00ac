using System.Numerics;

namespace Bench;

/// <summary>One step of the physics in a crate with 60 round things, right after something fell among them, so that all are awake.</summary>
public sealed class MergeCrate : ICase
{
    public string Name => "physics step, 60 things";
    public double Budget => 1;

    public Task<double> MeasureAsync()
    {
        Loop.Reset();
        Wall(new(0, -1), new(8, 2));
        Wall(new(-3.68f, 5), new(2, 20));
        Wall(new(3.68f, 5), new(2, 20));
        for (var i = 0; i < 60; i++) Drop(new(i % 7 * .6f - 1.8f, 1 + i * .3f), .17f + i % 5 * .1f);
        Loop.RunFor(6);
        var times = Enumerable.Range(0, 100).Select(i =>
        {
            if (i % 10 == 0) foreach (var body in Scenes.Active.Roots.SelectMany(root => root.All<RigidBody>())) body.Push(new(0, .5f));
            var clock = System.Diagnostics.Stopwatch.StartNew();
            Loop.Step(.02f);
            return clock.Elapsed.TotalMilliseconds;
        }).Order().ToArray();
        Loop.Reset();
        return Task.FromResult(times[times.Length / 2]);
    }

    static void Wall(Vector2 at, Vector2 size)
    {
        var wall = Node.Create("wall");
        wall.Place.Position = new(at, 0);
        wall.Add(new BoxCollider { Size = size });
    }

    static void Drop(Vector2 at, float radius)
    {
        var thing = Node.Create("thing");
        thing.Place.Position = new(at, 0);
        thing.Add(new RigidBody { Kind = BodyKind.Dynamic });
        thing.Add(new CircleCollider { Radius = radius });
    }
}
