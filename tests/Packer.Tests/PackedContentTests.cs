using System.Numerics;
using Ostra.Data;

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
    public void Texts_stand_in_every_language(Language language, string? words)
    {
        var text = LocalizedText.Get("data-migration-popup-my-id-pass", language);
        Assert.Contains('\n', text);
        if (words is not null) Assert.Equal(words, text);
        Assert.Empty(_faults);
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
}
