namespace Ostra;

/// <summary>An item for the hideout that the player owns.</summary>
/// <param name="layoutLimitCount">How many of them can be placed in one room.</param>
public abstract class OwnedResource(HideoutResourceCategory category, int resourceId, int layoutLimitCount, int ownedCount,
    bool isCognized, string tag, DateTime acquisitionAt)
{
    public HideoutResourceCategory Category { get; } = category;
    public int ResourceId { get; } = resourceId;
    public int LayoutLimitCount { get; } = layoutLimitCount;
    public int OwnedCount { get; } = ownedCount;
    /// <summary>As many as the player has, up to the limit.</summary>
    public int MaxPlaced => Math.Min(LayoutLimitCount, OwnedCount);
    /// <summary>Whether the player has seen it in the lists.</summary>
    public bool IsCognized { get; set; } = isCognized;
    public string Tag { get; } = tag;
    public DateTime AcquisitionAt { get; } = acquisitionAt;
}

/// <summary>A courier in the usual clothes or in another outfit.</summary>
public abstract class OwnedCharacterResource(HideoutResourceCategory category, int resourceId, int layoutLimitCount, int ownedCount,
    bool isCognized, string tag,
    string pairCharacterTag, string skinTag, DateTime acquisitionAt, CharacterStatusDto status, IReadOnlyList<HideoutAction> actions,
    IReadOnlyList<HideoutAction> releasedActions)
    : OwnedResource(category, resourceId, layoutLimitCount, ownedCount, isCognized, tag, acquisitionAt)
{
    public string PairCharacterTag { get; } = pairCharacterTag;
    public string SkinTag { get; } = skinTag;
    public CharacterStatusDto Status { get; } = status;
    public IReadOnlyList<HideoutAction> Actions { get; private set; } = actions;
    public IReadOnlyList<HideoutAction> ReleasedActions { get; private set; } = releasedActions;

    /// <summary>Translates another player's actions into this player's language, and drops unknown ones.</summary>
    public void TranslateActions()
    {
        Actions = [.. Actions.Select(HideoutAPI.Translate).OfType<HideoutAction>()];
        ReleasedActions = [.. Actions.Where(action => action.IsReleased)];
    }
}

public sealed class OwnedCharacter(int resourceId, int layoutLimitCount, int ownedCount, bool isCognized, string tag,
    string pairCharacterTag, string skinTag, DateTime acquisitionAt, CharacterStatusDto status, IReadOnlyList<HideoutAction> actions,
    IReadOnlyList<HideoutAction> releasedActions)
    : OwnedCharacterResource(HideoutResourceCategory.Character, resourceId, layoutLimitCount, ownedCount, isCognized, tag, pairCharacterTag, skinTag,
        acquisitionAt, status, actions, releasedActions);

public sealed class OwnedAnotherCostume(int resourceId, int layoutLimitCount, int ownedCount, bool isCognized, string tag,
    string pairCharacterTag, string skinTag, DateTime acquisitionAt, CharacterStatusDto status, IReadOnlyList<HideoutAction> actions,
    IReadOnlyList<HideoutAction> releasedActions)
    : OwnedCharacterResource(HideoutResourceCategory.AnotherCostume, resourceId, layoutLimitCount, ownedCount, isCognized, tag, pairCharacterTag, skinTag,
        acquisitionAt, status, actions, releasedActions);

public sealed class OwnedFurniture(int resourceId, int layoutLimitCount, int ownedCount, bool isCognized, string tag,
    DateTime acquisitionAt, FurnitureSize size)
    : OwnedResource(HideoutResourceCategory.Furniture, resourceId, layoutLimitCount, ownedCount, isCognized, tag, acquisitionAt)
{
    public FurnitureSize Size { get; } = size;
}

public sealed class OwnedBackground(int resourceId, int layoutLimitCount, int ownedCount, bool isCognized, string tag,
    DateTime acquisitionAt)
    : OwnedResource(HideoutResourceCategory.Background, resourceId, layoutLimitCount, ownedCount, isCognized, tag, acquisitionAt);

/// <summary>An action of couriers in the hideout, and whether the player has released and seen it.</summary>
/// <param name="characterIds">The couriers who take part.</param>
/// <param name="activateConditionsText">Tells the player how to see the action once it is released.</param>
public sealed class HideoutAction(int actionId, bool isReleased, bool isKnownAction, HideoutActionType characterActionType,
    HideoutActionCondition condition, IReadOnlyList<int> characterIds, string activateConditionsText, string actionTitle)
{
    public int ActionId { get; } = actionId;
    public IReadOnlyList<int> CharacterIds { get; } = characterIds;
    public bool IsReleased { get; set; } = isReleased;
    /// <summary>Whether the player has seen the action.</summary>
    public bool IsKnownAction { get; set; } = isKnownAction;
    public HideoutActionType CharacterActionType { get; } = characterActionType;
    public string ActivateConditionsText { get; } = activateConditionsText;
    public string ActionTitle { get; } = actionTitle;
    public HideoutActionCondition Condition { get; } = condition;

    /// <summary>The name of the template that shows the action. It also identifies an action of several couriers.</summary>
    public string SceneName { get; } = $"action_{actionId}";
}

/// <param name="ActionConditionsId">0 for none.</param>
/// <param name="ReleaseLevel">The level that all participants must have.</param>
public sealed record HideoutActionCondition(int ActionConditionsId, int ReleaseLevel, string ReleaseConditionsText);
