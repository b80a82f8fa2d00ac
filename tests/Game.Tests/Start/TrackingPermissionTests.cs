using ATT;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

public sealed class TrackingPermissionTests : GameTest
{
    readonly List<AttStatusDto> _answers = [];

    public TrackingPermissionTests()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        AttManager.I.AttPopupAsObservable.Subscribe(_answers.Add);
        AttManager.I.SetMasterData(AttPopupSettings.CreateAttMasterData());
    }

    [Fact]
    public void What_the_system_reports_reaches_the_game()
    {
        AttManager.I.OnRequestAuthorizationFinished("DENIED");
        AttManager.I.OnRequestAuthorizationFinished("AUTHORIZED");
        Assert.Throws<ArgumentException>(() => AttManager.I.OnRequestAuthorizationFinished("denied"));
        Assert.Equal([new(AttStatus.DENIED, false), new(AttStatus.AUTHORIZED, true)], _answers);
    }

    [Fact]
    public void Players_who_refuse_are_shown_how_to_allow_it_in_the_settings()
    {
        var finished = new List<bool>();
        AttPopupManager.I.PopupStatusAsObservable.Subscribe(finished.Add);
        AttManager.I.ShowAttPopupPrePermission();
        Accept<AttPopupPrePermission>();
        WaitUntil("everything is closed", () => !AttPopupManager.I.Node.Active);

        AttManager.I.ShowAttPopupAlert();
        Accept<AttPopupAlert>();
        WaitUntil("the way is shown", () => Find<AttPopupForDenied>() is not null);
        Accept<AttPopupForDenied>();
        Assert.Equal([true], finished);
    }

    [Fact]
    public void Nothing_is_recorded_for_players_who_have_switched_attribution_off()
    {
        var service = new AttributionLog();
        foreach (var isOn in (bool[])[true, false])
        {
            service.SetEnabled(isOn);
            service.Start(isOn ? "before" : "after", isForChildren: false);
        }
        var log = File.ReadAllText(Files.Path("analytics.log"));
        Assert.Contains("attribution start before", log);
        Assert.DoesNotContain("attribution start after", log);
    }

    static void Accept<T>() where T : AttBasePopup
    {
        Loop.RunFor(.5f);
        Tap(Find<T>()!.AcceptButton);
    }
}
