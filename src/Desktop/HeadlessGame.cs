using LocalBackend;
using Ostra.Data;
using Ostra.Stores;
using Packer;
using Shared.UI;
using Shared.Utility;

namespace Ostra.Desktop;

/// <summary>The whole game with its backend, but without a window: for pictures of scenes, and for tests that play it.</summary>
public sealed partial class HeadlessGame : IDisposable
{
    /// <summary>A database without rows.</summary>
    static byte[]? _tables;
    static BackendHandler _line = null!;

    /// <summary>What the game talks to.</summary>
    public Backend Backend { get; private set; }

    /// <param name="folder">The player's data; what is there from last time counts.</param>
    /// <param name="clock">For the player's device and the backend alike; else one that shows a day with events.</param>
    public HeadlessGame(string folder, TimeProvider? clock = null)
    {
        TimeUtility.Device = new DeviceClock(clock ?? new MovedClock());
        TimeUtility.ForgetServerTime();
        Loop.Reset();
        Singletons.ForgetAll();
        // Time begins anew, so what was closed until later would stay closed.
        GroupThrottleGate.ResetAll();
        SceneNavigator.ForgetWays();
        // A test may ask for something before any scene has started the game.
        EventBus.Listeners = AllStores.Listen;
        RecordStore.RolledBack = AllStores.Recount;
        Files.Data = folder;
        GameParts.RegisterComponents();
        PackedContent.Open();
        var first = Backend = GameParts.StartBackend();
        GameParts.Connect(_line = new(() => Interlocked.Exchange(ref first, null) ?? (Backend = GameParts.StartBackend())));
    }

    /// <summary>
    /// Makes the player one who has answered the first questions and finished the first steps, so that any scene can be entered.
    /// </summary>
    public static void SkipFirstSteps()
    {
        AnswerFirstQuestions();
        SetUpDatabase();
        DataContainers.Instance.PlayerData.LoadAll();
        PlayerInitializer.Run();
        AccountAPI.AgreeServiceTerms();
        RecordStore.Instance.Change(StatusAPI.GetStatus(),
            status => (status.TutorialStatus, status.IsWatchedOpeningStory) = ((int)TutorialStep.Complete, true));
    }

    /// <summary>The player knows what these explain.</summary>
    /// <param name="lessons">None stands for all.</param>
    public static void SkipLessons(params TutorialType[] lessons) => RecordStore.Instance.InTransaction(() =>
    {
        foreach (var lesson in lessons.Length > 0 ? lessons : Enum.GetValues<TutorialType>()) TutorialAPI.SetCompleted(lesson, true);
    });

    /// <summary>A new player's has the tables of the last one's: making all of them takes longer than many a test.</summary>
    static void SetUpDatabase()
    {
        var file = new DatabaseLocation().FilePath;
        var isNew = !File.Exists(file);
        if (isNew && _tables is not null) File.WriteAllBytes(file, _tables);
        RecordStore.Instance.Setup(new GameDatabaseContext());
        if (!isNew || _tables is not null) return;
        RecordStore.Instance.CloseWhole();
        _tables = File.ReadAllBytes(file);
    }

    /// <summary>About language, age and data.</summary>
    public static void AnswerFirstQuestions()
    {
        Settings.Set(SettingKeys.IsSelectedLocale, 1);
        Settings.Set(SettingKeys.SelectedLocale, Tables.Language.Code());
        Settings.Set(SettingKeys.IsConfirmAge, 1);
        Settings.Set(SettingKeys.IsConfirmDataHandling, 1);
    }

    public void Dispose()
    {
        Loop.Reset();
        if (RecordStore.HasInstance) RecordStore.Instance.Release();
        Backend.Dispose();
    }
}
