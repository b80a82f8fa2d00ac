using System.Globalization;
using System.Text.Json.Nodes;

namespace LocalBackend;

/// <summary>
/// Generates the hideout of a simulated player, in the format in which real players save theirs. It has corners
/// with a theme each, more of them at higher levels, and the player's couriers sit and stand about in them.
/// </summary>
static class SimulatedHideout
{
    const int BackgroundCount = 6;
    const float SlantPerRow = 0.625f;

    /// <summary>
    /// The furniture of a corner, with cells counted from its front left one, and places for couriers: on the
    /// floor, or on a seat of the piece of furniture that has the index OnPiece in Pieces.
    /// </summary>
    sealed record Corner((int Piece, int X, int Y)[] Pieces, params (int OnPiece, int X, int Y)[] Places);

    const int Floor = -1;

    /// <summary>Where a courier can perform the action that it has learned. The numbers are those in saved rooms.</summary>
    enum ActionKind { OnFurniture = 2, OnGround = 3, Always = 4 }

    sealed record CourierAction(int Id, ActionKind Kind);

    /// <summary>The actions by the courier's id.</summary>
    static readonly Dictionary<int, CourierAction> Actions = new()
    {
        [1] = new(1, ActionKind.OnFurniture), [3] = new(11, ActionKind.OnFurniture), [4] = new(3, ActionKind.OnFurniture),
        [5] = new(6, ActionKind.Always), [6] = new(14, ActionKind.OnFurniture),
        [9] = new(10, ActionKind.OnGround), [10] = new(12, ActionKind.OnGround), [11] = new(4, ActionKind.OnGround),
        [13] = new(8, ActionKind.OnGround), [15] = new(7, ActionKind.Always),
    };

    static readonly Corner[] Corners =
    [
        new([(29, 0, 0), (1, 0, 3), (25, 4, 4), (18, 1, 0)], (1, 0, 0), (1, 2, 0)),
        new([(28, 0, 0), (2, 1, 1), (26, 3, 3), (37, 0, 5)], (1, 0, 0), (Floor, 3, 0)),
        new([(11, 0, 4), (13, 3, 0)], (Floor, 1, 1)),
        new([(15, 0, 4), (16, 3, 5), (18, 3, 0)], (Floor, 1, 1)),
        new([(22, 0, 4), (24, 2, 5), (21, 4, 3), (23, 0, 0)], (Floor, 2, 1)),
        new([(31, 0, 4), (33, 2, 4)], (Floor, 0, 0), (Floor, 2, 0)),
        new([(38, 0, 5), (39, 4, 4), (43, 3, 0), (6, 0, 1)], (3, 0, 0)),
        new([(10, 0, 5), (9, 3, 4), (8, 0, 1)], (2, 0, 0)),
        new([(32, 0, 5), (21, 4, 4), (7, 0, 1)], (2, 1, 0)),
        new([(3, 0, 2), (25, 4, 4), (34, 3, 0)], (0, 0, 0)),
        new([(27, 0, 5), (4, 0, 2), (42, 3, 0)], (1, 0, 0)),
        new([(14, 0, 4), (12, 0, 0)], (Floor, 2, 1)),
        new([(30, 0, 0), (35, 0, 4), (36, 3, 5)], (Floor, 1, 1)),
        new([(29, 0, 0), (5, 0, 3), (41, 4, 4)], (1, 0, 0), (1, 2, 0)),
    ];

    static readonly (string Series, int Size)[] Furniture =
    [
        ("Dockside", 2), ("Home", 1), ("Dockside", 2), ("Dockside", 2), ("Dispatch", 2), ("Dispatch", 1), ("Dockside", 2), ("Workshop", 2),
        ("Workshop", 1), ("Workshop", 1),
        ("Workshop", 2), ("Workshop", 1), ("Workshop", 1), ("Workshop", 2), ("Noodle stand", 2), ("Noodle stand", 1), ("Noodle stand", 1),
        ("Noodle stand", 1),
        ("Noodle stand", 1), ("Noodle stand", 1), ("Rooftop garden", 1), ("Rooftop garden", 1), ("Rooftop garden", 1),
        ("Rooftop garden", 1), ("Lantern night", 1),
        ("Lantern night", 1), ("Lantern night", 1), ("Rooftop garden", 3), ("Home", 2), ("Dispatch", 3), ("Lantern night", 1),
        ("Dockside", 1), ("Lantern night", 2),
        ("Dockside", 1), ("Dispatch", 2), ("Home", 1), ("Dispatch", 1), ("Dispatch", 1), ("Dispatch", 1), ("Home", 1), ("Home", 1),
        ("Dockside", 1), ("Dockside", 1),
    ];

    /// <summary>
    /// The positions of the corners, in the order in which a room is filled: first those that a
    /// visitor sees at once. X counts half cells from the room's left side, Y rows from the front.
    /// </summary>
    static readonly (float X, int Y)[] CornerPositions =
    [
        (37.5f, 12), (49.5f, 3), (49.5f, 20), (37.5f, 21), (37.5f, 3), (49.5f, 12), (25.5f, 12), (61.5f, 12), (25.5f, 3), (61.5f, 20),
    ];

