namespace Ostra;

/// <summary>One of the player's hideouts.</summary>
/// <param name="IsPublished">Others see this one.</param>
public sealed record HideoutLocation(int LocationId, string Name, bool IsReleased, bool IsPublished, int LayoutScore);

/// <param name="HomeLocationId">The location that the player sees and furnishes.</param>
/// <param name="NeedsMigration">Whether a layout from earlier versions, which had only one room, still has to be moved to a location.</param>
public sealed record LocationStatus(int HomeLocationId, int PublishedLocationId, bool NeedsMigration)
{
    public static LocationStatus Empty { get; } = new(0, 0, false);
}
