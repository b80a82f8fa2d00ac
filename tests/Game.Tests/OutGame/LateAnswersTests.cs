using Ostra.OutGame.Stage;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>The player returns to the title while the backend is still handling a request. Its answer must not change anything then.</summary>
public sealed class LateAnswersTests : GameTest
{
    /// <summary>Screens that start something or close automatically.</summary>
    static readonly string[] TransientScenes = [SceneNames.OutGameHeader, SceneNames.OutGameFooter, SceneNames.OutGameTitle, SceneNames.InGame,
        SceneNames.RaidInGame, SceneNames.OutGameTutorialMap, SceneNames.OutGameOpeningStory, SceneNames.OutGameResourceDownload];

    readonly HeldResponses _line;

    public LateAnswersTests()
    {
        SkipFirstSteps();
        SkipLessons();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        BackendConnection.Handler = _line = new(BackendConnection.Handler!);
    }

    [Fact]
    public void A_stage_that_was_left_before_the_backend_answers_costs_nothing()
    {
        var stamina = StaminaStore.Instance.Stamina.CurrentValue;
        _line.Hold("");
        var ride = StageGate.EnterAsync(new(StageType.Normal, 1001), "1-1");
        WaitUntil("the backend is asked", () => _line.IsAsked);
        GoToTitle();
        Assert.Equal((false, stamina, SceneNames.OutGameTitle), (Loop.Run(ride), StatusAPI.GetStaminaCount(), Scenes.Active.Name));
    }

    /// <summary>Taps every button of every screen that sends a request to the backend.</summary>
    [Theory]
    [Trait("Kind", "sweep")]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void No_late_answer_leads_away_from_the_title(int third)
    {
        var faults = new List<string>();
        var asked = 0;
        foreach (var screen in ScreensOf(third, TransientScenes))
        {
            var tried = new HashSet<string>();
            while (Open(screen) && FindButtons().FirstOrDefault(button => tried.Add(NameOf(button))) is { } button)
            {
                _line.Hold("");
                Tap(button);
                // The request may have been sent before the tap: give the button time to open something first.
                for (var second = 0; second < 3 && (second == 0 || !_line.IsAsked); second++)
                {
                    Loop.RunFor(1);
                    Loop.LetOthersWork();
                }
                if (_line.IsAsked)
                {
                    asked++;
                    GoToTitle();
                    if (Scenes.Active.Name != SceneNames.OutGameTitle || PopupProvider.Instance.HasPopup)
                        faults.Add($"{screen}: {NameOf(button)} leads to {Scenes.Active.Name} {Find<BasePopup>()?.GetType().Name}");
                }
                else
                {
                    _line.Release();
                    Loop.RunFor(1);
                    WaitUntil("the button has done its work", () => !LoadingScreen.Instance.IsShowing);
                }
            }
        }
        Assert.True(asked > 5 && faults.Count == 0, string.Join('\n', faults));
    }

    /// <returns>Whether the screen stays open.</returns>
    static bool Open(string screen)
    {
        Scenes.Load(screen);
        WaitUntil($"{screen} stands", () => Scenes.Active.Name == screen && OstraApplicationStarter.Runner.IsInitialized && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        for (var told = 0; told < 20 && PopupProvider.Instance.HasPopup; told++)
        {
            GoOn();
            Loop.RunFor(.5f);
        }
        return Scenes.Active.Name == screen;
    }

    static IEnumerable<CommonButton> FindButtons() => SceneSearch.All<CommonButton>()
        .Where(button => Input.NodeAt(button.Box.MiddleOnScreen)?.Above<CommonButton>() == button);

    static string NameOf(CommonButton button) => $"{button.Node.Parent?.Name}/{button.Node.Name}";

    /// <summary>Leads the player back to the title, and only then releases the backend's answers.</summary>
    void GoToTitle()
    {
        ErrorPopupUtility.ShowDateUpdatePopup();
        Loop.RunFor(1.5f);    // a new popup ignores taps for a moment
        Tap((CommonButton)ErrorPopupUtility.CurrentPopup!.YesButtonInput);
        WaitUntil("the title is there", () => Scenes.Active.Name == SceneNames.OutGameTitle && !LoadingScreen.Instance.IsShowing);
        _line.Release();
        for (var i = 0; i < 20; i++)
        {
            Loop.RunFor(.1f);
            Loop.LetTimePass(1);
        }
        WaitUntil("the loading screen has gone", () => !LoadingScreen.Instance.IsShowing);
    }
}
