/*
 * Builds an immutable ranking row from one JSON node, turning its members into text and numbers on
 * the way.
 */
using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>One row of a ranking.</summary>
public sealed record RankingUserResponse(
    string UserSubId,
    string Nickname,
    string Thumbnail,
    int UserLevel,
    int Emblem,
    int DeckPower,
    int Rank,
    long Score)
{
    /// <summary>
    /// The emblem's length is tested before parsing, so an empty text gives 1 instead of reaching
    /// ToInt. The score is parsed from text as a long, beyond the range of an int.
    /// </summary>
    public static RankingUserResponse Read(JsonNode? json) => new(
        json.Text(ResponseParamKey.Gtod),
        json.Text(ResponseParamKey.Ncn),
        json.Text(ResponseParamKey.Thb, "1"),
        json.Int(ResponseParamKey.Lv, "1"),
        json.Text(ResponseParamKey.Elm) is { Length: > 0 } emblem ? emblem.ToInt() : 1,
        json.Int(ResponseParamKey.Dcp, "0"),
        json.Int(ResponseParamKey.Grk, "0"),
        json.Text(ResponseParamKey.Grs, "0").ToLong());
}
