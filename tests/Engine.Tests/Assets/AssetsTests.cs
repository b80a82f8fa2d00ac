/*
 * Checks how Assets finds, keeps and forgets assets, and how sprites, sheets and packs survive
 * being written and read. Each test builds its sources, as pack files in a temporary folder or as
 * a TextAssetSource in memory, adds them to the static Assets and loads by path. Assets is reset
 * before and after each test, since its sources and loaded objects would outlive the test. Packs
 * belong to the test that made them and are closed at its end, before Dispose deletes the folder.
 */
using System.Text;
using SkiaSharp;

namespace Engine.Tests;

public sealed class AssetsTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("fernquill").FullName;

    public AssetsTests()
    {
        Assets.Reset();
        // One test counts the log's entries, so the log has to begin empty.
        Log.Reset();
    }

    public void Dispose()
    {
        Assets.Reset();
        Directory.Delete(_folder, recursive: true);
    }

    Pack PackOf(string name, params (string Path, byte[] Data)[] assets)
    {
        var file = Path.Combine(_folder, name);
        // The stream must be closed before the Pack opens the same file, which is why its using
        // ends with this statement.
        using (var stream = File.Create(file)) Pack.Write(stream, assets.Select(a => KeyValuePair.Create(a.Path, a.Data)));
        return new Pack(file);
    }

    static Sprite Square(string name, SKColor color)
    {
        using var recorder = new SKPictureRecorder();
        // Only the upper half of the 10 by 20 picture is painted. The lower half stays
        // transparent, which lets a test tell the first pixel from the last.
        recorder.BeginRecording(SKRect.Create(10, 20)).DrawRect(0, 0, 10, 10, new SKPaint { Color = color });
        return new Sprite(name, new Vector2(10, 20), recorder.EndRecording())
        {
            Pivot = new Vector2(5, 2), Border = new Edges(1, 2, 3, 4), Edge = new Edges(1),
            Outline = [[new(-.05f, 0), new(.05f, 0), new(.05f, .1f), new(-.05f, .1f)]],
        };
    }

    [Fact]
    public void Sources_are_searched_in_order_and_a_path_gives_one_object()
    {
        using var patch = PackOf("patch", ("Story/a", "new"u8.ToArray()));
        // "Storybook" begins with the same letters as the folder "Story" but isn't inside it, so
        // LoadAll must leave it out. "Story/a" is in both packs and counts once, from the pack
        // added first.
        using var full = PackOf("full", ("Story/a", "old"u8.ToArray()), ("Story/b", "b"u8.ToArray()), ("Storybook", "no"u8.ToArray()));
        Assets.AddSource(patch);
        Assets.AddSource(full);

        var first = Assets.Load<string>("Story/a");
        Assert.Equal("new", first);
        Assert.Same(first, Assets.Load<string>("Story/a"));
        Assert.Equal(["new", "b"], Assets.LoadAll<string>("Story"));

        Assets.Unload("Story/a");
        // After Unload the text is read again, so it is equal but another object.
        Assert.NotSame(first, Assets.Load<string>("Story/a"));
    }

    [Fact]
    public void A_restart_removes_sources_that_were_added_since()
    {
        TextAssetSource own = new() { ["Story/a"] = "own", ["Story/b"] = "own" }, other = new() { ["Story/a"] = "other" };
        Assets.Restart([own]);
        var first = Assets.Load<string>("Story/a");
        var added = new TextAssetSource { ["Story/a"] = "added", ["Story/b"] = "added" };
        Assets.AddSource(added, first: true);
        // Only "Story/b" is loaded while the added source is there. After the restart it has to be
        // read again from the first source, while "Story/a", loaded before, is still the same
        // object.
        Assert.Equal("added", Assets.Load<string>("Story/b"));

        Assets.Restart([own]);
        Assert.Same(first, Assets.Load<string>("Story/a"));
        Assert.Equal("own", Assets.Load<string>("Story/b"));
        Assets.Restart([other]);
        Assert.Equal("other", Assets.Load<string>("Story/a"));
        Assert.False(Assets.Has("Story/b"));
    }

    [Fact]
    public async Task A_missing_asset_or_one_of_another_type_is_null_and_logged_once()
    {
        using var pack = PackOf("pack", ("text", "<Node/>"u8.ToArray()));
        Assets.AddSource(pack);
        for (var i = 0; i < 3; i++)
        {
            Assert.Null(Assets.Load<Sprite>("nowhere"));
            Assert.Null(await Assets.LoadAsync<Sprite>("nowhere"));
            Assert.Null(Assets.Load<Sprite>("text"));
            Assert.Empty(Assets.LoadAll<Sprite>("nowhere"));
        }
        // Twelve calls leave three entries, fewer than the four calls of a single round.
        Assert.Equal(3, Log.Recent().Length);
    }

    [Fact]
    public void A_sprite_keeps_its_measures_and_a_sheet_its_order()
    {
        using var pack = PackOf("pack",
            ("pieces/drop", SpriteFile.Write(Square("drop", SKColors.Blue))),
            ("pieces/flame", SpriteFile.Write(Square("flame", SKColors.Red))),
            ("Sprite/Piece", SpriteFile.WriteSheet([("piece_red", "pieces/flame"), ("piece_blue", "pieces/drop")])),
            ("Sprite/One", SpriteFile.WriteAlias("pieces/flame")));
        Assets.AddSource(pack);

        var sheet = Assets.LoadAll<Sprite>("Sprite/Piece");
        Assert.Equal(["piece_red", "piece_blue"], sheet.Select(s => s.Name));
        var one = Assets.Load<Sprite>("Sprite/One")!;
        // An alias is named after its own path and not after the sprite it points to, but it
        // shares that sprite's picture.
        Assert.Equal("One", one.Name);
        Assert.Same(sheet[0].Picture, one.Picture);
        // The body is the size less the Edge of 1 on each side: 10 - 2 = 8 and 20 - 2 = 18.
        Assert.Equal((new Vector2(10, 20), new Vector2(5, 2), new Edges(1, 2, 3, 4), new Vector2(8, 18)), (one.Size, one.Pivot, one.Border, one.BodySize));

        var pixels = Assets.Load<Texture>("Sprite/One")!.Pixels;
        // A pixel takes four bytes with alpha first, so opaque red is 255, 255, 0, 0.
        Assert.Equal([255, 255, 0, 0], pixels[..4]);
        Assert.Equal([0, 0, 0, 0], pixels[^4..]);
        Assert.Equal(pixels, Texture.From(10, 20, pixels).Pixels);
    }

    /// <summary>
    /// The points are in the units of the outline that Square draws, from -.05 to .05 across and
    /// from 0 to .1 upwards.
    /// </summary>
    [Theory]
    [InlineData(0, .05f, true)]
    [InlineData(0, -.01f, false)]
    [InlineData(.06f, .05f, false)]
    [InlineData(0, 0, true)]      // the lower edge belongs to the shape,
    [InlineData(0, .1f, false)]   // the upper one does not
    public void A_sprite_is_only_hit_inside_its_outline(float x, float y, bool hit) => Assert.Equal(hit, Square("s", SKColors.Red).IsHit(new Vector2(x, y)));

    [Fact]
    public void A_truncated_pack_is_refused()
    {
        var file = Path.Combine(_folder, "cut");
        // The file ends after twelve bytes, so the constructor has to throw before anyone can load
        // from it. 7f is the highest value that the ASCII encoding keeps; a higher one would turn
        // into a question mark.
        File.WriteAllBytes(file, Encoding.ASCII.GetBytes("FQPACK2\n\x7f\x7f\x7f\x01"));
        Assert.Throws<InvalidDataException>(() => new Pack(file));
    }
}
