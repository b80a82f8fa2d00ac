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
    /// <summary>The file of a database with all tables but no rows.</summary>
    static byte[]? _tables;
    static BackendHandler _backendHandler = null!;

    public Backend Backend { get; private set; }

    /// <param name="folder">The player's data. An existing game is continued.</param>
    /// <param name="clock">The clock of the player's device and of the backend. The default one shows a day with events.</param>
    public HeadlessGame(string folder, TimeProvider? clock = null)
    {
        TimeUtility.Device = new DeviceClock(clock ?? new AdjustableClock());
        TimeUtility.ForgetServerTime();
        Loop.Reset();
        Singletons.ForgetAll();
        // The clocks start from 0 again, so gates that are closed until a later time would stay closed.
        GroupThrottleGate.ResetAll();
        SceneNavigator.ClearHistory();
        // The game sets these when its first scene starts. Tests may need them before.
        EventBus.Listeners = AllStores.Listen;
        RecordStore.RolledBack = AllStores.Recount;
        Files.DataFolder = folder;
        GameParts.RegisterComponents();
        PackedContent.Open();
        Backend = GameParts.StartBackend();
        // The handler asks for a backend at once, and gets this one. It asks again whenever the backend has been stopped.
        var running = Backend;
        _backendHandler = new(() => Backend = Interlocked.Exchange(ref running, null) ?? GameParts.StartBackend());
        GameParts.Connect(_backendHandler);
    }

    /// <summary>Answers the first questions and completes the first steps for the player, so that any scene can be entered.</summary>
    public static void SkipFirstSteps()
    {
        AnswerFirstQuestions();
        SetUpDatabase();
        DataContainers.Instance.PlayerData.LoadAll();
        PlayerInitializer.Run();
        AccountAPI.AgreeServiceTerms();
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status =>
        {
            status.TutorialStatus = (int)TutorialStep.Complete;
            status.IsWatchedOpeningStory = true;
        });
    }

    /// <summary>Marks tutorials as completed.</summary>
    /// <param name="lessons">If empty, all.</param>
    public static void SkipLessons(params TutorialType[] lessons) => RecordStore.Instance.InTransaction(() =>
    {
        foreach (var lesson in lessons.Length > 0 ? lessons : Enum.GetValues<TutorialType>()) TutorialAPI.SetCompleted(lesson, true);
    });

    /// <summary>Opens the player's database. A new one is copied from an empty one, as creating all tables takes longer than many a test.</summary>
    static void SetUpDatabase()
    {
        var file = new DatabaseLocation().FilePath;
        var isNew = !File.Exists(file);
        if (isNew && _tables is not null) File.WriteAllBytes(file, _tables);
        RecordStore.Instance.Setup(new GameDatabaseContext());
        if (!isNew || _tables is not null) return;
        RecordStore.Instance.CheckpointAndClose();
        _tables = File.ReadAllBytes(file);
    }

    /// <summary>Answers the questions about language, age and data.</summary>
    public static void AnswerFirstQuestions()
    {
        Settings.Set(SettingKeys.IsSelectedLocale, 1);
        Settings.Set(SettingKeys.SelectedLocale, TextTables.Language.Code());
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
