namespace Ostra;

/// <summary>A step failed because of another failure. The type tells support which step it was.</summary>
public class WrappedException : Exception
{
    public WrappedException() { }
    public WrappedException(Exception inner) : base(inner.Message, inner) { }
}

/// <summary>Fetching a profile has failed. The error code ends with the given text or, if there is none, with the player's own id.</summary>
public sealed class Code27301Exception : WrappedException
{
    public Code27301Exception(Exception inner) : base(inner) => UsesPlayerId = true;
    public Code27301Exception(Exception inner, string text) : base(inner) => Text = text;
    public bool UsesPlayerId { get; }
    public string Text { get; } = "";
}

public sealed class Code27302TextException(Exception inner, string text) : WrappedException(inner)
{
    public string Text { get; } = text;
}

public sealed class Code27302OtherTextException(Exception inner, string text) : WrappedException(inner)
{
    public string Text { get; } = text;
}

public sealed class Code27302Exception(Exception inner) : WrappedException(inner);

public sealed class Code1301TextException(Exception inner, string text) : WrappedException(inner)
{
    public string Text { get; } = text;
}

public sealed class Code1302TextException(Exception inner, string text) : WrappedException(inner)
{
    public string Text { get; } = text;
}

public sealed class Code1302Exception(Exception inner) : WrappedException(inner);
