namespace Engine;

/// <summary>
/// Words broken into lines. Equal texts share one layout, and through it their finished image.
/// (0, 0) is the upper left corner of the block, y down.
/// </summary>
sealed class TextLayout : IEquatable<TextLayout>
{
    readonly record struct Key(string Text, TextStyle Style, string Language, float Width, float Height, Align Align, Overflow Overflow);

    public readonly record struct Line(int First, int End, float Width, float Left, float Baseline);

    const int Most = 2000;

    // The most lines of a text in which a short last line is avoided. Longer texts read like a page, where it is usual.
    const int MostBalanced = 4;
    const float ShortLine = .5f, BalanceStep = 4;

    // The last line of a paragraph gets more words if it is shorter than this part of the text's width.
    const float LoneWord = .25f;

    // A line may end at a punctuation mark that lies up to this many words back. In Chinese, each letter counts as a word.
    const int NearMark = 4;

    // Capitals are centred in their line, so the baseline lies half their height below its middle.
    const float HalfCapital = .36f;

    static readonly Dictionary<Key, TextLayout> Known = [];
    static readonly Dictionary<(string, TextStyle, string), List<Word>> KnownWords = [];

    readonly Key _key;
    readonly int _hash;
    readonly List<Word> _words;
    readonly List<Line> _lines = [];

    /// <summary>Whether a single word is longer than a line.</summary>
    bool _broken;

    TextLayout(in Key key)
    {
        _key = key;
        _hash = key.GetHashCode();
        _words = WordsOf(key.Text, key.Style);
    }

    public TextStyle Style => _key.Style;
    public IReadOnlyList<Word> Words => _words;
    public IReadOnlyList<Line> Lines => _lines;
    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>The size of the letters as a fraction of the requested one. Below 1 if they had to shrink.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>The ellipsis after the last line, if the text had to be cut.</summary>
    public GlyphRun? Dots { get; private set; }

    /// <param name="width">The width at which lines break. If infinite, they only break where the text says so.</param>
    /// <param name="height">Only matters if the text may shrink or be cut.</param>
    public static TextLayout Of(string text, TextStyle style, float width, float height, Align align, Overflow overflow)
    {
        if (overflow == Overflow.Grow) height = float.PositiveInfinity;
        var key = new Key(text, style, TextTables.Language.Code(), width, height, align, overflow);
        if (Known.TryGetValue(key, out var known)) return known;
        // Numbers that count up leave many layouts behind that are never used again.
        if (Known.Count >= Most) Known.Clear();
        var layout = new TextLayout(key);
        layout.Break(width, height, align, overflow);
        return Known[key] = layout;
    }

    /// <summary>Compares the contents, as images of a text are kept for longer than its layout and must be found again.</summary>
    public bool Equals(TextLayout? other) => this == other || other is not null && _hash == other._hash && _key == other._key;
    public override bool Equals(object? other) => Equals(other as TextLayout);
    public override int GetHashCode() => _hash;

    static List<Word> WordsOf(string text, TextStyle style)
    {
        var key = (text, style, TextTables.Language.Code());
        if (KnownWords.TryGetValue(key, out var words)) return words;
        if (KnownWords.Count >= Most) KnownWords.Clear();
        return KnownWords[key] = WordCutter.Of(text, style);
    }

    void Break(float width, float height, Align align, Overflow overflow)
    {
        Fill(width);
        if (overflow == Overflow.Shrink && !Fits(width, height)) Shrink(width, height);
        Balance();
        JoinLoneWords();
        if (overflow == Overflow.Cut) Cut(width, height);
        Settle(align);
    }

