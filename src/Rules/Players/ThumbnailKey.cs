using System.Globalization;

namespace Ostra;

/// <summary>The picture that a player shows to others: a courier, the costume it wears, and the rarity (4 for an awakened look).</summary>
/// <param name="SkinId">0 for the standard costume.</param>
public readonly record struct ThumbnailKey(int CharacterId, int SkinId, int Rarity)
{
    /// <summary>Parses "12", "12_3", "12_r4" and "12_3_r4". Never throws, because texts from other players can be invalid.</summary>
    public static ThumbnailKey Parse(string? text)
    {
        var numbers = new List<int>();
        var rarity = 0;
        // Ignore everything after the third number.
        foreach (var piece in (text ?? "").Split('_').TakeWhile(_ => numbers.Count < 3))
        {
            if (rarity == 0 && piece.StartsWith('r')) rarity = Number(piece[1..]);
            else numbers.Add(Number(piece));
        }
        var character = numbers.ElementAtOrDefault(0);
        if (character > 0 && rarity == 0) rarity = CharacterMasterAPI.GetCharacterEntity(character)?.Rarity ?? 0;
        return new(character, numbers.ElementAtOrDefault(1), rarity);
    }

    public PieceColor Color => (PieceColor)(CharacterMasterAPI.GetCharacterBattleEntity(CharacterId)?.PieceColor ?? 0);

    public override string ToString() => SkinId == 0 ? $"{CharacterId}_r{Rarity}" : $"{CharacterId}_{SkinId}_r{Rarity}";

    static int Number(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
