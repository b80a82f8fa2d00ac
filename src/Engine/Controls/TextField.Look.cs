namespace Engine;

/// <summary>The first text below shows what is typed; a picture that ends in "-normal" changes to "-focus" meanwhile.</summary>
public sealed partial class TextField
{
    const float HintAlpha = .55f, SelectedAlpha = .2f;
    const string CaretMark = "|";
    Text? _words;

    private protected override string Resting => IsFocused ? "-focus" : base.Resting;

    void ShowText()
    {
        if (!Created || (_words ??= Node.Below<Text>(inactive: true)) is not { } words) return;
        // It stays until something is typed: a screen may open with the field focused.
        var isHint = _text.Length == 0 && Composing.Length == 0;
        words.Value = isHint ? (IsFocused ? CaretMark : "") + Placeholder
            : Plain(IsFocused && !IsAllSelected ? $"{_text[.._caret]}{Composing}{CaretMark}{_text[_caret..]}" : _text);
        words.Color = words.Color.WithAlpha(isHint ? HintAlpha : 1);
        words.Marker = IsAllSelected ? words.Color.WithAlpha(SelectedAlpha) : null;
        ShowState();
    }

    /// <summary>An empty pair of tags behind each "&lt;" keeps what is typed from being read as one.</summary>
    static string Plain(string text) => text.Replace("<", "<<size=1></size>");

    /// <summary>On the screen: lower left and upper right corner, and where the next letter comes. None while no camera shows it.</summary>
    public (Vector2 Low, Vector2 High, Vector2 Caret)? Spot
    {
        get
        {
            if (_words is not { } words || Node.ShownBy is not { } camera) return null;
            var corners = Box.Corners();
            return (camera.ToScreen(corners[0]), camera.ToScreen(corners[2]),
                camera.ToScreen(words.Place.ToWorld(new(PlaceOf(words, _caret), 0, 0))));
        }
    }

    /// <summary>The letter before which a click puts the caret.</summary>
    int LetterAt(Vector2 screen)
    {
        if (_words is not { } words || Node.ShownBy is not { } camera || !words.Box.ToLocal(screen, camera, out var point))
            return _text.Length;
        return Enumerable.Range(0, _text.Length + 1).Where(letter => letter == _text.Length || !char.IsLowSurrogate(_text[letter]))
            .MinBy(letter => MathF.Abs(PlaceOf(words, letter) - point.X));
    }

    /// <summary>Where a letter begins in the rectangle of the words.</summary>
    float PlaceOf(Text words, int letter)
    {
        var (min, max) = words.Box.Rect;
        var (all, room) = (WidthOf(_text.Length), max.X - min.X);
        // Letters get smaller where they don't all fit.
        var scale = all > room ? room / all : 1;
        var left = words.Align.HasFlag(Align.Left) ? min.X : words.Align.HasFlag(Align.Right) ? max.X - all * scale
            : (min.X + max.X - all * scale) / 2;
        return left + WidthOf(letter) * scale;

        // With a mark behind them, or blanks at the end wouldn't count.
        float WidthOf(int letters) => words.WidthOf(Plain(_text[..letters]) + CaretMark) - words.WidthOf(CaretMark);
    }

    protected internal override void OnCreate()
    {
        // What the template says in the empty field is the hint.
        if (Placeholder is "" && Node.Below<Text>(inactive: true) is { } words) Placeholder = words.Value;
        ShowText();
    }
}
