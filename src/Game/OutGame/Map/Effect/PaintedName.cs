namespace Ostra.OutGame.Map.Effect;

/// <summary>Names of places are painted in English. In other languages they are written in the painting's place.</summary>
static class PaintedName
{
    public static void Show(Image painting, Text writing, Sprite? painted, string name)
    {
        var isWritten = Tables.Language != Language.English && name.Length > 0;
        painting.Sprite = painted;
        (painting.Enabled, writing.Node.Active, writing.Value) = (!isWritten, isWritten, name);
    }
}
