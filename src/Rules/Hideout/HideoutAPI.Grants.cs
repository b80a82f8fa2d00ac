/*
 * Writes the rows that record what the player owns in the hideout. Furniture is counted, so
 * granting a piece again raises its amount, while backgrounds, couriers, costumes and actions are
 * stored once and a repeated grant adds nothing. Each grant compares the request with the player's
 * current rows and then writes through Store. InitializeHideout prepares the layout first and the
 * locations after it, and the two action methods differ only in which master rows they hand to
 * GrantActions.
 */
namespace Ostra;

/// <summary>This part gives the player things for the hideout.</summary>
public static partial class HideoutAPI
{
    const int FirstBackground = 1;

    /// <summary>
    /// Acquisition times are stored as text, so every new row takes its time from here to keep one
    /// format.
    /// </summary>
    static string Now => TimeUtility.FormatDate(TimeUtility.Now);

    /// <summary>Creates the default layout and the locations, as far as the player doesn't have them yet.</summary>
    public static void InitializeHideout()
    {
        // The layout row marks whether the defaults were created, so the default background is
        // granted here only while that row is missing.
        if (Player.PlayerHideoutLayoutedBackground is null) CreateDefaultLayout();
        HideoutLocateApi.Initialize();
    }

    public static void CreateDefaultLayout()
    {
        Store.Save(new PlayerHideoutLayoutedBackgroundRecord { Id = 1, ResourceId = FirstBackground });
        HideoutLocateApi.InitializeBackgrounds();
        GrantBackground(FirstBackground);
    }

    public static void GrantFurniture(int furnitureUniqId, int amount) => GrantFurnitureMany([(furnitureUniqId, amount)]);

    public static void GrantFurnitureMany(IEnumerable<(int FurnitureUniqId, int Amount)> furnitures)
    {
        // The id is read once and then counted up here, because new rows reach the store only at
        // the end. If the next id is 8, two new kinds of furniture get 8 and 9.
        var id = Store.NextId<PlayerHideoutOwnedFurnitureRecord>();
        var granted = new List<PlayerHideoutOwnedFurnitureRecord>();
        // Grouping merges repeated ids: (5, 1) and (5, 2) become one group that adds 3. Handled
        // one by one, a piece that isn't owned yet would get two rows, since the first isn't in
        // the player's list until it is saved.
        foreach (var group in furnitures.GroupBy(furniture => furniture.FurnitureUniqId, furniture => furniture.Amount))
        {
            // A piece that is already owned keeps its row, and with it the id and the first
            // acquisition time.
            var row = Player.PlayerHideoutOwnedFurnitureList.Find(row => row.ResourceId == group.Key)
                ?? new() { Id = id++, ResourceId = group.Key, AcquisitionAt = Now };
            row.Amount += group.Sum();
            granted.Add(row);
        }
        Store.SaveList(granted);
    }

    public static void GrantBackground(int backgroundUniqId)
    {
        if (!Player.PlayerHideoutOwnedBackgroundList.Exists(row => row.ResourceId == backgroundUniqId))
            Store.Add(new PlayerHideoutOwnedBackgroundRecord { ResourceId = backgroundUniqId, AcquisitionAt = Now });
    }

    public static void GrantHideoutCharacter(int characterUniqId)
    {
        if (!Player.PlayerHideoutOwnedCharacterList.Exists(row => row.ResourceId == characterUniqId))
            Store.Add(new PlayerHideoutOwnedCharacterRecord { ResourceId = characterUniqId, AcquisitionAt = Now });
    }

    public static void GrantAnotherCostume(int anotherCostumeUniqId)
    {
        if (!Player.PlayerHideoutOwnedAnotherCostumeList.Exists(row => row.ResourceId == anotherCostumeUniqId))
            Store.Add(new PlayerHideoutOwnedAnotherCostumeRecord { ResourceId = anotherCostumeUniqId, AcquisitionAt = Now });
    }

    /// <summary>Gives a new player the first furniture. Does nothing if they already have some.</summary>
    public static void GrantInitialFurniture()
    {
        if (Player.PlayerHideoutOwnedFurnitureList.Count > 0) return;
        var furnitures = Rows.InitialFurnituresList.OrEmpty();
        // The furniture and the mission progress belong together, so both are written in one
        // transaction.
        Store.InTransaction(() =>
        {
            GrantFurnitureMany(furnitures.Select(row => (row.FurnitureUniqId, row.Amount)));
            // Progress counts rows, not pieces: two rows with amounts 3 and 1 add 2.
            PlayerMissionAPI.AddProgressByKey(MissionKeys.Furniture, amount: furnitures.Count);
        });
    }

    /// <summary>Gives the player an action. It is released at once if it has no condition.</summary>
    public static void GrantActionsOf(int actionId) => GrantActions(ActionsById.All(Rows.CharacterActionSetList, actionId));

    /// <summary>Gives the player all actions that they don't have yet, such as those that an update has added.</summary>
    public static void GrantMissingActions() =>
        GrantActions(Rows.ActionNameList.OrEmpty().SelectMany(name => ActionsById.All(Rows.CharacterActionSetList, name.ActionId)));

    static void GrantActions(IEnumerable<CharacterActionSetEntity> actions)
    {
        // Add returns false for an id that is already in the set, so the filter below drops owned
        // actions as well as an action that occurs twice in the input.
        var owned = Player.PlayerHideoutOwnedActionList.Select(row => row.ActionId).ToHashSet();
        Store.AddList<PlayerHideoutOwnedActionRecord>(
        [
            .. actions.Where(action => owned.Add(action.ActionId)).Select(action => new PlayerHideoutOwnedActionRecord
                { ActionId = action.ActionId, ActionConditionsId = action.ActionReleaseConditionId, IsReleased = action.ActionReleaseConditionId == 0 }),
        ]);
    }
}
