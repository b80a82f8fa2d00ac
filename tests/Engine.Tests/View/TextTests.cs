namespace Engine.Tests.View;

public sealed class TextTests : PictureTest
{
    static readonly TextStyle Style = new() { Px = 20 };

    static string[] Lines(string text, float width, Overflow overflow = Overflow.Grow, float height = 0)
    {
        var layout = TextLayout.Of(text, Style, width, height, Align.Left, overflow);
        // Gives the number of letters in each word, which is enough to see where lines end.
        return [.. layout.Lines.Select(l => string.Join(' ', layout.Words.Skip(l.First).Take(l.End - l.First).Select(w => w.Runs.Sum(r => r.Glyphs.Length))))];
    }

    [Fact]
    public void Lines_break_at_spaces_and_line_breaks_and_at_a_no_break_space_only_as_a_last_resort()
    {
        Assert.Equal(["5 5 5"], Lines("abcde fghij klmno", 1000));
        Assert.Equal(["5 5", "5"], Lines("abcde fghij klmno", 130));
        Assert.Equal(["5", "5 5"], Lines("abcde fghij\u00a0klmno", 130));
        Assert.Equal(["5", "5"], Lines("fghij\u00a0klmno", 70));
        Assert.Equal(["5", "0", "5"], Lines("abcde\n\nfghij", 1000));
        Assert.Equal(["20", "2"], Lines("abcdefghijklmnopqrst uv", 60));
        Assert.Equal(["6", "4"], Lines("marque\u00a015\u00a0%", 108));
        Assert.Equal(["11"], Lines("123\u00a0456\u00a0789", 60));
        // A number stays with its unit.
        Assert.Equal(["5", "2 5"], Lines("abcde 15 klmno", 100));
        Assert.Equal(["1 1", "1 1 1"], Lines("日本第 1 日", 70));
        // Paths can be broken after a slash, scores can't.
        Assert.Equal(["15", "11"], Lines("/home/somebody/games/pages", 160));
        Assert.Equal(["3"], Lines("3/5", 10));
        // No blanks between words, and no line begins with a full stop.
        Assert.Equal(["1 1 1", "1 2"], Lines("日本語日本。", 70));
        Assert.Equal(["1 1", "2 1"], Lines("日本語‧日", 72));
        // For lines of equal length, the first would end after the sixth letter. It ends at the full stop nearby instead.
        Assert.Equal(["1 1 1 2", "1 1 1 1 1 1 1"], Lines("日本語日。本語日本語日本", 205));
        // Lines also end at punctuation farther away, if all of them can.
        Assert.Equal(["1 1 1 1 1 2 1 1 1 1 1 1 1 2", "1 1 1 1 1 1 1 1 1 1 2"], Lines("日本語日本語。日本語日本語日本、本語日本語日本語日本語。", 380));
        Assert.Equal(["1 1 1 1 1 1 2", "1 1 1 1 1 2 1 1 1 1 1 2"], Lines("日本語日本語日。本語日本語日，本語日本語日。", 360));
        // One sentence per line is better than lines of equal length.
        Assert.Equal(["2 5 5 4 2 6", "2 6 5 6"], Lines("Le seau, c’est pour la fuite. La fuite, c’est Doris.", 400));
        Assert.Equal(["2 5 5 4 2", "6 2 6 5 6"], Lines("Le seau, c’est pour la fuite, la fuite, c’est Doris.", 400));
        // No paragraph of a longer text ends with a line of one short word.
        Assert.Equal(["5 5", "5 2", "5"], Lines("abcde fghij klmno pq\nabcde", 175));
    }

    [Fact]
    public void Markup_changes_parts_of_a_text_and_unknown_tags_stay()
    {
        var spans = Markup.Read("a<color=#ff0000>b<size=16>c</color>d</size><s>e</s><b>f</b> 1 < 2");
        Assert.Equal(["a", "b", "c", "d", "e", "<b>f</b> 1 < 2"], spans.Select(s => s.Text));
        Assert.Equal([null, ParseColor(Red), ParseColor(Red), null, null, null], spans.Select(s => s.Color));
        Assert.Equal([null, null, 16f, 16f, null, null], spans.Select(s => s.Px));
        Assert.Equal([false, false, false, false, true, false], spans.Select(s => s.Struck));
        // Parts of one word stay together.
        Assert.Equal(["2"], Lines("a<color=#ff0000>b</color>", 5));
    }

