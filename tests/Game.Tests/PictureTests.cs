/*
 * Draws templates and pictures without a player and checks them by pixels, positions or data. Most
 * tests create a template, advance Loop so that clips and layout take effect, and measure the
 * outcome. Those that go through many templates collect their faults, destroy each view before the
 * next and assert at the end, so one run names all the culprits. Counters and checks for emptiness
 * make sure that something was really examined. Tests that switch the global text language put it
 * back.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Ostra.Tests.UI;
using Packer;
using SkiaSharp;

namespace Ostra.Tests;

/// <summary>Tests of what is drawn: films, results, and text in every language.</summary>
public sealed partial class PictureTests : ContentTest
{
    const string Film = "Film";

    [Theory, InlineData("D"), InlineData("C"), InlineData("B"), InlineData("A"), InlineData("S")]
    public void A_result_shows_as_many_stars_as_the_map(string rank)
    {
        // Finds the map's picture for the rank: for "S" it is the third column of the row named
        // icon_stagerank_s_58. Single throws unless there is exactly one such row.
        var onMap = File.ReadLines(Path.Combine(Checkout.Content, "look", "sprites.tsv")).Select(line => line.Split('\t'))
            .Single(row => row[1] == $"icon_stagerank_{rank.ToLowerInvariant()}_58")[2];
        var result = Assets.Load<Template>("shared/result-stage")!.Create();
        // The player is recognised by its S_Show clip, whichever rank is played.
        result.All<ClipPlayer>().First(player => player["S_Show"] is not null).Play($"{rank}_Show");
        Loop.RunFor(1);
        // Turns the number of lit stars into a picture name, so three stars give "ui/result-3",
        // and compares it with the one on the map.
        Assert.Equal(onMap, $"ui/result-{result.All<Image>().Count(image => image.Sprite?.Name == "star-on")}");
    }

    /// <summary>The backgrounds of films move and zoom. Their edges must never come into view.</summary>
    [Fact]
    public void Films_fill_the_screen_from_beginning_to_end()
    {
        const int Width = 40;
        // The camera clears to the same magenta, so a pixel of exactly this colour is one that the
        // film left uncovered.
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
            // Looks at the film every tenth of a second, in step with the loop. A film of 5
            // seconds gives about 49 pictures, and its very end isn't among them.
            for (var time = .1f; time < player[Film]!.Length; time += .1f)
            {
                Loop.RunFor(.1f);
                Display.Save(file, Width);
                using var picture = SKBitmap.Decode(file);
                if (picture.Pixels.Index().Any(pixel => pixel.Item == bare)) faults.Add($"{path} doesn't fill the screen at {time:0.0} s");
            }
            // A film left standing would cover the gaps of the next one.
            film.Destroy();
        }
        File.Delete(file);
        Assert.Empty(faults);
    }

    /// <summary>Portraits are cut off at the waist. The panel has to cover that edge even while both slide in.</summary>
    [Fact]
    public void The_result_panel_always_hides_where_portraits_are_cut_off()
    {
        // The edge of a portrait may stand this far above the panel before it counts as a fault.
        const float Outline = 6;
        var screen = Node.Create("screen").Add<Canvas>();
        screen.Camera = Node.Create("eye").Add<Camera>();
        var faults = new List<string>();
        var seen = 0;
        foreach (var path in Template.AllPaths.Where(path => path.Contains("/InGame/UI/", StringComparison.Ordinal)))
        {
            var view = Assets.Load<Template>(path)!.Create(screen.Node);
            // Templates without one of these nodes show no portraits and are passed over. Where
            // there are some, a missing panel makes First throw.
            Node[] crew = [.. Below(view).Where(node => node.Name is "hero" or "left-hero" or "right-hero")];
            if (crew.Length > 0)
            {
                var panel = Below(view).First(node => node.Name == "panel");
                view.Get<ClipPlayer>()!.Play("Show");
                for (var frame = 0; frame < 60; frame++)
                {
                    Loop.Step(1 / 60f);
                    // Fully transparent couriers can't show an edge. One without a CanvasGroup
                    // counts as visible.
                    foreach (var courier in crew.Where(courier => courier.Get<CanvasGroup>() is not { Alpha: 0 }))
                    {
                        var end = HeightOf(courier, 0);
                        // A parent with a ClipBox cuts the portrait at its own lower edge, so the
                        // higher of the two edges is the visible one: 100 and 140 give 140.
                        if (courier.Parent!.Get<ClipBox>() is not null) end = Math.Max(end, HeightOf(courier.Parent, 0));
                        // Skips edges below the screen and portraits of which nothing is left
                        // above the cut.
                        if (end < 0 || HeightOf(courier, 1) <= end) continue;
                        seen++;
                        // With the panel's top at 300, an edge at 305 passes and one at 310 is
                        // reported as 10 above.
                        var excess = end - HeightOf(panel, 1);
                        if (excess > Outline) faults.Add($"{path}: {courier.Name} ends {excess:0} above the panel in frame {frame}");
                    }
                }
            }
            view.Destroy();
            Loop.Step(0);
        }
        Assert.True(seen > 0);
        Assert.Empty(faults);
    }

    /// <summary>
    /// Goes depth first, each child before its own descendants. The node itself isn't included.
    /// </summary>
    static IEnumerable<Node> Below(Node node) => node.Children.SelectMany(child => Below(child).Prepend(child));

    /// <summary>The height on the screen of a point of the node, from its lower edge (0) to its upper one (1).</summary>
    static float HeightOf(Node node, float part) => node.Box!.PointOnScreen(new(.5f, part)).Y;

    /// <summary>
    /// Matched against the names of nodes, not their texts, so it works the same in each language.
    /// </summary>
    [GeneratedRegex("Cost|Coin|Dia|Currency")]
    private static partial Regex Money();

    /// <summary>Players can save up large amounts over the years, and French texts are long.</summary>
    [Fact]
    public void Amounts_with_seven_digits_overlap_no_other_text()
    {
        var before = TextTables.Language;
        var screen = Node.Create("screen").Add<Canvas>();
        screen.Camera = Node.Create("eye").Add<Camera>();
        var faults = new List<string>();
        var seen = 0;
        foreach (var language in Enum.GetValues<Language>())
        {
            TextTables.Language = language;
            foreach (var path in Template.AllPaths.Where(path => path.StartsWith("Prefab/", StringComparison.Ordinal)))
            {
                // Skips what doesn't load as a template and templates that belong to the world
                // instead of the canvas.
                if (Assets.Load<Template>(path) is not { IsInWorld: false } template) continue;
                var view = template.Create(screen.Node);
                Loop.Step(0);
                // Overlaps that exist with the original amounts are noted first, as only those
                // caused by the larger numbers are faults.
                var asDrawn = Collisions(view);
                // Only texts that already show a digit are replaced, so captions with a matching
                // name stay as they are.
                foreach (var sum in view.All<Text>().Where(text => Money().IsMatch(text.Node.Name) && text.Value.Any(char.IsAsciiDigit)))
                {
                    sum.Value = "8,888,888";
                    seen++;
                }
                // A step without time lays the new texts out before they are measured.
                Loop.Step(0);
                faults.AddRange(Collisions(view).Except(asDrawn).Select(pair => $"{language}, {path}: {pair}"));
                view.Destroy();
                Loop.Step(0);
            }
        }
        // Put back before the asserts, so that a failed one doesn't leave later tests in another
        // language.
        TextTables.Language = before;
        Assert.True(seen > 0);
        Assert.Empty(faults);
    }

    /// <summary>Pairs of texts that overlap.</summary>
    static HashSet<string> Collisions(Node root)
    {
        // Texts may share a strip up to this wide or high without counting as overlapping.
        const float Touch = 3;
        var texts = root.All<Text>().Where(text => text.Node.IsActive && text.Value.Length > 0)
            .Select(text => (text.Node.Name, Place: OverlappingTexts.OnScreen(text.Node, text.CoveredArea))).ToArray();
        // Takes each pair once, by pairing a text only with later ones. The common area runs from
        // the larger minimum to the smaller maximum: 0 to 100 and 90 to 150 share 10. It is
        // negative when they are apart, and both directions have to exceed Touch.
        return [.. from one in texts.Index() from other in texts.Skip(one.Index + 1)
                   let common = Vector2.Min(one.Item.Place.Max, other.Place.Max) - Vector2.Max(one.Item.Place.Min, other.Place.Min)
                   where common.X > Touch && common.Y > Touch select $"{one.Item.Name} and {other.Name}"];
    }

    /// <summary>Each picture is drawn when it is first needed, on any of several threads.</summary>
    [Fact]
    public void Pictures_with_lettering_have_every_letter_and_can_be_drawn_on_several_threads()
    {
        var before = TextTables.Language;
        TextTables.Language = Language.French;
        try
        {
            var look = Path.Combine(Checkout.Content, "look");
            // The first line holds the headings. For returns null if a letter is missing.
            foreach (var line in File.ReadLines(Path.Combine(look, "words.tsv")).Skip(1))
                Assert.True(Lettering.For(line.Split('\t')[1], 50) is not null, $"the alphabet lacks a letter of {line.Split('\t')[1]}");
            // The sprites are loaded here one after the other. Their names are the paths below
            // look, without extension and with forward slashes, as in "ui/star" for ui\star.svg.
            Sprite[] pictures = [.. Directory.GetFiles(look, "*.svg", SearchOption.AllDirectories)
                .Where(file => File.ReadAllText(file).Contains(" words=\"", StringComparison.Ordinal))
                .Select(file => Assets.Load<Sprite>(Path.ChangeExtension(Path.GetRelativePath(look, file), null).Replace('\\', '/'))!)];
            // Picture is first asked for here, on several threads at once, so the drawing itself
            // runs in parallel. A failed assert on any thread fails the test.
            Parallel.ForEach(pictures, picture => Assert.False(picture.Picture.CullRect.IsEmpty));
        }
        finally
        {
            TextTables.Language = before;
        }
    }

    /// <summary>These texts are part of the picture and aren't repeated anywhere beside it.</summary>
    [Fact]
    public void Every_text_in_the_recruiting_banners_is_translated()
    {
        var look = Path.Combine(Checkout.Content, "look");
        var known = File.ReadLines(Path.Combine(look, "words.tsv")).Select(line => line.Split('\t')[0]).ToHashSet();
        // Goes from the banner rows to their distinct pictures, and from those to the words
        // attributes in the SVG files. Several banners may share a picture or a text, hence both
        // calls of Distinct.
        string[] painted = [.. File.ReadLines(Path.Combine(look, "sprites.tsv")).Select(line => line.Split('\t'))
            .Where(row => row[0].StartsWith("Sprite/OutGame/Banner/Gacha/", StringComparison.Ordinal)).Select(row => row[2]).Distinct()
            .SelectMany(picture => XDocument.Load(Path.Combine(look, picture + ".svg")).Descendants().Attributes("words"))
            .Select(words => words.Value).Distinct()];
        // Without this, a changed folder or attribute name would leave nothing to compare and the
        // test would pass.
        Assert.NotEmpty(painted);
        Assert.Empty(painted.Except(known));
    }
}
