/*
 * Builds a battle screen out of nodes and lets callers animate it. Three cameras draw it in
 * layers: the scenery at the back, the board's pieces and the interface in front. The constructor
 * places everything, Step then runs one frame, and Burst and Popup add load on top for the cases
 * that want it. Interface parts are placed in pixels from the top left of a 640 x 1136 screen, the
 * pieces and sparks in world units.
 */
using System.Numerics;
using SkiaSharp;

namespace Bench.Drawing;

/// <summary>
/// A board in the middle of a battle, with everything around it: about 200 nodes,
/// like the real screen. It is built by code, so that only the drawing is measured.
/// </summary>
public sealed class BattleScene
{
    static readonly string[] Colours = ["drop", "leaf", "star", "flame", "bolt"];
    static readonly string[] Crew = ["tamsin", "mako", "pip", "bram", "juno", "dag"];
    static readonly string[] CrewColours = ["red", "blue", "yellow", "green", "purple", "red"];

    /// <summary>
    /// The nodes that Step scales. The index in this list is also the phase of the breath.
    /// </summary>
    readonly List<Node> _breathing = [];
    readonly Canvas _front;
    double _time;

    public BattleScene()
    {
        // The depths 0, 1 and 2 stack the cameras. The back one alone gets a clear colour here.
        var back = Eye("back", 0, "Default");
        back.Clear = Colour("#0b2530");
        Eye("board", 1, "Puzzle");
        var front = Eye("front", 2, "UI");
        _front = Interface(front, "hud", "UI");

        var scenery = Interface(back, "scenery", "Default").Node;
        Show(scenery, "screens/bg-battle", 0, 0, 640, 1136);
        (string, float, float, float)[] enemies = [("gull-mid", 104, 352, 158), ("crate-crab", 536, 352, 168), ("gull-big", 320, 376, 262)];
        // A picture is as high as it is wide, and its top lies 96% of that above the foot line.
        // The 158 pixel gull at 352 reaches from about 200 to 358, so 4% of it hangs below the
        // line.
        foreach (var (name, x, foot, width) in enemies)
            Breathe(Show(scenery, $"enemies/{name}", x - width / 2, foot - width * .96f, width, width));
        // Eight columns and eight rows of 62 pixels: the cells span 72 to 568 across and 432 to
        // 928 down. The pieces below must match this grid.
        for (var i = 0; i < 64; i++)
            Show(scenery, "pieces/cell", 72 + i % 8 * 62, 432 + i / 8 * 62, 62, 62);

        Pieces = new Picture[64];
        for (var i = 0; i < 64; i++)
        {
            var node = Node.Create("piece");
            node.SetLayer("Puzzle");
            // This is the middle of the cell at a hundred pixels to the unit, from the centre of
            // the screen. The first cell's middle is at pixel 103, 463, which gives (103 - 320) /
            // 100 = -2.17 and (568 - 463) / 100 = 1.05.
            node.Place.LocalPosition = new Vector3(-2.17f + i % 8 * .62f, 1.05f - i / 8 * .62f, 0);
            Pieces[i] = node.Add<Picture>();
            // The pattern never puts one colour next to itself: a step to the right moves the
            // index by 2 of 5 and a step down by 4. Piece 0 is a drop, piece 1 a star and piece 8
            // a bolt.
            Pieces[i].Sprite = Sprite($"pieces/{Colours[(i * 7 + i / 8 * 3) % 5]}");
            Pieces[i].Size = new(.58f);
        }

        var hud = _front.Node;
        Show(hud, "ui/header", 0, 0, 640, 84);
        Show(hud, "ui/card-normal", 18, 14, 98, 78);
        Write(hud, "Moves", 18, 18, 98, 24, 16);
        Moves = Write(hud, "18", 18, 38, 98, 50, 40);
        Write(hud, "48,200", 384, 8, 160, 34, 26, "#fff3d9");
        Write(hud, "7,680 / 12,000", 222, 385, 196, 21, 20, "#fffaf0").Rim = new(4, Colour("#1d2838"));
        for (var i = 0; i < 6; i++)
        {
            var x = 7 + i * 104;
            Breathe(Show(hud, $"couriers/{Crew[i]}-face", x + 9, 991, 88, 88));
            Show(hud, $"ui/crew-{CrewColours[i]}", x, 982, 107, 107);
            Show(hud, "ui/gauge-track", x + 12, 1079, 83, 17);
            // The gauge covers the same rectangle as its track and is filled in part, from .2 for
            // the first courier to .85 for the last.
            var gauge = Show(hud, $"ui/gauge-{CrewColours[i]}", x + 12, 1079, 83, 17).Get<Image>()!;
            gauge.Mode = ImageMode.Filled;
            gauge.Fill = .2f + i * .13f;
        }
    }

    public Picture[] Pieces { get; }
    public Text Moves { get; }

    /// <summary>Runs one frame, in which all characters breathe.</summary>
    public void Step()
    {
        // Time advances by a fixed sixtieth of a second whatever the real frame took, so each run
        // draws the same poses. The height swings between 1 and 1.015, and the scales are set
        // before the loop's step so that this frame shows them.
        _time += 1 / 60.0;
        for (var i = 0; i < _breathing.Count; i++)
            _breathing[i].Place.LocalScale = new Vector3(1, 1.0075f + .0075f * (float)Math.Sin(_time * 2.6 + i), 1);
        Loop.Step(1 / 60f);
    }

