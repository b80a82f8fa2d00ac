/*
 * Builds the JSON tree of a version 4.0.0 document from a LayoutSet and returns it as text.
 * Serialize goes through the lists of placed elements; Character and Furniture hand their own keys
 * to Owned, which appends those that all items share. JsonObject keeps its keys in the order of
 * insertion, so the order of the initializers is that of the text. No key is optional here, unlike
 * in LayoutWriter.
 */
using System.Text.Json.Nodes;
using System.Web;

namespace Ostra;

/// <summary>
/// Writes a hideout so that others can visit it without its owner's data. Readers take keys by their place, so the order in
/// here is part of the format.
/// </summary>
public static class LayoutSerializerV4
{
    /// <summary>
    /// LayoutSerializerRegistry looks up the serializer by this exact text when it reads the
    /// document, so the version must be registered there.
    /// </summary>
    public const string Version = "4.0.0";

    public static string Serialize(LayoutSet layout) => new JsonObject
    {
        ["header"] = new JsonObject { ["version"] = Version },
        ["restore_characters"] = Array(layout.Characters.Select(placed => placed.Character!), placed => Character(placed.ParentLayoutId, placed.LayoutId, placed.AnchorIndex, placed.PoseState, placed.Owned)),
        ["restore_furnitures"] = Array(layout.Furnitures.Select(placed => placed.Furniture!), Furniture),
        ["restore_back_ground"] = new JsonObject { ["owned"] = Owned([], layout.Background.Layouted.Owned) },
        ["restore_another_costume"] = Array(layout.AnotherCostumes.Select(placed => placed.AnotherCostume!), placed => Character(placed.ParentLayoutId, placed.LayoutId, placed.AnchorIndex, placed.PoseState, placed.Owned)),
    }.ToJsonString();

    /// <summary>
    /// Serves both kinds of couriers, as each has an OwnedCharacterResource.
    /// </summary>
    static JsonObject Character(string parentLayoutId, string layoutId, (int X, int Y) anchor, string poseState, OwnedCharacterResource owned) => new()
    {
        ["parent_layout_id"] = parentLayoutId,
        ["layout_id"] = layoutId,
        ["anchor_index_x"] = anchor.X,
        ["anchor_index_y"] = anchor.Y,
        ["pose_state"] = poseState,
        ["owned"] = Owned(new()
        {
            ["status_dto"] = Status(owned.Status),
            ["action_dtos"] = Array(owned.Actions, Action),
            ["released_action_dtos"] = Array(owned.ReleasedActions, Action),
            ["pair_character_tag"] = HttpUtility.UrlEncode(owned.PairCharacterTag),
            ["skin_tag"] = HttpUtility.UrlEncode(owned.SkinTag),
        }, owned),
    };

    static JsonObject Furniture(LayoutedFurniture placed) => new()
    {
        ["layout_id"] = placed.LayoutId,
        ["anchor_index_x"] = placed.AnchorIndex.X,
        ["anchor_index_y"] = placed.AnchorIndex.Y,
        ["owned"] = Owned(new() { ["size"] = (int)placed.Owned.Size }, placed.Owned),
    };

    /// <summary>
    /// Enums are written as numbers and cast back by LayoutReader.Status, so renumbering their
    /// members would change what stored rooms mean.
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
    /// The ids are cast because JsonArray takes nodes and not ints. SceneName is left out, as it
    /// follows from the id: 7 gives action_7.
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
    /// Adds to the given object and returns the same one. Each call needs a new object, as a
    /// JsonNode can have only one parent.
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
    /// An empty list gives [] rather than no key, so the reader still finds the name in its place.
    /// </summary>
    static JsonArray Array<T>(IEnumerable<T> items, Func<T, JsonObject> write) => new([.. items.Select(write)]);
}
