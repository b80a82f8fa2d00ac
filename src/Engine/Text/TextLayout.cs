namespace Engine;

/// <summary>
/// Words broken into lines. Equal texts share one layout, and through it their finished image.
/// (0, 0) is the upper left corner of the block, y down.
/// </summary>
sealed class TextLayout : IEquatable<TextLayout>
{
    readonly record struct Key(string Text, TextStyle Style, string Language, float Width, float Height, Align Align, Overflow Overflow);

    public readonly record struct Line(int First, int End, float Width, float Left, float Baseline);

    const int MaxCached = 2000;

    // The most lines of a text in which a short last line is avoided. Longer texts read like a page, where it is usual.
    const int MaxBalancedLines = 4;
    const float ShortLineRatio = .5f, BalanceStepUnits = 4;

    // The last line of a paragraph gets more words if it is shorter than this part of the text's width.
    const float LoneWordRatio = .25f;

    // A line may end at a punctuation mark that lies up to this many words back. In Chinese, each letter counts as a word.
    const int MaxWordsBackToMark = 4;

    // Capitals are centred in their line, so the baseline lies half their height below its middle.
    const float HalfCapitalRatio = .36f;

    static readonly Dictionary<Key, TextLayout> CachedLayouts = [];
    static readonly Dictionary<(string, TextStyle, string), List<Word>> CachedWords = [];

    readonly Key _key;
    readonly int _hash;
    readonly List<Word> _words;
    readonly List<Line> _lines = [];

    /// <summary>Whether a single word is longer than a line.</summary>
    bool _hasOverlongWord;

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
    public GlyphRun? Ellipsis { get; private set; }

    /// <param name="width">The width at which lines break. If infinite, they only break where the text says so.</param>
    /// <param name="height">Only matters if the text may shrink or be cut.</param>
    public static TextLayout Of(string text, TextStyle style, float width, float height, Align align, Overflow overflow)
    {
        if (overflow == Overflow.Grow) height = float.PositiveInfinity;
        var key = new Key(text, style, TextTables.Language.Code(), width, height, align, overflow);
        if (CachedLayouts.TryGetValue(key, out var known)) return known;
        // Numbers that count up leave many layouts behind that are never used again.
        if (CachedLayouts.Count >= MaxCached) CachedLayouts.Clear();
        var layout = new TextLayout(key);
        layout.LayOut(width, height, align, overflow);
        return CachedLayouts[key] = layout;
    }

    /// <summary>Compares the contents, as images of a text are kept for longer than its layout and must be found again.</summary>
    public bool Equals(TextLayout? other) => this == other || other is not null && _hash == other._hash && _key == other._key;
    public override bool Equals(object? other) => Equals(other as TextLayout);
    public override int GetHashCode() => _hash;

    static List<Word> WordsOf(string text, TextStyle style)
    {
        var key = (text, style, TextTables.Language.Code());
        if (CachedWords.TryGetValue(key, out var words)) return words;
        if (CachedWords.Count >= MaxCached) CachedWords.Clear();
        return CachedWords[key] = WordSplitter.Split(text, style);
    }

