using Shared.Audio;
using SharedOutGame.LoginBonus;

namespace Ostra.OutGame.LoginBonus;

/// <summary>
/// The game's calendar: a courier with a voice, over a blurred picture of the scene. Countdowns have a picture for each day that is left.
/// </summary>
public sealed class OstraLoginBonusPopup : LoginBonusPopup
{
    const string Pictures = "Sprite/OutGame/LoginBonus/loginbonus_", Voices = "Audio/Voice/LoginBonus/loginbonus_";

    Node _calendar = null!;
    Text _name = null!;
    Image _countdownImage = null!;
    BlurScreenView _blurScreenView = null!;
    string _figure = "";
    Observable<Unit> _jingle = Observable.Empty<Unit>();

    public override void Setup(ILoginBonusEventHandler eventHandler, ILoginBonusResourceProvider resourceProvider,
        LoginBonusInfo loginBonus)
    {
        var today = loginBonus.Days.FirstOrDefault(day => day.IsGotNow)?.Number ?? 1;
        base.Setup(eventHandler, resourceProvider,
            // Leave out the days after the end, for players who have begun late.
            loginBonus with { Days = [.. loginBonus.Days.Where(day => day.Number < today + DaysLeft(loginBonus))] });
        _name.Value = loginBonus.LoginBonusName;
    }

    public override async Task ShowStaging(LoginBonusInfo loginBonus, CancellationToken cancellationToken)
    {
        var look = Node.Get<CanvasGroup>() ?? Node.Add<CanvasGroup>();
        look.Alpha = 0;
        await LoadingScreen.Instance.WhenGoneAsync(cancellationToken);
        await _blurScreenView.Capture(cancellationToken);
        look.Alpha = 1;
        _jingle = Audio.PlayOneShot(SoundCatalogue.Group.Se.InGameCommon, SoundCatalogue.Se.Loginbonus, bindOnScene: false);
        await base.ShowStaging(loginBonus, cancellationToken);
        Audio.Stop(SoundCatalogue.Group.Se.InGameCommon);
    }

    /// <summary>The number of days left, including today.</summary>
    static int DaysLeft(LoginBonusInfo loginBonus) => (loginBonus.EndDate - loginBonus.ReceivedAt).Days + 1;

    protected override void ShowPictures(LoginBonusInfo loginBonus)
    {
        var host = $"{loginBonus.ViewResourceId:D2}";
        var left = $"{DaysLeft(loginBonus):D2}";
        _figure = loginBonus.IsCountdownLoginBonus ? $"chara_{host}_{left}" : $"chara_{host}";
        if (loginBonus.IsCountdownLoginBonus)
        {
            _countdownImage.Sprite = Load($"countdown_{host}_{left}");
            _countdownImage.Node.Active = true;
        }
        _mainVisualView.Sprite = Load(_figure) ?? _mainVisualView.Sprite;
        _bgView.Sprite = Load($"bg_{host}") ?? _bgView.Sprite;
        // A calendar for only a few days has a shorter background. Move it down to keep it centred.
        var missing = _bgView.Box.Height - (_bgView.Sprite?.Size.Y ?? _bgView.Box.Height);
        _bgView.Box.Height -= missing;
        _calendar.Box!.Anchored -= new Vector2(0, missing / 2);

        static Sprite? Load(string name) => AppServices.ResourceProvider?.LoadOnScene<Sprite>(Pictures + name, Scenes.Active.Name);
    }

    protected override string TermOf(LoginBonusInfo loginBonus) =>
        $"{TimeUtility.FormatDateTime(loginBonus.StartDate)} ~ {TimeUtility.FormatDateTime(loginBonus.EndDate, withZone: true)}";

    /// <summary>The courier speaks when the jingle has ended, unless the player has gone on by then.</summary>
    protected override void PlayStagingSound() => Node.Run(async () =>
    {
        await _jingle.WaitAsync(Node.Life);
        if (this.IsAlive()) Audio.PlayOneShot(SoundCatalogue.Group.Voice.Voice1, Voices + _figure, bindOnScene: false);
    });
}
