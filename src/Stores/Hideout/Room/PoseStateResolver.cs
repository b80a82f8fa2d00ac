namespace Ostra.Stores;

public sealed record PoseRecord(string Pose);

/// <summary>Finds the pose in which a courier appears: the saved one, or else the first possible of OnFurniture, OnGround and Default.</summary>
public static class PoseStateResolver
{
    const string NoPose = "Empty", Default = "Default";

    static IHideoutData Data => HideoutServices.LocationData;

    public static PoseRecord ResolveCharacter(int resourceId) =>
        new(Stored(Data.FindPlacedCharacter(Data.CurrentLocateId, resourceId)?.PoseState) ?? DefaultPoseOf(Data.OwnedCharacters.GetValueOrDefault(resourceId)));

    public static PoseRecord ResolveCostume(int resourceId) =>
        new(Stored(Data.FindPlacedAnotherCostume(Data.CurrentLocateId, resourceId)?.PoseState)
            ?? DefaultPoseOf(Data.OwnedAnotherCostumes.GetValueOrDefault(resourceId)));

    static string? Stored(string? pose) => pose == NoPose ? null : pose;

    static string DefaultPoseOf(OwnedCharacterResource? owned)
    {
        if (CanDo(owned, HideoutActionType.OnFurniture)) return nameof(HideoutActionType.OnFurniture);
        return CanDo(owned, HideoutActionType.OnGround) ? nameof(HideoutActionType.OnGround) : Default;
    }

    static bool CanDo(OwnedCharacterResource? owned, HideoutActionType type) =>
        owned?.ReleasedActions.Any(action => action.CharacterActionType == type && action.IsReleased) ?? false;
}
