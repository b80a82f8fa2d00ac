using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.Json;

namespace Ostra.InGame.View;

/// <summary>Holds debug values that the scene sets: a test team, and the log of a battle that a player has sent.</summary>
public sealed class InGameDebugView : SimpleViewBase
{
    bool _enableDebugDeckCharacter;
    DeckCharacterInfo[] _deckCharacters = [];
    string _puzzleLogString = "";

    public bool EnableDebugDeckCharacter => _enableDebugDeckCharacter;

    public override void Setup() { }

    public int[] GetDebugDeckCharacterIds() => [.. _deckCharacters.Select(courier => courier.CharacterUniqId).Distinct()];

    public PuzzleLogDetailForJson? GetPuzzleLogData() => ReadPuzzleLog(_puzzleLogString);

    internal static PuzzleLogDetailForJson? ReadPuzzleLog(string log) =>
        log.Length == 0 ? null : JsonSerializer.Deserialize<PuzzleLogDetailForJson>(Uri.UnescapeDataString(log));

    /// <summary>A courier, written in a scene as "courier:level:limit breaks". Missing numbers are 1.</summary>
    public sealed record DeckCharacterInfo(int CharacterUniqId = 1, int Level = 1, int LevelLimitBreak = 1) : IParsable<DeckCharacterInfo>
    {
        public static DeckCharacterInfo Parse(string text, IFormatProvider? provider) =>
            TryParse(text, provider, out var courier) ? courier : throw new FormatException(text);

        public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider,
            [MaybeNullWhen(false)] out DeckCharacterInfo courier)
        {
            int[] numbers = [.. (text ?? "").Split(':').Select(NumberOf)];
            courier = numbers switch
            {
                [var id] => new(id),
                [var id, var level] => new(id, level),
                [var id, var level, var limit] => new(id, level, limit),
                _ => null,
            };
            return courier is not null;

            int NumberOf(string part) => int.TryParse(part, NumberStyles.None, provider, out var number) ? number : 1;
        }
    }
}
