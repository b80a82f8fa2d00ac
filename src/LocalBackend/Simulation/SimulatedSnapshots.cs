/*
 * Answers a storage key with JSON made up on the spot for a simulated player, or null. Find takes
 * the folder and player id from the key, then Deck or SimulatedHideout builds the document, so
 * nothing is stored.
 */
using System.Text;
using System.Text.Json.Nodes;

namespace LocalBackend;

/// <summary>The teams and hideouts of simulated players, in the format in which real players save theirs.</summary>
public sealed class SimulatedSnapshots(PlayerRepository players)
{
    const string DeckFolder = "torva/Deck/prd/";
    const string HideoutFolder = "torva/hideout-layout/prd/";
    const string Ending = ".json";

    public byte[]? Find(string key)
    {
        var folder = key.StartsWith(DeckFolder, StringComparison.Ordinal) ? DeckFolder : HideoutFolder;
        // A key in neither folder fails here, since the line above falls back to HideoutFolder.
        // The folder ends in a slash and the ending starts with a dot, so they can't overlap in
        // the range below.
        if (!key.StartsWith(folder, StringComparison.Ordinal) || !key.EndsWith(Ending, StringComparison.Ordinal)) return null;
        var playerId = key[folder.Length..^Ending.Length];
        // Real players have an Account and get null.
        if (players.Find(playerId) is not { Account: null } player) return null;
        var json = folder == DeckFolder ? Deck(player) : SimulatedHideout.Of(player);
        return Encoding.UTF8.GetBytes(json.ToJsonString());
    }

    static JsonObject Deck(Player player) => new()
    {
        ["Datas"] = new JsonArray([.. SimulatedPlayers.TeamOf(player).Select(courier => new JsonObject
        {
            ["CharaUniqId"] = courier.Id,
            ["AnotherCostumeSkinId"] = 0,
            ["CurrentExp"] = courier.Experience,
            ["LimitBreakCount"] = courier.LimitBreaks,
            ["CurrentSkillLevel"] = courier.SkillLevel,
            ["Rarity"] = courier.Rarity,
        })]),
    };
}
