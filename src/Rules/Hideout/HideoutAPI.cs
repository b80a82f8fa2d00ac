/*
 * Joins the master data of the hideout with the rows that the player owns. For a courier's
 * actions, the path leads from the courier's action set to its rows, then to the owned record of
 * each, and BuildAction adds the condition, the name and the participants. Translate takes the
 * same last step for an action that comes with another hideout's data. Lookups by id return null
 * for an unknown id, and most of them log an error too, so callers have to handle null.
 */
namespace Ostra;

/// <summary>
/// The things of the hideout: this part looks them up, and lists what couriers do there.
/// </summary>
public static partial class HideoutAPI
{
    /// <summary>
    /// These indexes hold only the way to get the key. The list is handed over with each lookup, so
    /// an index must be used with the list of its own row type.
    /// </summary>
    static readonly MasterIndex<LayoutableFurnitureEntity, int> Furnitures = new(row => row.FurnitureUniqId);
    static readonly MasterIndex<LayoutableBackgroundEntity, int> Backgrounds = new(row => row.BackgroundUniqId);
    static readonly MasterIndex<LayoutableCharacterEntity, int> Characters = new(row => row.CharacterUniqId);
    static readonly MasterIndex<LayoutableAnotherCostumeEntity, int> AnotherCostumes = new(row => row.AnotherCostumeUniqId);
    /// <summary>
    /// The same list is indexed twice: by set to list what a courier can do, and by action to grant
    /// or find a single action.
    /// </summary>
    static readonly MasterIndex<CharacterActionSetEntity, int> ActionsBySet = new(row => row.ActionSetId),
        ActionsById = new(row => row.ActionId);
    static readonly MasterIndex<ActionTargetSetEntity, int> TargetsBySet = new(row => row.ActionTargetSetId);

    /// <summary>
    /// Read again at each use, so lookups follow the container that the instance holds at that
    /// moment.
    /// </summary>
    static HideoutMasterContainer Rows => DataContainers.Instance.Hideout;
    public static LayoutableFurnitureEntity? GetFurniture(int furnitureUniqId) =>
        LogIfMissing(Furnitures.Find(Rows.LayoutableFurnitureList, furnitureUniqId), furnitureUniqId);
    public static LayoutableBackgroundEntity? GetBackground(int backgroundUniqId) =>
        LogIfMissing(Backgrounds.Find(Rows.LayoutableBackgroundList, backgroundUniqId), backgroundUniqId);
    public static LayoutableCharacterEntity? GetHideoutCharacter(int characterUniqId) =>
        LogIfMissing(Characters.Find(Rows.LayoutableCharacterList, characterUniqId), characterUniqId);
    public static LayoutableAnotherCostumeEntity? GetHideoutAnotherCostume(int anotherCostumeUniqId) =>
        LogIfMissing(AnotherCostumes.Find(Rows.LayoutableAnotherCostumeList, anotherCostumeUniqId), anotherCostumeUniqId);

    /// <summary>
    /// Returns an empty text, without logging, if the list isn't there or doesn't contain the
    /// series.
    /// </summary>
    public static string GetSeriesName(int seriesId) =>
        DataContainers.Instance.Outgame.HideoutObjectSeriesList?.Find(row => row.SeriesId == seriesId)?.SeriesName ?? "";

    /// <summary>
    /// An unknown id gives (0, 0), after GetFurniture has logged it.
    /// </summary>
    public static (int SeriesId, int ResourceId) GetFurnitureSeries(int furnitureUniqId) =>
        GetFurniture(furnitureUniqId) is { } furniture ? (furniture.SeriesId, furniture.SeriesResourceId) : (0, 0);
    public static (int SeriesId, int ResourceId) GetBackgroundSeries(int backgroundUniqId) =>
        GetBackground(backgroundUniqId) is { } background ? (background.SeriesId, background.SeriesResourceId) : (0, 0);

    /// <param name="furnitureUniqId">The id as text, as rewards contain it.</param>
    public static string GetFurnitureName(string furnitureUniqId) =>
        GetFurniture(NumberText.OrZero(furnitureUniqId))?.FurnitureName ?? "";
    /// <param name="backgroundUniqId">The id as text, as rewards contain it.</param>
    public static string GetBackgroundName(string backgroundUniqId) =>
        GetBackground(NumberText.OrZero(backgroundUniqId))?.BackgroundName ?? "";

    /// <summary>
    /// Null means that the player doesn't own it. Unlike the master lookups, this logs nothing.
    /// </summary>
    public static PlayerHideoutOwnedFurnitureRecord? GetOwnedFurniture(int furnitureUniqId) =>
        Player.PlayerHideoutOwnedFurnitureList.Find(row => row.ResourceId == furnitureUniqId);
    public static PlayerHideoutOwnedBackgroundRecord? GetOwnedBackground(int backgroundUniqId) =>
        Player.PlayerHideoutOwnedBackgroundList.Find(row => row.ResourceId == backgroundUniqId);

    /// <summary>Returns the items that the player hasn't seen in the lists yet, without costumes of couriers that the player doesn't have.</summary>
    public static IPlayerHideoutOwnedItemRecord[] GetNewItems() =>
    [
        .. Player.PlayerHideoutOwnedCharacterList.Where(row => !row.IsCognized
            && CharacterMasterAPI.GetCharacterEntity(row.ResourceId) is not null),
        .. Player.PlayerHideoutOwnedFurnitureList.Where(row => !row.IsCognized),
        .. Player.PlayerHideoutOwnedBackgroundList.Where(row => !row.IsCognized),
        .. Player.PlayerHideoutOwnedAnotherCostumeList.Where(row => !row.IsCognized && HasWearer(row.ResourceId)),
    ];

