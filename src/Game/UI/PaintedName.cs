namespace Ostra.UI;

/// <summary>Shows names of places, skills and bosses. In English, they are painted images. In other languages, a text replaces the image.</summary>
static class PaintedName
{
    const float RimWidth = .22f;

    /// <param name="painting">The image, with a text below it for the other languages.</param>
    /// <param name="painted">The English image. If null, the template's own stays.</param>
    public static void Show(Image painting, Sprite? painted, string name)
    {
        if (painted is not null) painting.Sprite = painted;
        if (painting.Node.Below<Text>(inactive: true) is not { } writing) return;
        var isWritten = TextTables.Language != Language.English && name.Length > 0;
        painting.Enabled = !isWritten;
        writing.Node.Active = isWritten;
        writing.Value = name;
        if (isWritten && Lettering.For(name, writing.Px) is { } style) writing.Style = style;
    }

    /// <summary>Shows an emblem. In other languages, it uses an image without the title, and writes the title on it.</summary>
    /// <param name="emblemId">0 for no emblem.</param>
    public static void ShowEmblem(Image plate, int emblemId)
    {
        var writing = plate.Node.Below<Text>(inactive: true);
        var isWritten = writing is not null && TextTables.Language != Language.English && emblemId > 0;
        var bare = isWritten ? ResourceLoader.LoadEmblemSprite(emblemId, "_bare") : null;
        plate.Sprite = bare ?? ResourceLoader.LoadEmblemSprite(emblemId);
        if (writing is null) return;
        writing.Node.Active = bare is not null;
        writing.Value = bare is null ? "" : LocalizedText.Get($"emblem-{emblemId}");
        // Emblems have all kinds of colours: the outline keeps the letters readable on each.
        writing.Rim = new(writing.Px * RimWidth, Styles.Color("INK .6")!.Value);
        if (Lettering.For(writing.Value, writing.Px) is { } style) writing.Font = style.Font!;
    }
}
