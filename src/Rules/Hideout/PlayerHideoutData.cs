/*
 * Turns the player's saved hideout rows and the master data into the elements that the hideout
 * works with. Initialize comes first: it finds the available couriers and locked actions and fills
 * Actions. BuildOwnedElements then refreshes which actions are released and rebuilds the four
 * owned dictionaries, each keyed by resource id. Couriers and costumes hold the same HideoutAction
 * objects as Actions, so a change to one of these is seen in both places. Until the two methods
 * have run, the dictionaries are empty.
 */
namespace Ostra;

/// <summary>The player's own hideout. Couriers who aren't available yet are left out, with their costumes and all actions in which they take part.</summary>
public sealed partial class PlayerHideoutData : IHideoutData
{
    /// <summary>
    /// The first set holds courier ids, the second action ids. Initialize fills both, and
    /// HideoutCharacters and BuildActions filter by them.
    /// </summary>
    HashSet<int> _availableCharacters = [], _lockedActions = [];

    public IReadOnlyDictionary<int, OwnedCharacter> OwnedCharacters { get; private set; } = new Dictionary<int, OwnedCharacter>();
    public IReadOnlyDictionary<int, OwnedFurniture> OwnedFurnitures { get; private set; } = new Dictionary<int, OwnedFurniture>();
    public IReadOnlyDictionary<int, OwnedBackground> OwnedBackgrounds { get; private set; } = new Dictionary<int, OwnedBackground>();
    public IReadOnlyDictionary<int, OwnedAnotherCostume> OwnedAnotherCostumes { get; private set; } =
        new Dictionary<int, OwnedAnotherCostume>();
    public IReadOnlyDictionary<int, HideoutAction> Actions { get; private set; } = new Dictionary<int, HideoutAction>();
    public int CurrentLocateId => HideoutLocateApi.GetCurrentLocateId();

    static HideoutMasterContainer Rows => DataContainers.Instance.Hideout;

    public void Initialize()
    {
        _availableCharacters = [.. CharacterMasterAPI.GetAvailableCharacterEntities().Select(character => character.UniqId)];
        // One missing courier is enough to lock a target set. If a set names couriers 5 and 9 and
        // only 5 is available, the row for 9 puts the set's id in here.
        var locked = Rows.ActionTargetSetList.OrEmpty().Where(target => !_availableCharacters.Contains(target.ActionTargetCharacterId))
            .Select(target => target.ActionTargetSetId).ToHashSet();
        // Goes from target sets to action ids. A set without an action row gives null, which
        // OfType drops.
        _lockedActions = [.. locked.Select(set => Rows.CharacterActionSetList?.Find(action => action.ActionTargetSetId == set)?.ActionId)
            .OfType<int>()];

        // If one action of a courier's set isn't available, the whole set is left out.
        var sets = HideoutCharacters().Select(row => HideoutAPI.GetHideoutCharacter(row.ResourceId)?.ActionSetId ?? 0).ToHashSet();
        // 0 stands for a courier without a hideout entry. It must go, or actions whose ActionSetId
        // is 0 would be counted as belonging to a courier.
        sets.RemoveWhere(set => set == 0 || HasLockedAction(set));
        var actions = BuildActions("hideout-inner-a-p-i-get-owned-character-actions-has-not-condition-release-conditions",
            action => sets.Contains(action.ActionSetId));
        // Actions without couriers are dropped. ToDictionary throws if an action id occurs twice.
        Actions = actions.Where(action => action.CharacterIds.Count > 0).ToDictionary(action => action.ActionId);

        // Checks the rows of the whole set by target set, whether or not the player owns the
        // actions.
        bool HasLockedAction(int set) => HideoutAPI.GetActionSet(set).Any(action => locked.Contains(action.ActionTargetSetId));
    }

    /// <summary>
    /// Wider than Actions: neither the courier's action set nor an empty courier list excludes an
    /// action here. Locked actions are still left out, so Initialize must have run.
    /// </summary>
    public HideoutAction[] GetUnlockedActions() =>
        [.. BuildActions("hideout-inner-a-p-i-get-character-actions-has-not-condition-release-conditions", _ => true)];

    /// <summary>
    /// A row is dropped if its action is locked, has no master row, is refused by counts, or can't
    /// be built. The query is lazy, and both callers enumerate it at once.
    /// </summary>
    IEnumerable<HideoutAction> BuildActions(string unconditionalKey, Func<CharacterActionSetEntity, bool> counts) =>
        from owned in Player.PlayerHideoutOwnedActionList
        where !_lockedActions.Contains(owned.ActionId)
        let row = HideoutAPI.GetAction(owned.ActionId)
        where row is not null && counts(row)
        let action = HideoutAPI.BuildAction(row, owned, LocalizedText.Get(unconditionalKey))
        where action is not null
        select action;

    IEnumerable<PlayerHideoutOwnedCharacterRecord> HideoutCharacters() =>
        Player.PlayerHideoutOwnedCharacterList.Where(row => _availableCharacters.Contains(row.ResourceId));

