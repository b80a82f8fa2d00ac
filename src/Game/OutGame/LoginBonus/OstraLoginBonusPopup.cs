using Ostra.Data;
using Ostra.UI;
using Shared.Audio;
using Shared.Extension;
using Shared.UI;
using SharedOutGame.LoginBonus;

namespace Ostra.OutGame.LoginBonus;

/// <summary>The calendar of one login bonus: today's day gets its postmark, the reward is shown, then the next day beckons.</summary>
public sealed class OstraLoginBonusPopup : BasePopup
{
    const string Pictures = "Sprite/OutGame/LoginBonus/loginbonus_", Voices = "Audio/Voice/LoginBonus/loginbonus_";

    Node _days = null!, _lastDay = null!, _termView = null!;
    Template _cell = null!, _wideCell = null!;
    CommonButton _tapInput = null!;
    Text _name = null!, _termTextView = null!;
    Image _mainVisualView = null!, _bgView = null!;
    BlurScreenView _blurScreenView = null!;
    readonly Dictionary<int, OstraLoginBonusInnerCellView> _cells = [];
    ILoginBonusResourceProvider? _resources;
    string _figure = "";

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => ButtonInputs.Empty;

    public void Setup(ILoginBonusResourceProvider resources, LoginBonusInfo info)
    {
        _resources = resources;
        _name.Value = info.LoginBonusName;
        _termView.Active = info.ValidTerm;
        _termTextView.Value = $"{TimeUtility.FormatDateTime(info.StartDate)} ~ {TimeUtility.FormatDateTime(info.EndDate, withZone: true)}";
        _figure = info.IsCountdownLoginBonus ? $"chara_{info.ViewResourceId:D2}_{(info.EndDate - TimeUtility.Now).Days + 1:D2}" : $"chara_{info.ViewResourceId:D2}";
        _mainVisualView.Sprite = Load($"{Pictures}{_figure}") ?? _mainVisualView.Sprite;
        _bgView.Sprite = Load($"{Pictures}bg_{info.ViewResourceId:D2}") ?? _bgView.Sprite;
        foreach (var day in info.Days)
        {
            // A last day that would stand alone in its row has it all.
            var isWide = day.Number == info.Days.Count && day.Number % 3 == 1;
            var cell = (isWide ? _wideCell : _cell).Create(isWide ? _lastDay : _days).Get<OstraLoginBonusInnerCellView>()!;
            cell.SetData(day, resources);
            _cells[day.Number] = cell;
        }

        static Sprite? Load(string path) => AppServices.ResourceProvider?.LoadOnScene<Sprite>(path, Scenes.Active.Name);
    }

    /// <summary>Ends when the popup has gone. Taps shorten what moves.</summary>
    public async Task ShowStaging(LoginBonusInfo info, CancellationToken token)
    {
        var look = Node.Get<CanvasGroup>()!;
        look.Alpha = 0;
        await Wait.Until(() => !LoadingScreen.Instance.IsShowing, token);
        await _blurScreenView.Capture(token);
        look.Alpha = 1;
        var audio = AudioMixerOperator.Instance;
        audio.PlayOneShot(SoundCatalogue.Group.Se.InGameCommon, SoundCatalogue.Se.Root + "se_loginbonus", bindOnScene: false);
        await Shortened(_transition.PlayAsTask("Show", token), () => _transition["Show"]);
        audio.PlayOneShot(SoundCatalogue.Group.Voice.Voice1, Voices + _figure, bindOnScene: false);
        if (info.Days.FirstOrDefault(day => day.IsGotNow) is { } today)
        {
            await _cells[today.Number].PlayGetAnimation(token);
            var reward = _resources!.ProvideRewardPopup<OstraLoginBonusRewardPopup>();
            reward.Setup(_resources, today, info.LoginBonusName);
            await reward.OnClose.FirstAsync(token);
        }
        if (info.Days.FirstOrDefault(day => day.IsNext) is { Number: > 1 } next)
        {
            _cells[next.Number].ShowNextFrame();
            await _tapInput.OnClick.FirstAsync(token);
        }
        await _transition.PlayAsTask("Hide", token);
        audio.Stop(SoundCatalogue.Group.Voice.Voice1);
        HideImmediately();
    }

    async Task Shortened(Task motion, Func<State?> state)
    {
        using var taps = _tapInput.OnClick.Take(1).Subscribe(_ =>
        {
            if (state() is { } playing) playing.Progress = 1;
        });
        await motion;
    }
}