    /// <summary>
    /// The costume leads to its courier through the master data. The result is false if the costume
    /// is unknown there or the player doesn't own that courier.
    /// </summary>
    static bool HasWearer(int anotherCostumeUniqId) => AnotherCostumeMasterAPI.GetAnotherCostumeEntity(anotherCostumeUniqId) is { } costume
        && Player.PlayerHideoutOwnedCharacterList.Exists(wearer => wearer.ResourceId == costume.CharacterUniqId);

    /// <summary>Returns the actions of a courier that the player has, including those that aren't released yet.</summary>
    public static HideoutAction[] GetCharacterActions(int characterUniqId)
    {
        // An unknown courier has no actions; the lookup has already logged the id.
        if (GetHideoutCharacter(characterUniqId) is not { } character) return [];
        // Fetched once before the loop, since each action without a condition shows the same text.
        var unconditional = LocalizedText.Get("hideout-api-character-action-has-not-conditions-release-conditions");
        var actions = new List<HideoutAction>();
        foreach (var row in GetActionSet(character.ActionSetId))
        {
            // An action of the set without an owned record is logged as an error and left out. The
            // actions must therefore have been granted before, by GrantActionsOf or
            // GrantMissingActions.
            var owned = LogIfMissing(Player.PlayerHideoutOwnedActionList.Find(record => record.ActionId == row.ActionId), row.ActionId);
            // BuildAction returns null if master data for the condition or the name is missing.
            // Only that action is dropped; the others stay in the list.
            if (owned is not null && BuildAction(row, owned, unconditional) is { } action) actions.Add(action);
        }
        return [.. actions];
    }

    /// <summary>Whether all participants have reached the required level. An action without a condition keeps its state.</summary>
    public static bool IsReleased(HideoutAction action)
    {
        // Condition id 0 stands for no condition, as BuildCondition creates it. Only then does the
        // stored flag count.
        if (action.Condition.ActionConditionsId == 0) return action.IsReleased;
        // The levels are checked afresh and the stored flag is ignored. With a required level of
        // 10, couriers at 12 and 9 give false, and so does a participant whom the player doesn't
        // own. Without participants the result is true.
        return action.CharacterIds.All(id => CharacterAPI.Find(id) is { } owned && owned.Level >= action.Condition.ReleaseLevel);
    }

    public static IReadOnlyList<CharacterActionSetEntity> GetActionSet(int actionSetId) =>
        ActionsBySet.All(Rows.CharacterActionSetList, actionSetId);
    /// <summary>
    /// Logs nothing for an unknown id, so Translate can skip such an action quietly.
    /// </summary>
    public static CharacterActionSetEntity? GetAction(int actionId) => ActionsById.Find(Rows.CharacterActionSetList, actionId);

    /// <param name="unconditional">The text for an action without a condition.</param>
    internal static HideoutAction? BuildAction(CharacterActionSetEntity row, PlayerHideoutOwnedActionRecord owned, string unconditional)
    {
        // The condition and the name are both required: if either row is missing, there is no
        // action, and the missing id is in the log.
        if (BuildCondition(row.ActionReleaseConditionId, unconditional) is not { } condition) return null;
        if (LogIfMissing(Rows.ActionNameList?.Find(name => name.ActionId == row.ActionId), row.ActionId) is not { } title) return null;
        // The two flags come from the owned record and everything else from master data. The
        // participants are the couriers of the row's target set.
        return new(row.ActionId, owned.IsReleased, owned.IsKnownAction, EnumConvert.ToHideoutActionType(row.ActionType), condition,
            [.. TargetsBySet.All(Rows.ActionTargetSetList, row.ActionTargetSetId).Select(target => target.ActionTargetCharacterId)],
            row.ActivateConditionsText, title.ActionName);
    }

    /// <summary>
    /// Rebuilds an action from another hideout with the master data here. Only the id and the two
    /// flags are taken over, so names, texts, participants and conditions come from the local rows.
    /// Returns null if the action is unknown here or can't be built.
    /// </summary>
    public static HideoutAction? Translate(HideoutAction theirs)
    {
        if (GetAction(theirs.ActionId) is not { } row) return null;
        // This record only carries the flags into BuildAction and is not stored.
        var owned = new PlayerHideoutOwnedActionRecord
        {
            ActionId = theirs.ActionId, IsReleased = theirs.IsReleased, IsKnownAction = theirs.IsKnownAction,
        };
        // An action without a condition gets an empty condition text here, unlike in
        // GetCharacterActions.
        return BuildAction(row, owned, unconditional: "");
    }

    static HideoutActionCondition? BuildCondition(int id, string unconditional)
    {
        // Id 0 is a valid case and not a missing row, so it must be handled before the lookup,
        // which would log an error.
        if (id == 0) return new(0, 0, unconditional);
        var condition = LogIfMissing(Rows.ActionReleaseConditionList?.Find(row => row.ActionReleaseConditionId == id), id);
        return condition is null ? null : new(id, condition.ReleaseLevel, condition.ReleaseConditionsText);
    }

    /// <summary>
    /// Passes the row through unchanged, so it can wrap a lookup inside an expression. The log
    /// names the row type, as in "LayoutableFurnitureEntity is not found. id:7".
    /// </summary>
    static T? LogIfMissing<T>(T? row, int id) where T : class
    {
        if (row is null) Log.Error($"{typeof(T).Name} is not found. id:{id}");
        return row;
    }
}
