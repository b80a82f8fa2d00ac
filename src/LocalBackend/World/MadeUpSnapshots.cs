/*
 * Makes up the stored file of a player without an account at the moment somebody asks for it, so
 * nothing has to be saved. Find takes the player's id out of the key and has either Deck or
 * Hideout build the JSON. Both ask Townsfolk for the team, which comes out alike for the same id
 * and level, so the two files agree. Hideout draws the rest from a random generator seeded by the
 * player's id, and wraps each thing it places with Owned.
 */
using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;

namespace LocalBackend;

/// <summary>The teams and hideouts of made-up players, in the form in which real players store theirs.</summary>
public sealed class MadeUpSnapshots(PlayerBook players)
{
    private const string DeckFolder = "torva/Deck/prd/";
    private const string HideoutFolder = "torva/hideout-layout/prd/";
    private const string Ending = ".json";

    /// <summary>
    /// Series is sent as the tag and Size as the size. Hideout removes duplicates by whole row, so
    /// an id listed twice with different sizes could turn up twice in one hideout.
    /// </summary>
    private static readonly (int Id, string Series, int Size)[] Furniture =
    [
        (1, "Dockside", 2), (2, "Home", 1), (3, "Dockside", 2), (4, "Dockside", 2), (5, "Dispatch", 2), (6, "Dispatch", 1),
        (7, "Dockside", 2), (8, "Workshop", 2), (9, "Workshop", 1), (10, "Workshop", 1), (11, "Workshop", 2),
        (12, "Workshop", 1), (13, "Workshop", 1), (14, "Workshop", 2), (15, "Noodle stand", 2), (16, "Noodle stand", 1),
        (17, "Noodle stand", 1), (18, "Noodle stand", 1), (19, "Noodle stand", 1), (20, "Noodle stand", 1),
        (21, "Rooftop garden", 1), (22, "Rooftop garden", 1), (23, "Rooftop garden", 1), (24, "Rooftop garden", 1),
        (25, "Lantern night", 1), (26, "Lantern night", 1), (27, "Lantern night", 1), (28, "Rooftop garden", 3),
        (29, "Home", 2), (30, "Dispatch", 3), (31, "Lantern night", 1), (32, "Dockside", 1), (33, "Lantern night", 2),
        (34, "Dockside", 1), (35, "Dispatch", 2), (36, "Home", 1), (37, "Dispatch", 1), (38, "Dispatch", 1),
        (39, "Dispatch", 1), (40, "Home", 1), (41, "Home", 1), (42, "Dockside", 1), (43, "Dockside", 1),
    ];

    /// <summary>Where furniture stands without touching: far enough apart for the largest piece.</summary>
    private static readonly (int X, int Y)[] Spots =
    [
        .. from y in new[] { 2, 8, 14, 20 } from x in new[] { 12, 18, 24 } select (x, y),
    ];

    /// <summary>
    /// Returns null for other keys, unknown ids and players with an account. For example,
    /// torva/Deck/prd/104000000.json gives the team of player 104000000.
    /// </summary>
    public byte[]? Find(string key)
    {
        // A key outside the deck folder is taken for a hideout here, and the next check turns it
        // down if it isn't one.
        var folder = key.StartsWith(DeckFolder, StringComparison.Ordinal) ? DeckFolder : HideoutFolder;
        // The folder ends with a slash and the ending starts with a dot, so they can't overlap and
        // the range between them is never negative.
        if (!key.StartsWith(folder, StringComparison.Ordinal) || !key.EndsWith(Ending, StringComparison.Ordinal)
            || players.Find(key[folder.Length..^Ending.Length]) is not { Account: null } player)
        {
            return null;
        }
        var json = folder == DeckFolder ? Deck(player) : Hideout(player);
        return Encoding.UTF8.GetBytes(json.ToJsonString());
    }

    private static JsonObject Deck(Player player) => new()
    {
        ["Datas"] = new JsonArray([.. Townsfolk.TeamOf(player).Select(courier => new JsonObject
        {
            ["CharaUniqId"] = courier.Id,
            ["AnotherCostumeSkinId"] = 0,
            ["CurrentExp"] = courier.Experience,
            ["LimitBreakCount"] = courier.LimitBreaks,
            ["CurrentSkillLevel"] = courier.SkillLevel,
            ["Rarity"] = courier.Rarity,
        })]),
    };

