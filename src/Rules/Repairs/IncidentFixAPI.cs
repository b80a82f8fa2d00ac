namespace Ostra;

/// <summary>Records which repairs of the player's data are done. Some need several starts, and store here how far they have got.</summary>
public static class IncidentFixAPI
{
    const string NotFixed = "not fix", NotBegun = "Uncensored";

    public static PlayerIncidentFixRecord? Get() => Player.PlayerIncidentFix;

    public static void Initialize()
    {
        if (Get() is not null) return;
        Store.Save(new PlayerIncidentFixRecord
        {
            Id = 1, Miid001FixState = NotFixed, Miid002FixState = NotBegun, Miid003FixState = NotFixed, Miid004FixState = NotFixed,
            Miid005FixState = NotFixed,
            Miid006FixState = NotFixed, Miid007FixState = NotFixed, Miid008FixState = NotFixed, Miid009FixState = NotFixed,
        });
    }

    public static void Change(Action<PlayerIncidentFixRecord> change)
    {
        Initialize();
        Store.Change(Get(), change);
    }
}
