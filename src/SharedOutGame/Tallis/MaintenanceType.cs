namespace SharedOutGame.Tallis;

/// <summary>Anything but <see cref="None"/> keeps players out.</summary>
public enum MaintenanceType
{
    None,
    Normal,
    Release,
}
