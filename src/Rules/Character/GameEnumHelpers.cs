/*
 * Maps enum members to the names used in sprite paths, reads others from text, and converts
 * between awakening status, costume setting and voice setting. The conversions check that the
 * value is defined in its own enum and then cast the number, so they depend on the enums sharing
 * their numbering. Unknown expressions fall back to the default face, whereas values that a
 * conversion can't map throw.
 */
using Ostra.InGame;

namespace Ostra;

/// <summary>The face that a courier makes in battle.</summary>
public enum CharaExpression { Default = 0, Attack = 1, Damage = 2, Smile = 3 }

/// <summary>Converts enum members to and from names in asset paths and data, and between awakenings, looks and voices.</summary>
public static class GameEnumHelpers
{
    const int AwakenedRarity = 4;

    /// <exception cref="ArgumentException">The piece has no such picture.</exception>
    public static string SpecialPieceEffectSprite(PieceType kind, PieceColor colour) =>
        $"Sprite/Effect/InGame/Piece/ef_piece_special_{PieceName(kind)}_{(colour == PieceColor.None ? "" : colour.ToString().ToLowerInvariant())}";

    /// <summary>
    /// Combined pieces reuse the picture of a simple one; KickKick, for instance, shows the
    /// vertical kick. A kind without an arm throws, so a new piece type needs an entry here.
    /// </summary>
    static string PieceName(PieceType kind) => kind switch
    {
        PieceType.None => "none",
        PieceType.Normal => "normal",
        PieceType.KickHorizontal => "kick_horizontal",
        PieceType.KickVertical or PieceType.KickKick or PieceType.PunchKick => "kick_vertical",
        PieceType.Punch or PieceType.PunchPunchVertical or PieceType.PunchPunchHorizontal => "punch",
        PieceType.Fire or PieceType.FireKick or PieceType.FirePunch or PieceType.FireFire => "spirit",
        _ => throw new ArgumentException($"no effect picture of {kind}"),
    };

    /// <summary>Returns the number of the skill voice that the player has chosen; 0 is the default one.</summary>
    public static int SelectedVoiceOf(int characterId) => CharacterLook.Owned(characterId)?.SettingSkillVoiceNumber ?? 0;

    /// <param name="text">In lower case.</param>
    public static CharaExpression ParseExpression(string text) => text switch
    {
        "attack" => CharaExpression.Attack,
        "damage" => CharaExpression.Damage,
        "smile" => CharaExpression.Smile,
        _ => CharaExpression.Default,
    };

    public static GachaType ParseGachaKind(string text) => EnumConvert.To<GachaType>(text);
    public static GachaLimitPlayType ParsePurchaseLimitKind(string text) => EnumConvert.To<GachaLimitPlayType>(text);

    // An awakening brings a look and a voice along.

    public static SettingCostumeType CostumeTypeOf(AwakeningStatus status) =>
        Enum.IsDefined(status) ? (SettingCostumeType)status
        : throw new NotImplementedException("覚醒ステータスに対応するSettingCostumeTypeが実装されていません (no outfit for this awakening)");

    /// <summary>
    /// The cast is right because 0 is the unawakened state and 1 the four-star awakening in both
    /// enums. A new member must get the same number in each, since the check covers the source enum
    /// alone.
    /// </summary>
    public static AwakeningStatus AwakeningStatusOfCostume(SettingCostumeType type) =>
        Enum.IsDefined(type) ? (AwakeningStatus)type
            : throw new NotImplementedException("SettingCostumeTypeに対応する覚醒ステータスが実装されていません (no awakening for this outfit)");

    /// <summary>
    /// Voices follow the same numbering as costumes, so status 1 gives the voice Rarity4Awakening.
    /// </summary>
    public static SettingVoiceType VoiceTypeOf(AwakeningStatus status) =>
        Enum.IsDefined(status) ? (SettingVoiceType)status
            : throw new NotImplementedException("覚醒ステータスに対応するSettingVoiceTypeが実装されていません (no voice for this awakening)");

    public static AwakeningStatus AwakeningStatusOfVoice(SettingVoiceType type) =>
        Enum.IsDefined(type) ? (AwakeningStatus)type
            : throw new NotImplementedException("SettingVoiceTypeに対応する覚醒ステータスが実装されていません (no awakening for this voice)");

    /// <summary>
    /// True for exactly 4; a rarity of 5 doesn't count.
    /// </summary>
    public static bool IsAwakeningRarity(int rarity) => rarity == AwakenedRarity;

    /// <summary>
    /// Default throws, because that look has no fixed rarity of its own: callers must handle it
    /// before they ask.
    /// </summary>
    public static int RarityOfCostume(SettingCostumeType type) => type == SettingCostumeType.Rarity4Awakening ? AwakenedRarity
        : throw new InvalidOperationException($"SettingCostumeType:{type} に対応するレアリティが取得できません。Typeに対するレアリティの指定を実装してください (no rarity for this outfit)");
}
