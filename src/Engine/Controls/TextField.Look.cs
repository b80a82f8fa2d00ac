namespace Engine;

/// <summary>The first text below the field shows what is typed. While the field is focused, a picture that ends in "-normal" changes to "-focus".</summary>
public sealed partial class TextField
{
    const float HintAlpha = .55f, SelectedAlpha = .2f;
    const string CaretMark = "|";
    Text? _textView;

    private protected override string RestingEnding => IsFocused ? "-focus" : base.RestingEnding;

    void ShowText()
    {
        if (!IsCreated || (_textView ??= Node.Below<Text>(inactive: true)) is not { } words) return;
        // The hint stays until something is typed, as a screen may open with the field focused.
        var isHint = _text.Length == 0 && Composing.Length == 0;
        words.Value = isHint ? ShownHint : EscapeMarkup(ShownText);
        words.Color = words.Color.WithAlpha(isHint ? HintAlpha : 1);
        words.SelectionColor = IsAllSelected ? words.Color.WithAlpha(SelectedAlpha) : null;
        ShowState();
    }

    string ShownHint => (IsFocused ? CaretMark : "") + Placeholder;
    string ShownText => IsFocused && !IsAllSelected ? $"{_text[.._caret]}{Composing}{CaretMark}{_text[_caret..]}" : _text;

    /// <summary>Adds an empty pair of tags after each "&lt;", so that typed text is never parsed as markup.</summary>
    static string EscapeMarkup(string text) => text.Replace("<", "<<size=1></size>");

    /// <summary>
    /// The lower left and upper right corner of the field, and the position of the caret, on the screen. Null while no camera shows the field.
    /// </summary>
    public (Vector2 Low, Vector2 High, Vector2 Caret)? ScreenArea
    {
        get
        {
            if (_textView is not { } words || Node.ShownBy is not { } camera) return null;
            var corners = Box.Corners();
            return (camera.ToScreen(corners[0]), camera.ToScreen(corners[2]),
                camera.ToScreen(words.Place.ToWorld(new(LetterX(words, _caret), 0, 0))));
        }
    }

    /// <summary>Returns the index of the character before which a click puts the caret.</summary>
    int CaretAt(Vector2 screen)
    {
        if (_textView is not { } words || Node.ShownBy is not { } camera) return _text.Length;
        if (!words.Box.ToLocal(screen, camera, out var point)) return _text.Length;
        var places = Enumerable.Range(0, _text.Length + 1).Where(letter => letter == _text.Length || !char.IsLowSurrogate(_text[letter]));
        return places.MinBy(letter => MathF.Abs(LetterX(words, letter) - point.X));
    }

    /// <summary>Returns the x position at which a character begins, in the coordinates of the text.</summary>
    float LetterX(Text words, int letter)
    {
        var (min, max) = words.Box.Rect;
        var fullWidth = WidthOf(_text.Length);
        var availableWidth = max.X - min.X;
        // Letters get smaller where they don't all fit.
        var scale = fullWidth > availableWidth ? availableWidth / fullWidth : 1;
        var width = fullWidth * scale;
        var left = (min.X + max.X - width) / 2;
        if (words.Align.HasFlag(Align.Left)) left = min.X;
        else if (words.Align.HasFlag(Align.Right)) left = max.X - width;
        return left + WidthOf(letter) * scale;

        // Measure with a caret at the end, or trailing spaces wouldn't count.
        float WidthOf(int letters) => words.WidthOf(EscapeMarkup(_text[..letters]) + CaretMark) - words.WidthOf(CaretMark);
    }

    protected internal override void OnCreate()
    {
        // The text that the template gives the field is its hint.
        if (Placeholder is "" && Node.Below<Text>(inactive: true) is { } words) Placeholder = words.Value;
        ShowText();
    }
}
