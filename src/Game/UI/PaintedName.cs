namespace Ostra.UI;

/// <summary>
/// Names of places, skills and bosses are painted in English. In other languages they are written in the painting's place.
/// </summary>
static class PaintedName
{
    const float RimWidth = .22f;

    /// <param name="painting">With a text below it for the writing.</param>
    /// <param name="painted">Without one the template's own stays.</param>
    public static void Show(Image painting, Sprite? painted, string name)
    {
        if (painted is not null) painting.Sprite = painted;
        if (painting.Node.Below<Text>(inactive: true) is not { } writing) return;
        var isWritten = Tables.Language != Language.English && name.Length > 0;
        painting.Enabled = !isWritten;
        writing.Node.Active = isWritten;
        writing.Value = name;
        if (isWritten && Lettering.For(name, writing.Px) is { } style) writing.Style = style;
    }

    /// <summary>A plate has a twin without the title, to write on.</summary>
    /// <param name="emblemId">0 for none.</param>
    public static void ShowEmblem(Image plate, int emblemId)
    {
        var writing = plate.Node.Below<Text>(inactive: true);
        var bare = writing is not null && Tables.Language != Language.English && emblemId > 0
            ? ResourceLoader.LoadEmblemSprite(emblemId, "_bare") : null;
        plate.Sprite = bare ?? ResourceLoader.LoadEmblemSprite(emblemId);
        if (writing is null) return;
        (writing.Node.Active, writing.Value) = (bare is not null, bare is null ? "" : LocalizedText.Get($"emblem-{emblemId}"));
        // Plates have all colours: a shadow around the letters suits each.
        writing.Rim = new(writing.Px * RimWidth, Styles.Color("INK .6")!.Value);
        if (Lettering.For(writing.Value, writing.Px) is { } style) writing.Font = style.Font!;
    }
}