    public static JsonObject Of(Player player)
    {
        var random = SimulatedPlayers.RandomFor(player.Id, 4);
        var corners = Corners.ToArray();
        random.Shuffle(corners);
        corners = corners[..Math.Clamp(3 + player.Profile.Level / 6, 3, CornerPositions.Length)];
        var since = player.RegisteredAt.ToString("yyyy-M-d H:mm:ss", CultureInfo.InvariantCulture);

        var pieces = corners.Select(FurnitureOf).ToArray();
        // Fill the first place of every corner before any second one.
        var places =
            from corner in corners.Index()
            from place in corner.Item.Places.Index()
            orderby place.Index
            select (Corner: corner.Index, Place: place.Item);
        return new()
        {
            ["header"] = new JsonObject { ["version"] = "4.0.0" },
            ["restore_characters"] = new JsonArray([.. SimulatedPlayers.TeamOf(player).Zip(places, (courier, at) => Put(courier, at.Corner, at.Place))]),
            ["restore_furnitures"] = new JsonArray([.. pieces.SelectMany(corner => corner)]),
            ["restore_back_ground"] = new JsonObject { ["owned"] = Owned(new(), 3, random.Next(1, BackgroundCount + 1), "default", since) },
            ["restore_another_costume"] = new JsonArray(),
        };

        JsonObject[] FurnitureOf(Corner corner, int index) =>
            [.. corner.Pieces.Select(piece => FurnitureAt(piece.Piece, CellAt(index, piece.X, piece.Y), since, random))];

        JsonObject Put(Courier courier, int corner, (int OnPiece, int X, int Y) place)
        {
            if (place.OnPiece == Floor) return Character(courier, "", CellAt(corner, place.X, place.Y), random, since);
            var seat = $"{pieces[corner][place.OnPiece]["layout_id"]}_1";
            return Character(courier, seat, (place.X, place.Y), random, since);
        }
    }

    /// <summary>Converts a position within a corner to a cell of the room. The room is slanted, so rows further back begin further right.</summary>
    static (int X, int Y) CellAt(int corner, int x, int y)
    {
        var (left, front) = CornerPositions[corner];
        return ((int)MathF.Round((left - SlantPerRow * front) / 2) + x, front + y);
    }

    static JsonObject Character(Courier courier, string seat, (int X, int Y) cell, Random random, string since) => new()
    {
        ["parent_layout_id"] = seat,
        ["layout_id"] = $"1_{courier.Id}",
        ["anchor_index_x"] = cell.X,
        ["anchor_index_y"] = cell.Y,
        ["pose_state"] = PoseOf(courier, isOnFloor: seat == "", random),
        ["owned"] = Owned(new()
        {
            ["status_dto"] = new JsonObject
            {
                ["current_level"] = courier.Level,
                ["max_level"] = courier.MaxLevel,
                ["current_exp"] = courier.Experience,
                ["current_level_need_exp"] = courier.Experience,
                ["next_level_need_exp"] = (courier with { Level = Math.Min(courier.Level + 1, courier.MaxLevel) }).Experience,
                ["rarity"] = courier.Rarity,
                ["limit_break_count"] = courier.LimitBreaks,
                ["piece_color_type"] = courier.Colour,
                ["power"] = courier.Power,
            },
            ["action_dtos"] = ActionsOf(courier.Id),
            ["released_action_dtos"] = ActionsOf(courier.Id),
            ["pair_character_tag"] = "",
            ["skin_tag"] = "",
        }, 1, courier.Id, "", since),
    };

    static string PoseOf(Courier courier, bool isOnFloor, Random random)
    {
        var here = isOnFloor ? ActionKind.OnGround : ActionKind.OnFurniture;
        var kind = Actions.GetValueOrDefault(courier.Id)?.Kind;
        if (kind == ActionKind.Always || kind == here) return $"{kind}";
        return random.Next(3) == 0 ? "Smile" : "Default";
    }

    /// <summary>Leaves the texts empty: the game that shows the hideout fills them in.</summary>
    static JsonArray ActionsOf(int courier)
    {
        if (!Actions.TryGetValue(courier, out var move)) return [];
        return new(new JsonObject
        {
            ["action_id"] = move.Id,
            ["is_released"] = true,
            ["is_known_action"] = true,
            ["character_action_type"] = (int)move.Kind,
            ["activate_conditions_text"] = "",
            ["action_title"] = "",
            ["character_ids"] = new JsonArray(courier),
            ["condition_dto"] = new JsonObject { ["action_conditions_id"] = 0, ["release_level"] = 0, ["release_conditions_text"] = "" },
        });
    }

    static JsonObject FurnitureAt(int piece, (int X, int Y) cell, string since, Random random)
    {
        var guid = new byte[16];
        random.NextBytes(guid);
        var (series, size) = Furniture[piece - 1];
        return new()
        {
            ["layout_id"] = $"2_{piece}_{new Guid(guid)}",
            ["anchor_index_x"] = cell.X,
            ["anchor_index_y"] = cell.Y,
            ["owned"] = Owned(new() { ["size"] = size }, 2, piece, series, since),
        };
    }

    /// <summary>Adds the members that all elements have. They come last and in this order, because they are read by position.</summary>
    static JsonObject Owned(JsonObject element, int category, int resourceId, string tag, string since)
    {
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
