using Ostra.OutGame.Stage;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>The backend still thinks when something leads the player back to the title. There its answer changes nothing any more.</summary>
public sealed class LateAnswersTests : GameTest
{
    /// <summary>They begin something, or are gone again at once.</summary>
    static readonly string[] Passages = [SceneNames.OutGameHeader, SceneNames.OutGameFooter, SceneNames.OutGameTitle, SceneNames.InGame,
        SceneNames.RaidInGame, SceneNames.OutGameTutorialMap, SceneNames.OutGameOpeningStory, SceneNames.OutGameResourceDownload];

    readonly HeldLine _line;

    public LateAnswersTests()
    {
        SkipFirstSteps();
        SkipLessons();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        BackendConnection.Handler = _line = new(BackendConnection.Handler!);
    }

    [Fact]
    public void Nobody_pays_for_a_road_that_they_have_left()
    {
        var stamina = StaminaStore.Instance.Stamina.CurrentValue;
        _line.Hold("");
        var ride = StageGate.EnterAsync(new(StageType.Normal, 1001), "1-1");
        WaitUntil("the backend is asked", () => _line.IsAsked);
        GoToTitle();
        Assert.Equal((false, stamina, SceneNames.OutGameTitle), (Loop.Run(ride), StatusAPI.GetStaminaCount(), Scenes.Active.Name));
    }

    /// <summary>Every key of every screen that asks the backend for something.</summary>
    [Theory]
    [Trait("Kind", "sweep")]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void No_key_leads_away_from_the_title(int third)
    {
        var (faults, asked) = (new List<string>(), 0);
        foreach (var screen in ScreensOf(third, Passages))
        {
            var tried = new HashSet<string>();
            while (Open(screen) && FindKeys().FirstOrDefault(key => tried.Add(NameOf(key))) is { } key)
            {
                _line.Hold("");
                Tap(key);
                // Something asked before the tap may arrive only now: what the key opens opens first.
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
                        faults.Add($"{screen}: {NameOf(key)} leads to {Scenes.Active.Name} {Find<BasePopup>()?.GetType().Name}");
                }
                else
                {
                    _line.Release();
                    Loop.RunFor(1);
                    WaitUntil("the key has led where it leads", () => !LoadingScreen.Instance.IsShowing);
                }
            }
        }
        Assert.True(asked > 5 && faults.Count == 0, string.Join('\n', faults));
    }

    /// <returns>Whether it is a screen on which one stays.</returns>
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

    static IEnumerable<CommonButton> FindKeys() => SceneSearch.All<CommonButton>()
        .Where(key => Input.Top(key.Box.MiddleOnScreen)?.Above<CommonButton>() == key);

    static string NameOf(CommonButton key) => $"{key.Node.Parent?.Name}/{key.Node.Name}";

    /// <summary>The answers come when the player is there.</summary>
    void GoToTitle()
    {
        ErrorPopupUtility.ShowDateUpdatePopup();
        Loop.RunFor(1.5f);    // whoever taps where the popup's key comes reads it first
        Tap((CommonButton)ErrorPopupUtility.CurrentPopup!.YesButtonInput);
        WaitUntil("the title is there", () => Scenes.Active.Name == SceneNames.OutGameTitle && !LoadingScreen.Instance.IsShowing);
        _line.Release();
        for (var i = 0; i < 20; i++)
        {
            Loop.RunFor(.1f);
            Loop.LetTimePass(1);
        }
        WaitUntil("no wheel is left", () => !LoadingScreen.Instance.IsShowing);
    }
}
