/*
 * Gives a test its own small asset store: the constructor empties the static Assets, adds _files
 * as a source and registers this assembly's components, and Dispose empties Assets again. Make
 * puts XML into _files and loads it back as a template to create a node. The components below show
 * their private fields through read-only properties, so that a test can look at what they hold.
 */
namespace Engine.Tests;

/// <summary>A base for tests that contain their own templates.</summary>
public abstract class TemplateTest : EngineTest
{
    readonly TextAssetSource _files = [];

    protected TemplateTest()
    {
        Assets.Reset();
        Assets.AddSource(_files);
        ComponentRegistry.Register(typeof(TemplateTest).Assembly);
    }

    public override void Dispose()
    {
        base.Dispose();
        Assets.Reset();
    }

    protected void File(string path, string text) => _files[path] = text;

    protected Node Make(string xml, Node? parent = null)
    {
        File("Prefab/Test", xml);
        // Calls share one path, so without this a second Make could get the template loaded from
        // the earlier text.
        Assets.Unload("Prefab/Test");
        return Assets.Load<Template>("Prefab/Test")!.Create(parent);
    }

    protected static Node Board(float width, float height)
    {
        var board = Node.Create("board");
        board.MakeBox().Size = new(width, height);
        return board;
    }
}

/// <summary>Shows a text whose letters are ten units wide.</summary>
public class Words : Component, IShowsText, IContentSize
{
    public string Value { get; set; } = "";
    public float ContentWidth => Value.Length * 10;
    public float ContentHeight(float width) => 20;
}

[Needs(typeof(Words))]
public class Knob : Component
{
    protected Words _view = null!;
    public Words View => _view;
    public int Level { get; private set; }
    public string? Told { get; private set; }
    /// <summary>
    /// Appending to null gives just the new text, so "a" and then "b" leave "ab".
    /// </summary>
    void Tell(string what) => Told += what;
    void Raise() => Level++;
}

public sealed class GiftList : Component
{
    Template _row = null!;
    public Template Row => _row;
}

public sealed class GiftPanel : Component
{
    readonly float _speed = 1;
    Words _title = null!;
    Words? _hint;
    Knob _close = null!;
    Knob[] _knobs = null!;
    Box _area = null!;
    [States("Show", "Hide")] ClipPlayer _transition = null!;
    CanvasGroup _group = null!;
    public List<string> Order { get; } = [];

    public float Speed => _speed;
    public Words Title => _title;
    public Words? Hint => _hint;
    public Knob Close => _close;
    public Knob[] Knobs => _knobs;
    public Box Area => _area;
    public ClipPlayer Transition => _transition;
    public CanvasGroup Group => _group;

    /// <summary>
    /// Reads _title, so the entry shows that the field was filled before this hook ran.
    /// </summary>
    protected internal override void OnCreate() => Order.Add($"created with {_title.Value}");
}
