namespace Engine;

/// <summary>The first text below shows what is typed; a picture that ends in "-normal" changes to "-focus" meanwhile.</summary>
public sealed partial class TextField
{
    const float HintAlpha = .55f;
    Text? _words;

    private protected override string Resting => IsFocused ? "-focus" : base.Resting;

    partial void ShowText()
    {
        if (!Created || (_words ??= Node.Below<Text>(inactive: true)) is not { } words) return;
        var isHint = _text.Length == 0 && !IsFocused;
        // An empty pair of tags behind each "<" keeps what is typed from being read as one.
        var shown = isHint ? Placeholder : IsFocused ? $"{_text[.._caret]}{Composing}|{_text[_caret..]}" : _text;
        words.Value = isHint ? shown : shown.Replace("<", "<<size=1></size>");
        words.Color = words.Color.WithAlpha(isHint ? HintAlpha : 1);
        ShowState();
    }

    protected internal override void OnCreate()
    {
        // What the template says in the empty field is the hint.
        if (Placeholder is "" && Node.Below<Text>(inactive: true) is { } words) Placeholder = words.Value;
        ShowText();
    }
}
