namespace Ostra;

/// <summary>Creates the data that every player has from the beginning. Runs at every start. Existing data stays, except for invalid dates.</summary>
public static class PlayerInitializer
{
    public static void Run() => Store.InTransaction(() =>
    {
        UnreadableDates.Repair();
        VersionAPI.Initialize();
        AccountAPI.Initialize();
        DateAPI.Initialize();
        TutorialAPI.Initialize();
        MapAPI.Initialize();
        MapLapAPI.Initialize();
        StageAPI.InitializeFirstStage();
        DeckAPI.Initialize();
        CharacterAPI.Initialize();
        SupportCardAPI.InitializeInventory();
        StatusAPI.InitializeStatus();
        OptionAPI.Initialize();
        DataMigrationAPI.Initialize();
        HideoutAPI.InitializeHideout();
        HideoutPresentAPI.InitializePresentPublish();
        EmblemAPI.Initialize();
        IncidentFixAPI.Initialize();
        ConditionalAPI.Initialize();
        PuzzleLogAPI.Initialize();
        StatusMapAPI.Initialize();
        LotteryStateAPI.InitializeLotteryState();
    });
}
