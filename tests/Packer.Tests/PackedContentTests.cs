using System.Numerics;
using Ostra.Data;
using Packer.Art;
using SkiaSharp;

namespace Packer.Tests;

/// <summary>The game's own content, as it stands in this copy of the project.</summary>
public sealed class PackedContentTests : IDisposable
{
    readonly List<string> _faults = [];

    public PackedContentTests()
    {
        Assets.Reset();
        Log.Reset();
        Log.Written += Note;
        PackedContent.Open();
    }

    public void Dispose()
    {
        Log.Written -= Note;
        Assets.Reset();
    }

    void Note(LogLine line)
    {
        if (line.Kind >= LogKind.Warning) _faults.Add(line.Text);
    }

    [Fact]
    public void Everything_can_be_packed_and_every_path_loads()
    {
        foreach (var pack in Assets.Sources.Cast<Pack>())
            foreach (var path in pack.Paths)
                if (pack.Name == "sprites") Assets.LoadAll<Sprite>(path);
                else if (path.StartsWith("Audio/Mixer", StringComparison.Ordinal)) Assets.Load<Mixer>(path);
                else if (path.StartsWith("Audio/", StringComparison.Ordinal)) Assets.Load<Sound>(path);
        Assert.Empty(_faults);
    }

    [Theory]
    [InlineData(Language.English, "ID: {0}\nPassword: {1}")]
    [InlineData(Language.French, null)]
    public void Texts_exist_in_every_language(Language language, string? words)
    {
        var text = LocalizedText.Get("data-migration-popup-my-id-pass", language);
        Assert.Contains('\n', text);
        if (words is not null) Assert.Equal(words, text);
        Assert.Empty(_faults);
    }

    [Theory]
    [InlineData("letters/raffle")]         // nothing but words
    [InlineData("events/raffle-whole")]    // words on a machine
    public void Words_in_pictures_are_in_the_players_language(string path)
    {
        var before = TextTables.Language;
        try
        {
            var english = Draw(Language.English);
            var korean = Draw(Language.Korean);
            var again = Draw(Language.English);
            Assert.Equal(english, again);
            Assert.Equal(english.Length, korean.Length);
            var changed = english.Zip(korean).Count(pixels => pixels.First != pixels.Second) / (float)english.Length;
            Assert.InRange(changed, .02f, path.StartsWith("letters", StringComparison.Ordinal) ? 1 : .25f);
            Assert.Empty(_faults);
        }
        finally
        {
            TextTables.Language = before;
        }

        uint[] Draw(Language language)
        {
            TextTables.Language = language;
            var sprite = Assets.Load<Sprite>(path)!;
            using var bitmap = new SKBitmap((int)sprite.Size.X, (int)sprite.Size.Y);
            using var canvas = new SKCanvas(bitmap);
            canvas.DrawPicture(sprite.Picture);
            return [.. bitmap.Pixels.Select(pixel => (uint)pixel)];
        }
    }

    [Theory]
    [InlineData("Regular", 400)]
    [InlineData("Bold", 700)]
    public void Korean_and_Chinese_letters_look_the_same_in_the_reduced_font_as_in_the_whole_one(string name, int weight)
    {
        using var data = SKData.CreateCopy(Assets.Sources.Cast<Pack>().Single(pack => pack.Name == "fonts").Read($"Font/NotoSansCJK-{name}"));
        using var own = new SKFont(SKTypeface.FromData(data), 100);
        using var whole = new SKFont(SKFontManager.Default.MatchFamily("Noto Sans CJK TC", new SKFontStyle(weight, 5, SKFontStyleSlant.Upright)), 100);
        Assert.InRange(data.Size, 100_000, 4_000_000);
        // The last ones only occur in names.
        foreach (var letter in "아지트基地민윤혁彥")
        {
            Assert.Equal(whole.GetGlyphPath(whole.GetGlyph(letter)).ToSvgPathData(), own.GetGlyphPath(own.GetGlyph(letter)).ToSvgPathData());
            Assert.Equal(whole.MeasureText($"{letter}"), own.MeasureText($"{letter}"));
        }
        Assert.False(own.ContainsGlyph('龘'));   // other letters come from the system's fonts
    }

    [Fact]
    public void Sprites_bring_their_borders_pivots_and_outlines()
    {
        var button = Assets.Load<Sprite>("ui/button-primary-normal")!;
        Assert.Equal(new Edges(74, 34, 34, 48), button.Border);
        Assert.Equal(new Edges(6, 6, 6, 14), button.Edge);
        Assert.True(button.IsHit(Vector2.Zero));
        Assert.False(button.IsHit(new Vector2(-button.Size.X, button.Size.Y) / 200));

        var sofa = Assets.Load<Sprite>("Sprite/HideOut/Furniture_Thumb/furniture_001_01_thumb")!;
        Assert.Equal(new Vector2(40, 40), sofa.Pivot);
        var figure = Assets.Load<Sprite>("couriers/tamsin-figure")!;
        Assert.Equal(new Vector2(180, figure.Size.Y - 438), figure.Pivot);
    }

    /// <summary>Otherwise, players would keep the tables of the day on which they began.</summary>
    [Fact]
    public void A_changed_table_raises_the_version_of_the_master_data()
    {
        MasterDataRegistrar.RegisterMasterTables(RecordStore.Instance);
        var files = ContentFile.All(Checkout.Content);
        var word = files.Single(file => file.Path == "master/outgame/word.tsv");
        Assert.True(VersionOf(files) < VersionOf([.. files.Except([word]), word with { Changed = files.Max(file => file.Changed).AddSeconds(1) }]));

        static int VersionOf(ContentFile[] files) =>
            MasterDataUpdater.Read(new MasterArchive(files, "en").Build("version")).ReadList<VersionInfoEntity>(0)![0].GameVersion;
    }

    /// <summary>Otherwise, nobody gets past the title screen of the new version.</summary>
    [Fact]
    public void A_new_version_of_the_game_finds_its_assets()
    {
        MasterDataRegistrar.RegisterMasterTables(RecordStore.Instance);
        var current = AppVersionCheck.Current;
        AppVersionCheck.Current = "9.9.9";
        try
        {
            var version = MasterDataUpdater.Read(new MasterArchive(ContentFile.All(Checkout.Content), "en").Build("version"));
            Assert.Equal(("9.9.9", "9.9.9"), version.ReadList<ResourceInfoEntity>(0) is [var row] ? (row.AppVersion, row.AndroidResVersion) : default);
        }
        finally
        {
            AppVersionCheck.Current = current;
        }
    }

    /// <summary>If two areas only touch, the background shows through between them at any window size but the picture's own.</summary>
    [Fact]
    public void Pictures_of_places_have_no_seams()
    {
        const float Scale = 1217 / 640f;
        foreach (var file in Directory.GetFiles(Path.Combine(Checkout.Content, "look/places"), "*.svg"))
        {
            using var stream = File.OpenRead(file);
            var (picture, size) = SvgPicture.Read(stream);
            if (size.Width < 640 || size.Height < 1136) continue;
            using var column = new SKBitmap(1, (int)(size.Height * Scale));
            using var canvas = new SKCanvas(column);
            canvas.Clear();
            canvas.Scale(Scale);
            canvas.Translate(-size.Width / 3, 0);
            canvas.DrawPicture(picture);
            var open = column.Pixels.Index().Where(pixel => pixel.Item.Alpha < 255).Select(pixel => pixel.Index / Scale);
            Assert.True(!open.Any(), $"{Path.GetFileName(file)} is transparent at {string.Join(", ", open.Take(3))}");
        }
    }
}
