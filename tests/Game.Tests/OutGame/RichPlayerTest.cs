using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>Base class for tests that tap the buttons of all screens, as a player who can afford everything.</summary>
public abstract class RichPlayerTest : GameTest
{
    protected HashSet<string> Tapped { get; } = [];
    protected List<string> Faults { get; } = [];

    /// <summary>Whether no answer of the backend is pending.</summary>
    protected virtual bool IsQuiet => true;

    protected void BecomeRich()
    {
        SkipFirstSteps();
        StatusAPI.SetBirthDate("199001");
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        SkipLessons();
        foreach (var stage in DataContainers.Instance.Ingame.GetStageList(1)!.Take(60)) StageAPI.ClearStage(stage.StageId, 1, 1);
        StatusAPI.SetLevel(30);
        StatusAPI.AddOstraCoin(100_000);
        // Lock the backend, as the game can send its action log at any time.
        Game.Backend.Locked(town =>
        {
            var player = town.Players.All.Single(player => player.Account is not null);
            player.Account!.Purse.AddPaid(50_000);
            town.Players.Save(player);
        });
        GameApi.Instance.Setup(BackendConnection.Settings() with { MaxRetryCount = 0 }, new ApiErrorHandler(), LoadingScreen.Instance);
        Loop.Run(GameApi.Instance.RegisterOrLoginServer());
        Loop.Run(GameApi.Instance.FetchUserInformation());
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        // Choose the couriers for the stamp cards. Otherwise, recruiting would ask for them first.
        Go(SceneNames.OutGameGachaTop);
        foreach (var card in GachaStampSelectFixAPI.GetAll().ToArray()) GachaStampSelectFixAPI.SetSelection(card.GachaStampId, card.GachaDetailId, 1);
    }

    protected void Go(string screen)
    {
        var before = Scenes.Active;
        Connect(screen);
        WaitUntil($"{screen} stands", () => Scenes.Active != before);
        Settle();
        // Close the popups that cover the buttons at first.
        for (var i = 0; i < 4 && SceneSearch.All<BasePopup>().Any(); i++)
        {
            GoOn();
            Settle();
        }
    }

    /// <summary>Waits until nothing has been loading for 30 frames, but for 1200 frames at most.</summary>
    protected void Settle()
    {
        var frame = 0;
        var free = 0;
        WaitUntil("all is quiet", () => frame++ > 1200 || (free = IsQuiet && !LoadingScreen.Instance.IsShowing ? free + 1 : 0) > 30);
    }

    protected static IEnumerable<Button> Reached() => SceneSearch.All<Button>().Where(IsReached);
    protected static string NameOf(Button button) => $"{button.Node.Above<BasePopup>()?.GetType().Name ?? button.Node.Scene.Name}.{button.Node.Name}";
}
