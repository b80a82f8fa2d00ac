namespace Ostra.UI;

/// <summary>Names of places, skills and bosses are painted in English. In other languages they are written in the painting's place.</summary>
static class PaintedName
{
    /// <param name="painting">With a text below it for the writing.</param>
    /// <param name="painted">Without one the template's own stays.</param>
    public static void Show(Image painting, Sprite? painted, string name)
    {
        if (painted is not null) painting.Sprite = painted;
        if (painting.Node.Below<Text>(inactive: true) is not { } writing) return;
        var isWritten = Tables.Language != Language.English && name.Length > 0;
        (painting.Enabled, writing.Node.Active, writing.Value) = (!isWritten, isWritten, name);
    }
}
