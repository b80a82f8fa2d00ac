using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Ostra.InGame.View;

/// <summary>Holds debug values that the scene sets: test teams for a raid, and the log of a battle that a player has sent.</summary>
public sealed class RaidInGameDebugView : SimpleViewBase
{
    bool _enableDebugDeckCharacter;
    InGameDebugView.DeckCharacterInfo[] _deckCharacters = [];
    RaidDeckInfo[] _raidDeck = [];
    string _puzzleLogString = "";

    public bool EnableDebugDeckCharacter => _enableDebugDeckCharacter;

    public override void Setup() { }

    public int[] GetDebugDeckCharacterIds() => [.. _deckCharacters.Select(courier => courier.CharacterUniqId).Distinct()];

    public PuzzleLogDetailForJson? GetPuzzleLogData() => InGameDebugView.ReadPuzzleLog(_puzzleLogString);

    /// <summary>
    /// Returns the teams that the scene sets. Empty places are filled with couriers who are in none
    /// of the teams. Couriers that the player doesn't own are added to their collection.
    /// </summary>
    public List<PlayerRaidDeckRecord[]> GetDebugDeck()
    {
        var used = _raidDeck.SelectMany(team => team.RaidDecks).Select(place => place.CharacterUniqId).ToHashSet();
        var next = 1;
        return [.. _raidDeck.Select(team => team.RaidDecks.Select(Fill).ToArray())];

        PlayerRaidDeckRecord Fill(RaidDeckCharacterInfo place, int i)
        {
            var courier = place.CharacterUniqId;
            if (courier < 1)
            {
                while (!used.Add(next)) next++;
                courier = next;
            }
            if (!CharacterAPI.IsOwned(courier)) CharacterAPI.AddNew(courier);
            var first = Owned(place.SupportCard1UniqId);
            var second = Owned(place.SupportCard2UniqId);
            var third = Owned(place.SupportCard3UniqId);
            return new()
            {
                DeckId = i + 1, DeckSlotNumber = 1, CharacterSlot = courier, CardSlot1 = first, CardSlot2 = second, CardSlot3 = third,
                UnlockCardSlot1 = first > 1, UnlockCardSlot2 = second > 1, UnlockCardSlot3 = third > 1,
            };
        }

        static int Owned(int keepsake) => SupportCardAPI.IsOwned(keepsake) ? keepsake : 0;
    }

    public sealed record RaidDeckCharacterInfo(int CharacterUniqId = 1, int SupportCard1UniqId = 1, int SupportCard2UniqId = 1,
        int SupportCard3UniqId = 1);

    /// <summary>A team, written in a scene as "courier:keepsake:keepsake:keepsake+courier...". Missing numbers are 1.</summary>
    public sealed record RaidDeckInfo(RaidDeckCharacterInfo[] RaidDecks) : IParsable<RaidDeckInfo>
    {
        public static RaidDeckInfo Parse(string text, IFormatProvider? provider) =>
            TryParse(text, provider, out var team) ? team : throw new FormatException(text);

        public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider,
            [MaybeNullWhen(false)] out RaidDeckInfo team)
        {
            team = new([.. (text ?? "").Split('+').Select(ParsePlace)]);
            return true;

            RaidDeckCharacterInfo ParsePlace(string place)
            {
                var numbers = place.Split(':');
                return new(At(0), At(1), At(2), At(3));

                int At(int i) => i < numbers.Length && int.TryParse(numbers[i], NumberStyles.None, provider, out var number) ? number : 1;
            }
        }
    }
}
