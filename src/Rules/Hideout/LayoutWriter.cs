/*
 * Builds the JSON tree of a HideoutLayoutDocument for the version it is given, and returns its
 * text. The LayoutParts decide which keys are written and whether the skin tag is encoded.
 * LayoutReader checks the same flags at the same places, so a change to the keys here needs its
 * counterpart there. Write starts the tree, Character and Furniture add what is special to their
 * elements, and Owned appends the shared keys last.
 */
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Web;

namespace Ostra;

/// <summary>Writes layout documents. Readers expect the keys in this order, so it is part of the format.</summary>
/// <param name="parts">The parts that the document's version has.</param>
sealed class LayoutWriter(string version, LayoutParts parts)
{
    // URL-encoded texts contain many characters that needn't be escaped again.
    static readonly JsonSerializerOptions UnescapedJson = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>
    /// One common bit is enough: version 2 has 15, so Pose (2) is written, but AnotherCostumes (16)
    /// isn't.
    /// </summary>
    bool Has(LayoutParts part) => (parts & part) != 0;

    public string Write(HideoutLayoutDocument layout)
    {
        // LayoutReader returns a null background if the stored one is missing, so a document that
        // was read with gaps can be refused here.
        var background = layout.Background ?? throw new ArgumentException("a layout needs a background", nameof(layout));
        var document = new JsonObject();
        // Must be the first key, as LayoutReader.VersionOf looks no further. Version 1 has no
        // header and is recognized by that.
        if (Has(LayoutParts.Header)) document["header"] = new JsonObject { ["version"] = version };
        document["restore_characters"] = Array(layout.Characters,
            placed => Character(placed.ParentLayoutId, placed.LayoutId, placed.AnchorIndex, placed.PoseState, placed.Owned));
        document["restore_furnitures"] = Array(layout.Furnitures, Furniture);
        document["restore_back_ground"] = new JsonObject { ["owned"] = Owned([], background.Owned) };
        // Before version 3 the costumes are left out, even if the layout has some.
        if (Has(LayoutParts.AnotherCostumes))
            document["restore_another_costume"] = Array(layout.AnotherCostumes,
                placed => Character(placed.ParentLayoutId, placed.LayoutId, placed.AnchorIndex, placed.PoseState, placed.Owned));
        return document.ToJsonString(UnescapedJson);
    }

    JsonObject Character(string parentLayoutId, string layoutId, CellIndex anchor, string poseState, OwnedCharacterResource owned)
    {
        var character = new JsonObject
        {
            ["parent_layout_id"] = parentLayoutId,
            ["layout_id"] = layoutId,
            ["anchor_index_x"] = anchor.X,
            ["anchor_index_y"] = anchor.Y,
        };
        // In version 1 the key is omitted and not set to null, because its reader expects owned
        // right after the anchor.
        if (Has(LayoutParts.Pose)) character["pose_state"] = poseState;
        var element = new JsonObject
        {
            ["status_dto"] = Status(owned.Status),
            ["action_dtos"] = Array(owned.Actions, Action),
            ["released_action_dtos"] = Array(owned.ReleasedActions, Action),
        };
        // Belongs between the released actions and skin_tag. Before version 4 the reader goes
        // straight from one to the other.
        if (Has(LayoutParts.PairTag)) element["pair_character_tag"] = HttpUtility.UrlEncode(owned.PairCharacterTag);
        element["skin_tag"] = Has(LayoutParts.EncodedSkinTag) ? HttpUtility.UrlEncode(owned.SkinTag) : owned.SkinTag;
        // Called last, so that category and the other shared keys follow those of the courier.
        character["owned"] = Owned(element, owned);
        return character;
    }

    /// <summary>
    /// The size is in the object before Owned adds to it, because LayoutReader.Furniture reads it
    /// first.
    /// </summary>
    static JsonObject Furniture(LayoutedFurniture placed) => new()
    {
        ["layout_id"] = placed.LayoutId,
        ["anchor_index_x"] = placed.AnchorIndex.X,
        ["anchor_index_y"] = placed.AnchorIndex.Y,
        ["owned"] = Owned(new() { ["size"] = (int)placed.Owned.Size }, placed.Owned),
    };

    /// <summary>
    /// LayoutReader.Status reads in exactly this order, which isn't that of the DTO's constructor,
    /// where power comes third.
    /// </summary>
    static JsonObject Status(CharacterStatusDto status) => new()
    {
        ["current_level"] = status.CurrentLevel,
        ["max_level"] = status.MaxLevel,
        ["current_exp"] = status.CurrentExp,
        ["current_level_need_exp"] = status.CurrentLevelNeedExp,
        ["next_level_need_exp"] = status.NextLevelNeedExp,
        ["rarity"] = (int)status.Rarity,
        ["limit_break_count"] = status.LimitBreakCount,
        ["piece_color_type"] = (int)status.PieceColor,
        ["power"] = status.Power,
    };

    /// <summary>
    /// The type is written as a plain number in all versions. From version 2 on, the reader turns a
    /// number that the enum doesn't define into OnFurniture, so such a type doesn't come back as it
    /// was.
    /// </summary>
    static JsonObject Action(HideoutAction action) => new()
    {
        ["action_id"] = action.ActionId,
        ["is_released"] = action.IsReleased,
        ["is_known_action"] = action.IsKnownAction,
        ["character_action_type"] = (int)action.CharacterActionType,
        ["activate_conditions_text"] = HttpUtility.UrlEncode(action.ActivateConditionsText),
        ["action_title"] = HttpUtility.UrlEncode(action.ActionTitle),
        ["character_ids"] = new JsonArray([.. action.CharacterIds.Select(id => (JsonNode)id)]),
        ["condition_dto"] = new JsonObject
        {
            ["action_conditions_id"] = action.Condition.ActionConditionsId,
            ["release_level"] = action.Condition.ReleaseLevel,
            ["release_conditions_text"] = HttpUtility.UrlEncode(action.Condition.ReleaseConditionsText),
        },
    };

    /// <summary>
    /// Changes element itself, so the caller's keys stay in front. The date has no default on
    /// reading, so FormatDate must give a text that TimeUtility.Parse accepts.
    /// </summary>
    static JsonObject Owned(JsonObject element, OwnedResource owned)
    {
        element["category"] = (int)owned.Category;
        element["resource_id"] = owned.ResourceId;
        element["layout_limit_count"] = owned.LayoutLimitCount;
        element["owned_count"] = owned.OwnedCount;
        element["is_cognized"] = owned.IsCognized;
        element["tag"] = HttpUtility.UrlEncode(owned.Tag);
        element["acquisition_at"] = TimeUtility.FormatDate(owned.AcquisitionAt);
        return element;
    }

    /// <summary>
    /// The spread runs write for all items at once and keeps their order.
    /// </summary>
    static JsonArray Array<T>(IEnumerable<T> items, Func<T, JsonObject> write) => new([.. items.Select(write)]);
}