    /// <summary>Lets fifteen pieces burst, with twenty sparks each.</summary>
    public Particles[] Burst()
    {
        var emitters = new Particles[15];
        for (var i = 0; i < emitters.Length; i++)
        {
            var node = Node.Create("sparks");
            node.SetLayer("Puzzle");
            // Takes each fourth piece, 0 to 56, so fifteen emitters stay within the 64 pieces.
            node.Place.LocalPosition = Pieces[i * 4].Place.LocalPosition;
            var emitter = node.Add<Particles>();
            emitter.Sprite = Sprite("ui/star-on");
            emitter.Burst = 20;
            emitter.Life = new(.6f, 1);
            emitter.Speed = new(1, 4);
            emitter.Diameter = new(.1f, .35f);
            emitter.Gravity = 6;
            emitter.Spin = 180;
            emitter.StartColor = Colour("#ffe08a");
            emitter.Play();
            emitters[i] = emitter;
        }
        return emitters;
    }

    /// <summary>Shows a popup in front of everything, as a tag on a string.</summary>
    public Node Popup()
    {
        // The dimming is a node beside the panel and not its parent, so it stays still when a
        // caller moves the panel.
        var dim = Show(_front.Node, null, 0, 0, 640, 1136).Get<Image>()!;
        dim.Color = Colour("#0b2530").WithAlpha(.66f);
        var panel = Show(_front.Node, null, 40, 330, 560, 466);
        // The string ends at the panel's top edge, as it starts 620 above it and is 620 high.
        // Being a child, it swings along.
        Show(panel, "ui/popup-string", 240, -620, 80, 620);
        Show(panel, "ui/popup", 0, 0, 560, 466);
        Write(panel, "Ride out?", 0, 66, 560, 40, 32);
        Write(panel, "Road 13: Fish for the bell tower", 0, 140, 560, 30, 21, "#5f6673", bold: false);
        Show(panel, "ui/well", 44, 188, 472, 126);
        Show(panel, "ui/item-stamina", 120, 205, 78, 86);
        Write(panel, "48", 200, 226, 76, 40, 40);
        Write(panel, "47", 310, 220, 80, 50, 50);
        Show(panel, "ui/button-paper-normal", 34, 352, 214, 76);
        Write(panel, "Not yet", 34, 352, 214, 67, 26);
        Show(panel, "ui/button-primary-normal", 262, 348, 264, 82);
        Write(panel, "Ride", 262, 348, 264, 73, 34, "#fff3d9").Rim = new(6, Colour("#9c3714"), 1);
        return panel;
    }

    /// <summary>
    /// Moves the pivot to the feet, so that scaling stretches the character upwards. The anchored
    /// position moves down by half the height to make up for it: a picture 158 high is shifted by
    /// 79 and stays where it was.
    /// </summary>
    void Breathe(Node node)
    {
        node.Box!.Pivot = new(.5f, 0);
        node.Box.Anchored -= new Vector2(0, node.Box.Height / 2);
        _breathing.Add(node);
    }

    static SKColorF Colour(string text) => ColorExtensions.Parse(text);
    /// <summary>
    /// A missing picture stops the benchmark, since a scene without it would be cheaper to draw.
    /// </summary>
    static Sprite Sprite(string name) => Assets.Load<Sprite>(name) ?? throw new FileNotFoundException(name);

    static Camera Eye(string name, int depth, string layer)
    {
        var camera = Node.Create(name).Add<Camera>();
        camera.Depth = depth;
        camera.Layers = LayerMask.Of(layer);
        return camera;
    }

    static Canvas Interface(Camera camera, string name, string layer)
    {
        var canvas = Node.Create(name).Add<Canvas>();
        canvas.Camera = camera;
        canvas.Node.SetLayer(layer);
        return canvas;
    }

    /// <summary>
    /// Turns a rectangle measured from the top left, with y down, into a box whose y goes up. Left
    /// 18, top 14 and a size of 98 x 78 become the anchored position (67, -53), the rectangle's
    /// middle.
    /// </summary>
    static Node Put(Node parent, string name, float left, float top, float width, float height)
    {
        var node = Node.Create(name, parent);
        var box = node.MakeBox();
        box.AnchorMin = new(0, 1);
        box.AnchorMax = new(0, 1);
        box.Size = new(width, height);
        box.Anchored = new(left + width / 2, -top - height / 2);
        return node;
    }

    /// <summary>
    /// Without a sprite the node gets a plain Image, which the popup uses for its dimming and its
    /// panel.
    /// </summary>
    static Node Show(Node parent, string? sprite, float left, float top, float width, float height)
    {
        var node = Put(parent, sprite ?? "area", left, top, width, height);
        var image = node.Add<Image>();
        if (sprite is not null)
            image.Sprite = Sprite(sprite);
        return node;
    }

    static Text Write(Node parent, string words, float left, float top, float width, float height, float px,
        string colour = "#1d2838", bool bold = true)
    {
        var text = Put(parent, words, left, top, width, height).Add<Text>();
        text.Style = new() { Px = px, Bold = bold, Color = Colour(colour) };
        text.Value = words;
        return text;
    }
}