    private static JsonObject Hideout(Player player)
    {
        // The order of the draws below is part of the result: spots, pieces, the id of each piece,
        // then the background. A draw added or moved changes the hideouts of the made-up players.
        var random = Townsfolk.RandomFor(player.Id, 4);
        var spots = Spots.ToArray();
        random.Shuffle(spots);
        // One more piece for every five levels: 3 at level 1, 5 at level 12, and 8 from level 25
        // on.
        var furnished = Math.Clamp(3 + player.Profile.Level / 5, 3, 8);
        // Couriers get the spots that furniture leaves. With 8 pieces on the 12 spots, only 4 of a
        // team of 6 are shown.
        var team = Townsfolk.TeamOf(player).Take(spots.Length - furnished);
        var since = player.RegisteredAt.ToString("yyyy-M-d H:mm:ss", CultureInfo.InvariantCulture);
        // Draws can repeat, so 40 are made to have enough different ones left. As their number is
        // fixed, a player who reaches a higher level keeps the earlier pieces in place and gets
        // more.
        var pieces = random.GetItems(Furniture, 40).Distinct().Take(furnished).ToArray();
        return new()
        {
            ["header"] = new JsonObject { ["version"] = "4.0.0" },
            ["restore_characters"] = new JsonArray([.. team.Select((courier, i) => Character(courier, spots[furnished + i], since))]),
            ["restore_furnitures"] = new JsonArray([.. pieces.Select((piece, i) => FurnitureAt(piece, spots[i], since, random))]),
            ["restore_back_ground"] = new JsonObject { ["owned"] = Owned(new(), 3, random.Next(1, 7), "default", since) },
            ["restore_another_costume"] = new JsonArray(),
        };
    }

    /// <summary>
    /// The highest level is the courier's cap plus 5 for each limit break, the same bound that
    /// TeamOf keeps to, so 2 breaks add 10. The experience for the next level is read from a copy
    /// of the courier one level up.
    /// </summary>
    private static JsonObject Character(Courier courier, (int X, int Y) spot, string since) => new()
    {
        ["parent_layout_id"] = "",
        ["layout_id"] = $"1_{courier.Id}",
        ["anchor_index_x"] = spot.X,
        ["anchor_index_y"] = spot.Y,
        ["pose_state"] = "Empty",
        ["owned"] = Owned(new()
        {
            ["status_dto"] = new JsonObject
            {
                ["current_level"] = courier.Level,
                ["max_level"] = Courier.LevelCap(courier.Id) + courier.LimitBreaks * 5,
                ["current_exp"] = courier.Experience,
                ["current_level_need_exp"] = courier.Experience,
                ["next_level_need_exp"] = (courier with { Level = courier.Level + 1 }).Experience,
                ["rarity"] = courier.Rarity,
                ["limit_break_count"] = courier.LimitBreaks,
                ["piece_color_type"] = courier.Colour,
                ["power"] = courier.Power,
            },
            ["action_dtos"] = new JsonArray(),
            ["released_action_dtos"] = new JsonArray(),
            ["pair_character_tag"] = "",
            ["skin_tag"] = "",
        }, 1, courier.Id, "", since),
    };

    private static JsonObject FurnitureAt((int Id, string Series, int Size) piece, (int X, int Y) spot, string since, Random random)
    {
        // Taken from the seeded generator instead of Guid.NewGuid, so that a piece has the same
        // layout id each time the hideout is asked for.
        var guid = new byte[16];
        random.NextBytes(guid);
        return new()
        {
            ["layout_id"] = $"2_{piece.Id}_{new Guid(guid)}",
            ["anchor_index_x"] = spot.X,
            ["anchor_index_y"] = spot.Y,
            ["owned"] = Owned(new() { ["size"] = piece.Size }, 2, piece.Id, piece.Series, since),
        };
    }

    /// <summary>The reader takes these keys by their place, so they come last and in this order.</summary>
    private static JsonObject Owned(JsonObject element, int category, int resourceId, string tag, string since)
    {
        // Fills and returns the object it was given, so callers pass a new one each time: a JSON
        // node can have only one parent.
        element["category"] = category;
        element["resource_id"] = resourceId;
        element["layout_limit_count"] = 1;
        element["owned_count"] = 1;
        element["is_cognized"] = true;
        element["tag"] = tag;
        element["acquisition_at"] = since;
        return element;
    }
}
