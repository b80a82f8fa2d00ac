using System.Reflection;
using System.Text;
using System.Text.RegularExpressions;

namespace Ostra.Tests.UI;

/// <summary>
/// Finds texts and pictures that are still the examples of their template, because no code has set them. Each example gets an invisible mark,
/// as the real text or picture can be the same.
/// </summary>
sealed partial class Examples(IReadOnlyList<IAssetSource> sources) : IAssetSource
{
    const char Mark = '\u200B';

    /// <summary>Pictures that are right until the code changes them, and those under the coat of a scratch card.</summary>
    static readonly string[] Valid =
    [
        "TrainingStageView/_backgroundImage", "LayoutElementSelectInnerCellView/_base", "LayoutElementSelectInnerCellView/_frame", "ScratchWindowView/_picture",
    ];

    [GeneratedRegex("""(?<=<(?:Text|WorldText|Set) (?=[^>]*\bfield=")[^>]*\bvalue="[^"]+|<(?:Image|Picture) (?=[^>]*\bfield=")[^>]*\bsprite="[^"$]+(?<!-normal))(?=")""")]
    private static partial Regex EndOfExample { get; }

    /// <summary>Marks the examples in all templates that are read from now on, until the game starts again.</summary>
    public static void MarkAll() => Assets.Restart([new Examples(Assets.Sources), .. Assets.Sources]);

    /// <summary>Ignores texts that are only a zero or a sign, as some never say anything else.</summary>
    public static IEnumerable<string> Find(IEnumerable<Node> roots) =>
        from root in roots
        from component in root.All<Component>()
        from example in Find(component)
        select example;

    static IEnumerable<string> Find(Component component)
    {
        if (component is Text text && text.Value.EndsWith(Mark) && text.Value.Any(letter => letter != '0' && char.IsLetterOrDigit(letter)) && OverlappingTexts.IsSeen(text))
            yield return $"{text.Node.Parent?.Name}/{text.Node.Name} only says its example, \"{text.Value.TrimEnd(Mark)}\"";
        foreach (var part in PictureFields.Of(component).Where(OverlappingTexts.IsSeen))
        {
            var sprite = part is Image image ? image.Sprite : ((Picture)part).Sprite;
            var name = $"{component.GetType().Name}/{part.Node.Name}";
            if ((sprite?.Name.EndsWith(Mark) ?? !HadSprite(part)) && !Valid.Contains(name))
                yield return $"{name} only shows {(sprite is null ? "nothing" : $"its example, {sprite.Path}")}";
        }
    }

    static bool HadSprite(Visual picture) =>
        picture is Picture || (bool)typeof(Image).GetField("_hadSprite", BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(picture)!;

    public byte[]? Read(string path)
    {
        if (path.EndsWith(Mark)) return SpriteFile.WriteAlias(path.TrimEnd(Mark));
        return sources.Select(source => source.Read(path)).FirstOrDefault(data => data is not null) is { } data
            && data.AsSpan().StartsWith("<"u8) && Encoding.UTF8.GetString(data) is var text && EndOfExample.IsMatch(text)
                ? Encoding.UTF8.GetBytes(EndOfExample.Replace(text, Mark.ToString())) : null;
    }

    public bool Has(string path) => path.EndsWith(Mark) && sources.Any(source => source.Has(path.TrimEnd(Mark)));
    public IEnumerable<string> Below(string folder) => [];
}
