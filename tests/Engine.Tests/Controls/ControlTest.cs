/*
 * Gives control tests a canvas with a camera, a way to place a control at known coordinates, and
 * gestures made of single input events with a frame after each. The gestures advance the Loop
 * themselves, so time passes during a Drag or Tap.
 */
namespace Engine.Tests;

/// <summary>A base for tests that operate controls as the player does, by pressing and moving on the screen.</summary>
public abstract class ControlTest : TemplateTest
{
    protected readonly Canvas _canvas;

    protected ControlTest()
    {
        var camera = Node.Create("eye").Add<Camera>();
        _canvas = Node.Create("canvas").Add<Canvas>();
        _canvas.Camera = camera;
    }

    protected T Make<T>(string name, float x, float y, float width, float height, Node? parent = null) where T : Component, new()
    {
        // With anchors and pivot at zero, x and y are the distance from the parent's zero corner,
        // and tests on the canvas can use the same numbers for taps.
        var node = Node.Create(name, parent ?? _canvas.Node);
        var box = node.MakeBox();
        box.AnchorMin = Vector2.Zero;
        box.AnchorMax = Vector2.Zero;
        box.Pivot = Vector2.Zero;
        box.Size = new(width, height);
        box.Anchored = new(x, y);
        return node.Add<T>();
    }

    protected static void Drag(Vector2 from, Vector2 to, int frames = 5)
    {
        Input.PressAt(0, from);
        Loop.Step(1 / 60f);
        for (var i = 1; i <= frames; i++)
        {
            Input.MoveTo(0, Vector2.Lerp(from, to, i / (float)frames));
            Loop.Step(1 / 60f);
        }
        Input.ReleaseAt(0, to);
        Loop.Step(1 / 60f);
    }

    /// <summary>
    /// With zero frames the loop in Drag is skipped, so nothing is divided by zero and only the
    /// press and release frames remain.
    /// </summary>
    protected static void Tap(float x, float y) => Drag(new(x, y), new(x, y), 0);
}