    void LayOut(float width, float height, Align align, Overflow overflow)
    {
        BreakLines(width);
        if (overflow == Overflow.Shrink && !Fits(width, height)) Shrink(width, height);
        Balance();
        JoinLoneWords();
        if (overflow == Overflow.Cut) Cut(width, height);
        AlignLines(align);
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
            BreakLines(width);
            if (Fits(width, height)) low = middle;
            else high = middle - 1;
        }
        Scale = MathF.Min(1, low / Style.Px);
        BreakLines(width);
    }

    /// <summary>
    /// Avoids a very short last line: makes the lines narrower, so that they share
    /// the words evenly. If there are two, each gets whole sentences where that fits.
    /// </summary>
    void Balance()
    {
        if (_lines.Count is < 2 or > MaxBalancedLines || _hasOverlongWord) return;
        if (IsLastLineLong || LastWordOf(_lines[^2]).EndsLine) return;
        var count = _lines.Count;
        var tooNarrow = Width * ShortLineRatio;
        var narrowest = Width;
        var fullWidth = Width;
        while (narrowest - tooNarrow > BalanceStepUnits)
        {
            var middle = (tooNarrow + narrowest) / 2;
            if (TryBreakLines(middle)) narrowest = middle;
            else tooNarrow = middle;
        }
        if (count == 2 && TryKeepSentences()) return;
        if (_words.Exists(word => word.EndsPhrase) && (TryKeepPhrases(everyLine: true) || TryKeepPhrases(everyLine: false))) return;
        BreakLines(narrowest);

        // Returns whether the text still has the same number of lines at this width.
        bool TryBreakLines(float width, int maxWordsBackToMark = 0)
        {
            BreakLines(width, maxWordsBackToMark);
            return _lines.Count == count && !_hasOverlongWord;
        }

        // Finds the narrowest two lines that hold whole sentences, neither of them short.
        bool TryKeepSentences()
        {
            var firstEnd = _words.FindIndex(word => word.EndsSentence);
            if (firstEnd < 0 || firstEnd == _words.Count - 1) return false;
            for (var width = narrowest; width <= fullWidth; width += BalanceStepUnits)
            {
                if (!TryBreakLines(width, maxWordsBackToMark: int.MaxValue) || !LastWordOf(_lines[0]).EndsSentence) continue;
                if (MathF.Min(_lines[0].Width, _lines[1].Width) > Width * ShortLineRatio) return true;
            }
            return false;
        }

        // Finds the narrowest lines that end at punctuation marks: all of them, or at least those that have one near their end.
        bool TryKeepPhrases(bool everyLine)
        {
            for (var width = narrowest; width <= fullWidth; width += BalanceStepUnits)
            {
                if (!TryBreakLines(width, MaxWordsBackToMark)) continue;
                if (!everyLine || IsLastLineLong && _lines.SkipLast(1).All(line => LastWordOf(line).EndsPhrase)) return true;
            }
            return false;
        }
    }

    bool IsLastLineLong => _lines[^1].Width > Width * ShortLineRatio;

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
            if (!endsParagraph || LastWordOf(above).EndsLine || last.Width >= Width * LoneWordRatio) continue;
            var end = above.End - 1;
            while (end > above.First && (_words[end - 1].KeepWithNext || WidthOf(end, last.End) < Width * LoneWordRatio)) end--;
            for (var mark = end; mark > above.First && mark >= end - MaxWordsBackToMark; mark--)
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
        for (var i = first; i < end; i++) width += _words[i].Width + (i < end - 1 ? _words[i].SpaceWidth : 0);
        return width * Scale;
    }

    bool Fits(float width, float height) => Width <= width + .5f && Height <= height + .5f && !_hasOverlongWord;

    /// <summary>Puts as many words into each line as it holds.</summary>
    /// <param name="maxWordsBackToMark">A line ends at a punctuation mark instead, if there is one up to this many words back.</param>
    void BreakLines(float width, int maxWordsBackToMark = 0)
    {
        _lines.Clear();
        _hasOverlongWord = false;
        Width = 0;
        Height = 0;
        var room = width + .05f;
        for (var first = 0; first < _words.Count;)
        {
            var end = first;
            var lineWidth = 0f;
            var wordStart = 0f;
            // The last places in this line where it may break, and where there is a punctuation mark.
            (int End, float Width) lastBreak = (first, 0), lastMark = (first, 0);
            while (end < _words.Count)
            {
                var word = _words[end];
                var wordEnd = wordStart + word.Width * Scale;
                if (wordEnd > room && end > first) break;
                if (wordEnd > room) _hasOverlongWord = true;
                lineWidth = wordEnd;
                wordStart = wordEnd + word.SpaceWidth * Scale;
                end++;
                if (word.EndsLine) break;
                if (!word.KeepWithNext) lastBreak = (end, lineWidth);
                if (word.EndsPhrase || word.EndsSentence) lastMark = (end, lineWidth);
            }
            var last = _words[end - 1];
            var isFull = end < _words.Count && !last.EndsLine;
            // Words joined by a non-breaking space move to the next line together, if this line has another place to break.
            if (isFull && last.KeepWithNext && lastBreak.End > first) (end, lineWidth) = lastBreak;
            else if (isFull && lastMark.End > first && end - lastMark.End <= maxWordsBackToMark) (end, lineWidth) = lastMark;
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
        _lines.Add(new(first, end, width, 0, Height + height / 2 + px * HalfCapitalRatio * Scale));
        Width = MathF.Max(Width, width);
        Height += height;
    }

    void Cut(float width, float height)
    {
        var lines = Math.Max(1, (int)((height + .5f) / (Style.Px * Style.LineHeight)));
        if (_lines.Count <= lines && Width <= width + .5f) return;
        if (_lines.Count > lines) _lines.RemoveRange(lines, _lines.Count - lines);
        Ellipsis = WordSplitter.Split("…", Style)[0].Runs.FirstOrDefault();
        var ellipsisWidth = Ellipsis?.Width ?? 0;
        var last = _lines[^1];
        var end = last.End;
        var lineWidth = last.Width;
        while (end > last.First + 1 && lineWidth + ellipsisWidth > width)
        {
            end--;
            lineWidth = WidthOf(last.First, end);
        }
        _lines[^1] = last with { End = end, Width = lineWidth + ellipsisWidth };
        Height = _lines.Count * Style.Px * Style.LineHeight;
        Width = _lines.Max(line => line.Width);
    }

    void AlignLines(Align align)
    {
        for (var i = 0; i < _lines.Count; i++)
        {
            var line = _lines[i];
            _lines[i] = line with { Left = Layout.AlignedOffset(align, Align.Left, Align.Right, Width, line.Width) };
        }
    }
}
