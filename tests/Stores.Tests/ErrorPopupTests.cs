using Packer;
using Shared.UI;
using Shared.Utility.Resource.Provider;
using ZQ.Lumenfold;

namespace Ostra.Tests;

public sealed class ErrorPopupTests : IDisposable
{
    readonly List<string> _opened = [];
    readonly Start _start = new();

    public ErrorPopupTests()
    {
        Log.ToConsole = false;
        TextTables.Language = Language.English;
        Singletons.ForgetAll();
        Loop.Reset();
        ResourceProvider.Instance.Setup(new DebugLogResourceProviderView(), new BuiltinContext("", ""));
        Locator.Instance.Register<IResourceProvider>(ResourceProvider.Instance);
        LoadPopups();
        Locator.Instance.Register<ISharedSetupRunner>(_start);
        Locator.Instance.Register<ISceneConnectProvider>(new SceneRecorder(_opened));
        EventBus.ExceptionHandler = new GameExceptionHandler(ErrorPopupUtility.ShowGameException);
    }

    /// <summary>Loads everything that error popups need.</summary>
    internal static void LoadPopups()
    {
        Assets.Reset();
        PackedContent.Open();
        ComponentRegistry.Register(typeof(CommonButton).Assembly, typeof(InfoPopup).Assembly);
        Layers.Name(9, "Popup");
        ErrorPopupProvider.Instance.Setup(new(640, 1136), AppConstants.ErrorPopupCanvasCameraDepth);
        Locator.Instance.Register<IErrorPopupProvider>(ErrorPopupProvider.Instance);
    }

    public void Dispose()
    {
        EventBus.ExceptionHandler = null;
        Loop.Reset();
        Assets.Reset();
        Singletons.ForgetAll();
    }

    sealed class Start : ISharedSetupRunner
    {
        public bool IsInitialized { get; private set; } = true;
        public Task InitializeOnceAsync(CancellationToken token = default, bool isSkipInputName = false) => Task.CompletedTask;
        public void ResetInitialize() => IsInitialized = false;
    }

    static void Press(IButtonInput button)
    {
        ((CommonButton)button).Get<Button>()!.Click();
        Loop.RunFor(1);
    }

    static GameException Failure(FollowUpAction way) => new("Oh", "It went wrong", way);

    [Fact]
    public async Task An_exception_that_passes_through_several_layers_shows_one_popup()
    {
        var failure = Failure(FollowUpAction.Through);
        EventBus.Instance.Register<ValueAction<int>>(_ => EventBus.Instance.Publish(new ValueAction<string>("inner")));
        EventBus.Instance.Register<ValueAction<string>>(_ => throw failure);

        Assert.Throws<GameException>(() => EventBus.Instance.Publish(new ValueAction<int>(1)));
        Assert.Equal(1, ErrorPopupProvider.Instance.PopupCount);
        await ErrorPopupUtility.ShowGameExceptionAsync(failure);

        Press(ErrorPopupUtility.CurrentPopup!.CloseButtonInput);
        Assert.Equal((0, 0), (ErrorPopupProvider.Instance.PopupCount, _opened.Count));
    }

    [Fact]
    public void A_new_error_popup_replaces_the_old_one_whose_caller_continues()
    {
        var first = ErrorPopupUtility.ShowPopupAsync("A", "a", "OK");
        var second = ErrorPopupUtility.ShowPopupAsync("B", "b", "OK");
        Loop.RunFor(.5f);
        Assert.Equal((true, false, 1), (first.IsCompleted, second.IsCompleted, ErrorPopupProvider.Instance.PopupCount));
        Press(ErrorPopupUtility.CurrentPopup!.YesButtonInput);
        Assert.True(second.IsCompleted);
    }

    [Fact]
    public void The_game_returns_to_the_title_only_when_the_button_is_pressed()
    {
        Scenes.Active = Scenes.Create("OutGame_Shop");
        ErrorPopupUtility.ShowGameException(Failure(FollowUpAction.GotoTitle));
        Loop.RunFor(1);
        Assert.Equal((true, 0), (_start.IsInitialized, _opened.Count));
        Press(ErrorPopupUtility.CurrentPopup!.YesButtonInput);
        Assert.False(_start.IsInitialized);
        Assert.Equal("Single OutGame_Title TitleSceneContext { SourceSceneName = OutGame_Shop }", Assert.Single(_opened));
    }

    [Fact]
    public void The_game_ends_only_when_the_button_is_pressed()
    {
        ErrorPopupUtility.ShowGameException(Failure(FollowUpAction.ApplicationQuit));
        Loop.RunFor(1);
        Assert.False(App.IsQuitting);
        Press(ErrorPopupUtility.CurrentPopup!.YesButtonInput);
        Assert.True(App.IsQuitting);
    }

    [Fact]
    public void Escape_returns_to_the_title_if_the_only_button_would_quit_the_game()
    {
        ErrorPopupUtility.ShowGameException(Failure(FollowUpAction.ApplicationQuit));
        Node.Create("keys").Add<KeyboardNavigation>();
        Loop.RunFor(1);
        Input.PressKey(Key.Escape);
        Loop.RunFor(.1f);
        Input.ReleaseKey(Key.Escape);
        Loop.RunFor(1);
        Assert.Equal((false, 1, 0), (App.IsQuitting, _opened.Count, ErrorPopupProvider.Instance.PopupCount));
    }

    /// <summary>New files can still be created in the folder.</summary>
    [Fact]
    public void A_write_protected_database_shows_that_nothing_can_be_saved()
    {
        var before = Files.DataFolder;
        Files.DataFolder = Directory.CreateTempSubdirectory("fernquill-").FullName;
        try
        {
            Assert.True(Files.CanWrite());
            var refused = new SqliteException(SqliteResult.ReadOnly, 8, "attempt to write a readonly database");
            ErrorPopupUtility.ShowGameException(new GameException("Oh", "It went wrong", FollowUpAction.GotoTitle, refused));
            Assert.Contains("No room to save", ErrorPopupUtility.CurrentPopup!.Node.All<Text>().Select(text => text.Value));
        }
        finally
        {
            Directory.Delete(Files.DataFolder, recursive: true);
            Files.DataFolder = before;
        }
    }

    [Fact]
    public void The_update_popup_only_offers_the_update_and_returns_to_the_title()
    {
        ErrorPopupUtility.ShowNeedUpdatePopup();
        Loop.RunFor(1);
        var popup = Assert.IsType<InfoPopup>(ErrorPopupUtility.CurrentPopup);
        Assert.Equal(["Update"], popup.Node.All<CommonTextButton>().Select(button => button.Node.Below<Text>()!.Value));
        Press(popup.YesButtonInput);
        Assert.Single(_opened);
    }

    [Fact]
    public void The_maintenance_popup_is_shown_and_leads_to_the_title()
    {
        ErrorPopupUtility.ShowMaintenancePopup(new(SharedOutGame.Tallis.MaintenanceType.None, "Back at noon"));
        Loop.RunFor(1);
        Assert.Empty(Assets.Load<Template>(PopupStage.PathOf(typeof(InfoPopup)))!.Faults);
        Press(ErrorPopupUtility.CurrentPopup!.CloseButtonInput);
        Assert.Single(_opened);
    }
}
