using System.Text;
using System.Text.RegularExpressions;

namespace Ostra.Tests.UI;

/// <summary>
/// Finds texts that still say what their template has as an example, because no code has set them. Each example gets an invisible mark,
/// as the real text can be the same.
/// </summary>
sealed partial class ExampleTexts(IReadOnlyList<IAssetSource> sources) : IAssetSource
{
    const char Mark = '\u200B';

    public string Name => "marked examples";

    [GeneratedRegex("""(?<=<Text (?=[^>]*\bfield=")[^>]*\bvalue="[^"]+)(?=")""")]
    private static partial Regex EndOfExample { get; }

    /// <summary>Marks the examples in all templates that are read from now on, until the game starts again.</summary>
    public static void MarkAll() => Assets.Restart([new ExampleTexts(Assets.Sources), .. Assets.Sources]);

    /// <summary>Ignores examples that are only a zero or a sign, as some texts never say anything else.</summary>
    public static IEnumerable<string> Find(IEnumerable<Node> roots) =>
        from root in roots
        from text in root.All<Text>()
        where text.Value.EndsWith(Mark) && text.Value.Any(letter => letter != '0' && char.IsLetterOrDigit(letter)) && OverlappingTexts.IsSeen(text)
        select $"{text.Node.Parent?.Name}/{text.Node.Name} only says its example, \"{text.Value.TrimEnd(Mark)}\"";

    public byte[]? Read(string path) => sources.Select(source => source.Read(path)).FirstOrDefault(data => data is not null) is { } data
        && data.AsSpan().StartsWith("<"u8) && Encoding.UTF8.GetString(data) is var text && EndOfExample.IsMatch(text)
            ? Encoding.UTF8.GetBytes(EndOfExample.Replace(text, Mark.ToString())) : null;

    public bool Has(string path) => false;
    public IEnumerable<string> Below(string folder) => [];
}
