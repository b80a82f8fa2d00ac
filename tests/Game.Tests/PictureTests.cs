using Packer;
using SkiaSharp;

namespace Ostra.Tests;

/// <summary>What is seen: films that fill the screen, and words on pictures in every language.</summary>
public sealed class PictureTests : ContentTest
{
    const string Film = "Film";

    /// <summary>Their scenery moves and grows, and its edges have to stay outside.</summary>
    [Fact]
    public void Films_fill_the_screen_from_beginning_to_end()
    {
        const int Width = 40, Height = 71;
        var bare = SKColors.Magenta;
        var eye = Node.Create("eye").Add<Camera>();
        eye.Clear = Styles.Color("#ff00ff");
        var screen = Node.Create("screen").Add<Canvas>();
        screen.Camera = eye;
        var file = Path.GetTempFileName();
        var faults = new List<string>();
        foreach (var path in Template.AllPaths.Where(path => path.StartsWith("Movie/", StringComparison.Ordinal)))
        {
            var film = Assets.Load<Template>(path)!.Create(screen.Node);
            var player = film.All<ClipPlayer>().First(player => player[Film] is not null);
            player.Play(Film);
            for (var time = .1f; time < player[Film]!.Length; time += .1f)
            {
                Loop.RunFor(.1f);
                Display.Save(file, Width, Height);
                using var picture = SKBitmap.Decode(file);
                if (picture.Pixels.Index().Any(pixel => pixel.Item == bare)) faults.Add($"{path} leaves an edge open at {time:0.0} s");
            }
            film.Destroy();
        }
        File.Delete(file);
        Assert.Empty(faults);
    }

    /// <summary>Pictures are painted on several threads, each when it is seen first.</summary>
    [Fact]
    public void Words_of_pictures_are_written_in_the_same_hand_and_several_pictures_at_once()
    {
        var before = Tables.Language;
        Tables.Language = Language.French;
        try
        {
            var look = Path.Combine(Checkout.Content, "look");
            foreach (var line in File.ReadLines(Path.Combine(look, "words.tsv")).Skip(1))
                Assert.True(Lettering.For(line.Split('\t')[1], 50) is not null, $"the alphabet lacks a letter of {line.Split('\t')[1]}");
            Sprite[] pictures = [.. Directory.GetFiles(look, "*.svg", SearchOption.AllDirectories).Where(file => File.ReadAllText(file).Contains(" words=\"", StringComparison.Ordinal))
                .Select(file => Assets.Load<Sprite>(Path.ChangeExtension(Path.GetRelativePath(look, file), null).Replace('\\', '/'))!)];
            Parallel.ForEach(pictures, picture => Assert.False(picture.Picture.CullRect.IsEmpty));
        }
        finally
        {
            Tables.Language = before;
        }
    }
}