    [Fact]
    public void Shrinking_finds_the_largest_size_that_fits_without_breaking_words()
    {
        var name = TextLayout.Of("Bartholomew", Style, 60, 30, Align.Left, Overflow.Shrink);
        Assert.Single(name.Lines);
        Assert.InRange(name.Width, 50, 60.5f);
        var words = TextLayout.Of("one two three four", Style, 80, 30, Align.Left, Overflow.Shrink);
        Assert.InRange(words.Height, 20, 30.5f);
        Assert.Equal(1, TextLayout.Of("short", Style, 80, 30, Align.Left, Overflow.Shrink).Scale);
        Assert.NotNull(TextLayout.Of("one two three four", Style, 80, 30, Align.Left, Overflow.Cut).Ellipsis);
    }

    [Fact]
    public void The_end_of_a_text_that_is_longer_than_any_image_is_shown_too()
    {
        var text = Node.Create("text", AddCanvas(AddCamera()).Node).Add<Text>();
        (text.Value, text.Color, text.Align) = (string.Join('\n', Enumerable.Repeat("MMMM", 200)), ParseColor(Red), Align.Left | Align.Bottom);
        text.Box.AnchorMin = Vector2.Zero;
        text.Box.AnchorMax = Vector2.Zero;
        text.Box.Pivot = Vector2.Zero;
        text.Box.Size = new(640, text.PreferredHeight(640));
        Assert.True(text.Box.Height > 5000);
        Assert.Contains(ColorsAt([.. Enumerable.Range(1110, 25).Select(y => (10, y))]), color => color != Black);
    }

    [Fact]
    public void Lines_stay_within_their_box()
    {
        var text = Node.Create("text", AddCanvas(AddCamera()).Node).Add<Text>();
        text.Box.Size = new(100, 100);
        text.Px = 20;
        text.Value = "one two three four";
        Assert.InRange(text.CoveredArea.Max.X - text.CoveredArea.Min.X, 50, 100);
    }

    [Fact]
    public void A_text_can_be_measured_by_the_layout_and_before_a_node_shows_it()
    {
        var canvas = AddCanvas(AddCamera());
        var text = Node.Create("text", canvas.Node).Add<Text>();
        text.Box.FitWidth = true;
        text.Box.FitHeight = true;
        text.Px = 20;
        text.Value = "one two";
        var single = text.Box.Size;
        text.Value = "one two\nthree";
        Assert.Equal(2 * single.Y, text.Box.Height, 1f);
        Assert.Equal(Text.Measure("one two\nthree", new() { Px = 20 }, 500), text.Box.Height, 1f);
    }

    [Fact]
    public void Letters_have_an_outline_behind_them_and_missing_ones_come_from_system_fonts()
    {
        var canvas = AddCanvas(AddCamera());
        canvas.Camera!.Clear = ParseColor(Blue);
        var text = Node.Create("text", canvas.Node).Add<Text>();
        text.Box.Size = new(600, 300);
        text.Style = new() { Px = 200, Bold = true, Color = ParseColor(White), Rim = new(40, ParseColor(Red)) };
        text.Value = "I";
        Assert.Equal([White, Red, Blue], ColorsAt((320, 568), (345, 568), (400, 568)));
        text.Color = ParseColor(Green);
        Assert.Equal([Green, Red], ColorsAt((320, 568), (345, 568)));
        text.Material = new() { OutlineWidth = 20, Outline = ParseColor(Black) };
        Assert.Equal([Green, Black], ColorsAt((320, 568), (345, 568)));
        Assert.All(["日", "한", "é"], letter => Assert.All(WordSplitter.Split(letter, Style)[0].Runs, run => Assert.DoesNotContain((ushort)0, run.Glyphs)));
    }
}