    /// <summary>
    /// Replaces the dictionaries one after another. If Require throws while backgrounds are built,
    /// couriers and furniture are already new, but backgrounds and costumes are still the old ones.
    /// The release flags must be refreshed first, because Character and AnotherCostume copy the
    /// released actions into arrays of their own.
    /// </summary>
    public void BuildOwnedElements()
    {
        // Couriers may have reached the level for further actions since the last time.
        foreach (var known in Actions.Values) known.IsReleased = HideoutAPI.IsReleased(known);
        OwnedCharacters = HideoutCharacters().Select(Character).ToDictionary(owned => owned.ResourceId);
        OwnedFurnitures = Player.PlayerHideoutOwnedFurnitureList.Select(Furniture).ToDictionary(owned => owned.ResourceId);
        OwnedBackgrounds = Player.PlayerHideoutOwnedBackgroundList.Select(Background).ToDictionary(owned => owned.ResourceId);
        OwnedAnotherCostumes = Player.PlayerHideoutOwnedAnotherCostumeList.Select(AnotherCostume).OfType<OwnedAnotherCostume>()
            .ToDictionary(owned => owned.ResourceId);
    }

    OwnedCharacter Character(PlayerHideoutOwnedCharacterRecord row)
    {
        var id = row.ResourceId;
        var status = Require(CharacterAPI.GetLevelStatus(id), 11102, id);
        var place = Require(HideoutAPI.GetHideoutCharacter(id), 11103, id);
        var character = Require(CharacterMasterAPI.GetCharacterEntity(id), 11104, id);
        var actions = ActionsOf(place.ActionSetId);
        // The amount is 1 for a courier, as for backgrounds and costumes. Furniture passes the
        // amount of its row.
        return new(id, place.LayoutLimitCount, 1, row.IsCognized, character.CharacterCategory, character.CharacterCategory1,
            character.SkinCategory, DateOf(row.AcquisitionAt), status, actions, Released(actions));
    }

    static OwnedFurniture Furniture(PlayerHideoutOwnedFurnitureRecord row)
    {
        var furniture = Require(HideoutAPI.GetFurniture(row.ResourceId), 11106, row.ResourceId);
        return new(row.ResourceId, furniture.LayoutLimitCount, row.Amount, row.IsCognized, HideoutAPI.GetSeriesName(furniture.SeriesId),
            DateOf(row.AcquisitionAt), EnumConvert.ToSizeClass(furniture.FurnitureSize));
    }

    static OwnedBackground Background(PlayerHideoutOwnedBackgroundRecord row)
    {
        var background = Require(HideoutAPI.GetBackground(row.ResourceId), 11108, row.ResourceId);
        return new(row.ResourceId, background.LayoutLimitCount, 1, row.IsCognized, HideoutAPI.GetSeriesName(background.SeriesId),
            DateOf(row.AcquisitionAt));
    }

    /// <summary>Returns null if the costume or its courier isn't available.</summary>
    OwnedAnotherCostume? AnotherCostume(PlayerHideoutOwnedAnotherCostumeRecord row)
    {
        var id = row.ResourceId;
        if (AnotherCostumeMasterAPI.GetAnotherCostumeEntity(id) is not { } costume) return null;
        // The wearer's row must pass the filter for available couriers. It also supplies the
        // acquisition date below, so a costume shows the date of its courier.
        if (HideoutCharacters().FirstOrDefault(owned => owned.ResourceId == costume.CharacterUniqId) is not { } wearer) return null;
        // The result isn't used. The call only makes sure that the player's costume list has this
        // costume too, and throws otherwise.
        Require(Player.PlayerAnotherCostumeList.Find(owned => owned.AnotherCostumeUniqId == id), 11110, id);
        var place = Require(HideoutAPI.GetHideoutAnotherCostume(id), 11111, id);
        var character = Require(CharacterMasterAPI.GetCharacterEntity(costume.CharacterUniqId), 11112, id);
        // Shares its code with the line above. The id in the message is the costume's, not the
        // courier's.
        var status = Require(CharacterAPI.GetLevelStatus(costume.CharacterUniqId), 11112, id);
        // Actions with several couriers aren't available in other outfits.
        var actions = Array.FindAll(ActionsOf(place.ActionSetId), action => action.CharacterActionType != HideoutActionType.Set);
        return new(id, place.LayoutLimitCount, 1, row.IsCognized, character.CharacterCategory, character.CharacterCategory1,
            character.SkinCategory, DateOf(wearer.AcquisitionAt), status, actions, Released(actions));
    }

    /// <summary>
    /// Keeps the order of the action set and skips ids that Actions lacks, such as actions not
    /// owned or left out by Initialize.
    /// </summary>
    HideoutAction[] ActionsOf(int actionSetId) =>
        [.. HideoutAPI.GetActionSet(actionSetId).Select(row => Actions.GetValueOrDefault(row.ActionId)).OfType<HideoutAction>()];
    static HideoutAction[] Released(HideoutAction[] actions) => Array.FindAll(actions, action => action.IsReleased);

    // Rows of long ago may have no date.
    static DateTime DateOf(string text) => TimeUtility.FromSeconds(TimeUtility.ParseToSeconds(text));

    /// <summary>
    /// Returns found, or throws if it is null. Code 11103 with resource 42 gives the message
    /// "11103_42". SimulateHideout is called before the check, so it gets the code even when the
    /// value is there.
    /// </summary>
    static T Require<T>(T? found, int code, int resourceId)
    {
        ExceptionSimulation.SimulateHideout(code, FollowUpAction.GotoTitle);
        return found ?? throw new HideoutInitializeException($"{code}_{resourceId}");
    }
}
