using System.Text.RegularExpressions;
using Packer;

namespace Ostra.Texts;

/// <summary>The code asks for texts and numbers by key. A key that no table has would show up only on a player's screen.</summary>
public sealed partial class TextKeyTests
{
    // The table in which each reader looks up its keys.
    static readonly (string Reader, string Table)[] Readers =
    [
        ("LocalizedText", "texts/en.tsv"),
        ("CommonConstants", "master/outgame/parameter.tsv"), ("CommonTexts", "master/outgame/word.tsv"),
        ("BankConstants", "master/bank/bank_parameter.tsv"), ("BankTexts", "master/bank/bank_word.tsv"),
        ("GoldPassConstants", "master/gold.pass/gold_pass_parameter.tsv"),
        ("IdleEventConstants", "master/idle/idle_parameter.tsv"), ("IdleEventTexts", "master/idle/idle_word.tsv"),
        ("MarathonEventConstants", "master/marathon/marathon_parameter.tsv"), ("MiniGameConstants", "master/mini.game/mini_game_parameter.tsv"),
        ("RaidEventConstants", "master/raid/raid_parameter.tsv"),
        ("InGameParameter", "master/ingame/parameter_ingame.tsv"), ("InGameTextConstants", "master/ingame/word_ingame.tsv"),
    ];

    [Fact]
    public void Every_key_in_the_code_exists_in_its_table()
    {
        var files = Directory.GetFiles(Path.Combine(Checkout.Folder!, "src"), "*.cs", SearchOption.AllDirectories);
        var code = files.Where(file => !file.Contains("/obj/")).Select(File.ReadAllText).ToList();
        var missing = new List<string>();
        foreach (var (reader, table) in Readers)
        {
            var rows = File.ReadLines(Path.Combine(Checkout.Content, table)).Select(line => line.Split('\t')).ToList();
            var column = Math.Max(0, Array.FindIndex(rows[0], name => name is "key" or "keyword"));
            var keys = rows.Skip(1).Select(row => row[column]).ToHashSet();
            var asked = code.SelectMany(text => Regex.Matches(text, reader + """\.(?:Get\w*|Format)\((\$?)"([^"]+)"(?! \+)""")).ToList();
            missing.AddRange(asked
                .Where(match => match.Groups[1].Value == "$" ? !keys.Any(Pattern(match.Groups[2].Value).IsMatch) : !keys.Contains(match.Groups[2].Value))
                .Select(match => $"{table}: {match.Groups[2].Value}"));
        }
        Assert.Equal([], missing.Distinct());
    }

    /// <summary>Matches the keys that an interpolated string can produce: its parts in braces can be any text.</summary>
    static Regex Pattern(string interpolated) => new("^" + Regex.Escape(Hole().Replace(interpolated, "\u0001")).Replace("\u0001", ".+") + "$");

    [GeneratedRegex("""\{[^}]*\}""")]
    private static partial Regex Hole();
}