    /// <summary>Finds the largest size that fits, down to letters of one unit.</summary>
    void Shrink(float width, float height)
    {
        var low = 1;
        var high = (int)MathF.Ceiling(Style.Px);
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            Scale = middle / Style.Px;
            Fill(width);
            if (Fits(width, height)) low = middle;
            else high = middle - 1;
        }
        Scale = MathF.Min(1, low / Style.Px);
        Fill(width);
    }

    /// <summary>
    /// Avoids a very short last line: makes the lines narrower, so that they share
    /// the words evenly. If there are two, each gets whole sentences where that fits.
    /// </summary>
    void Balance()
    {
        if (_lines.Count is < 2 or > MostBalanced || _broken) return;
        if (IsLastLineLong || LastWordOf(_lines[^2]).EndsLine) return;
        var count = _lines.Count;
        var narrow = Width * ShortLine;
        var wide = Width;
        var full = Width;
        while (wide - narrow > BalanceStep)
        {
            var middle = (narrow + wide) / 2;
            if (TryFill(middle)) wide = middle;
            else narrow = middle;
        }
        if (count == 2 && FillSentences()) return;
        if (_words.Exists(word => word.EndsPhrase) && (FillPhrases(everyLine: true) || FillPhrases(everyLine: false))) return;
        Fill(wide);

        // Returns whether the text still has the same number of lines at this width.
        bool TryFill(float width, int nearMark = 0)
        {
            Fill(width, nearMark);
            return _lines.Count == count && !_broken;
        }

        // Finds the narrowest two lines that hold whole sentences, neither of them short.
        bool FillSentences()
        {
            var firstEnd = _words.FindIndex(word => word.EndsSentence);
            if (firstEnd < 0 || firstEnd == _words.Count - 1) return false;
            for (var width = wide; width <= full; width += BalanceStep)
            {
                if (!TryFill(width, nearMark: int.MaxValue) || !LastWordOf(_lines[0]).EndsSentence) continue;
                if (MathF.Min(_lines[0].Width, _lines[1].Width) > Width * ShortLine) return true;
            }
            return false;
        }

        // Finds the narrowest lines that end at punctuation marks: all of them, or at least those that have one near their end.
        bool FillPhrases(bool everyLine)
        {
            for (var width = wide; width <= full; width += BalanceStep)
            {
                if (!TryFill(width, NearMark)) continue;
                if (!everyLine || IsLastLineLong && _lines.SkipLast(1).All(line => LastWordOf(line).EndsPhrase)) return true;
            }
            return false;
        }
    }

    bool IsLastLineLong => _lines[^1].Width > Width * ShortLine;

    Word LastWordOf(in Line line) => _words[line.End - 1];

    /// <summary>Where a paragraph's last line holds only a short word, moves words from the line above to it.</summary>
    void JoinLoneWords()
    {
        if (_lines.Count < 2) return;
        int[] ends = [.. _lines.Select(line => line.End)];
        for (var i = 1; i < ends.Length; i++)
        {
            var above = _lines[i - 1];
            var last = _lines[i];
            var endsParagraph = last.End == _words.Count || LastWordOf(last).EndsLine;
            if (!endsParagraph || LastWordOf(above).EndsLine || last.Width >= Width * LoneWord) continue;
            var end = above.End - 1;
            while (end > above.First && (_words[end - 1].KeepWithNext || WidthOf(end, last.End) < Width * LoneWord)) end--;
            for (var mark = end; mark > above.First && mark >= end - NearMark; mark--)
                if (_words[mark - 1].EndsPhrase)
                {
                    end = mark;
                    break;
                }
            if (end > above.First && WidthOf(end, last.End) <= WidthOf(above.First, end)) ends[i - 1] = end;
        }
        if (_lines.Select(line => line.End).SequenceEqual(ends)) return;
        _lines.Clear();
        Width = 0;
        Height = 0;
        foreach (var (i, end) in ends.Index())
        {
            var first = i == 0 ? 0 : ends[i - 1];
            AddLine(first, end, WidthOf(first, end));
        }
    }

    float WidthOf(int first, int end)
    {
        var width = 0f;
        for (var i = first; i < end; i++) width += _words[i].Width + (i < end - 1 ? _words[i].Blank : 0);
        return width * Scale;
    }

    bool Fits(float width, float height) => Width <= width + .5f && Height <= height + .5f && !_broken;

    /// <summary>Puts as many words into each line as it holds.</summary>
    /// <param name="nearMark">A line ends at a punctuation mark instead, if there is one up to this many words back.</param>
    void Fill(float width, int nearMark = 0)
    {
        _lines.Clear();
        _broken = false;
        Width = 0;
        Height = 0;
        var room = width + .05f;
        for (var first = 0; first < _words.Count;)
        {
            var end = first;
            var lineWidth = 0f;
            var pen = 0f;
            // The last places in this line where it may break, and where there is a punctuation mark.
            (int End, float Width) loose = (first, 0), mark = (first, 0);
            while (end < _words.Count)
            {
                var word = _words[end];
                var right = pen + word.Width * Scale;
                if (right > room && end > first) break;
                if (right > room) _broken = true;
                lineWidth = right;
                pen = right + word.Blank * Scale;
                end++;
                if (word.EndsLine) break;
                if (!word.KeepWithNext) loose = (end, lineWidth);
                if (word.EndsPhrase || word.EndsSentence) mark = (end, lineWidth);
            }
            var last = _words[end - 1];
            var isFull = end < _words.Count && !last.EndsLine;
            // Words joined by a non-breaking space move to the next line together, if this line has another place to break.
            if (isFull && last.KeepWithNext && loose.End > first) (end, lineWidth) = loose;
            else if (isFull && mark.End > first && end - mark.End <= nearMark) (end, lineWidth) = mark;
            AddLine(first, end, lineWidth);
            first = end;
        }
    }

    void AddLine(int first, int end, float width)
    {
        var px = 0f;
        for (var i = first; i < end; i++) px = MathF.Max(px, _words[i].Px);
        if (px == 0) px = Style.Px;
        var height = px * Style.LineHeight * Scale;
        _lines.Add(new(first, end, width, 0, Height + height / 2 + px * HalfCapital * Scale));
        Width = MathF.Max(Width, width);
        Height += height;
    }

    void Cut(float width, float height)
    {
        var lines = Math.Max(1, (int)((height + .5f) / (Style.Px * Style.LineHeight)));
        if (_lines.Count <= lines && Width <= width + .5f) return;
        if (_lines.Count > lines) _lines.RemoveRange(lines, _lines.Count - lines);
        Dots = WordCutter.Of("…", Style)[0].Runs.FirstOrDefault();
        var dots = Dots?.Width ?? 0;
        var last = _lines[^1];
        var end = last.End;
        var lineWidth = last.Width;
        while (end > last.First + 1 && lineWidth + dots > width)
        {
            end--;
            lineWidth = WidthOf(last.First, end);
        }
        _lines[^1] = last with { End = end, Width = lineWidth + dots };
        Height = _lines.Count * Style.Px * Style.LineHeight;
        Width = _lines.Max(line => line.Width);
    }

    void Settle(Align align)
    {
        for (var i = 0; i < _lines.Count; i++)
        {
            var line = _lines[i];
            _lines[i] = line with { Left = Layout.AlignedOffset(align, Align.Left, Align.Right, Width, line.Width) };
        }
    }
}
