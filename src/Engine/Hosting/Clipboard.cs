namespace Engine;

public static class Clipboard
{
    static string _text = "";

    /// <summary>What the game has copied last.</summary>
    public static string Text
    {
        get => _text;
        set
        {
            _text = value;
            App.Host?.CopyText(value);
        }
    }
}
