using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>An event's prize box: what is left in it, and the ways to draw. Each lap brings a new box.</summary>
public abstract class BoxGachaTopMainView : SimpleViewBase
{
    Image _bg = null!, _coinSprite = null!;
    BoxGachaPlayButton _playSingleGachaButton = null!, _playMultipleGachaButton = null!;
    CommonButton _openCurrentLineupButton = null!, _openAllLineupButton = null!, _backButton = null!;
    [States("Show", "Hide")]
    ClipPlayer _backButtonAnimation = null!;
    Text _term = null!, _currentCoinCountText = null!, _gachaLapCount = null!, _remainBoxCount = null!;
    /// <summary>The prizes that look out of the box while any are left.</summary>
    Node _prizes = null!;
    PrizeBoxEvent _box;
    /// <summary>Whether a button is at work. It stays set after a draw or a step back, as the screen is then being left.</summary>
    bool _isBusy;

    static BoxGachaStore Store => BoxGachaStore.Instance;

    public void SetupFromEvent(PrizeBoxEvent box)
    {
        _box = box;
        var icon = ResourceLoader.LoadBoxGachaSubImage(box.BoxGachaId);
        _bg.Sprite = ResourceLoader.LoadBoxGachaMainImage(box.BoxGachaId);
        _coinSprite.Sprite = icon;
        _term.Value = LocalizedText.Format(box.Words + "box-gacha-top-main-view-term",
            TimeUtility.FormatDateTime(box.ClosingDate, withZone: true));
        EventPoints.Of(box.Kind, box.EventId).Subscribe(points =>
        {
            _currentCoinCountText.Value = $"{points:#,0}pt";
            ShowPrices();
        }).AddTo(this);
        Store.Lap.Subscribe(lap => _gachaLapCount.Value =
            $"{LocalizedText.Get($"label-{box.Words}box-gacha-top-main-view-gacha-lap-count")} "
            + $"{lap}{LocalizedText.Get(box.Words + "box-gacha-top-main-view-gacha-lap-count")}").AddTo(this);
        Store.RemainingSlots.CombineLatest(Store.AllSlots, (left, all) => (left.Count, all.Count)).Subscribe(count =>
        {
            var (left, all) = count;
            _remainBoxCount.Value = $"{left}/{all}";
            _prizes.Active = left > 0;
        }).AddTo(this);

        Bind(_openCurrentLineupButton, ShowCurrentBox);
        Bind(_openAllLineupButton, ShowAllBoxes);
        Bind(_playSingleGachaButton, () => DrawAsync(1));
        Bind(_playMultipleGachaButton, () => DrawAsync(BoxGachaDraw.PlayableCount(box)));
        Bind(_backButton, LeaveAsync);
        _backButtonAnimation.Play("Show");
        if (box.TakeFinishNotice(out var text)) Notices.Tell(PopupTexts.Confirm, text);

        void Bind(CommonButton button, Func<Task<bool>> work) =>
            button.OnClick.Where(_ => !_isBusy).Subscribe(_ => Node.Run(() => RunAsync(work))).AddTo(this);
    }

    /// <summary>Runs what a button does. Meanwhile, and after an action that leaves this page, the buttons ignore taps.</summary>
    async Task RunAsync(Func<Task<bool>> work)
    {
        _isBusy = true;
        var isLeft = false;
        try
        {
            isLeft = await work();
        }
        finally
        {
            _isBusy = isLeft;
        }
    }

    void ShowPrices()
    {
        var icon = ResourceLoader.LoadBoxGachaSubImage(_box.BoxGachaId);
        var cost = BoxGachaDraw.Cost;
        var count = BoxGachaDraw.PlayableCount(_box);
        _playSingleGachaButton.Setup(1, cost, icon);
        _playMultipleGachaButton.Node.Active = count > 1;
        if (count > 1) _playMultipleGachaButton.Setup(count, cost * count, icon);
    }

    // These methods return whether the screen is being left.

    async Task<bool> DrawAsync(int count)
    {
        if (Store.RemainingSlots.CurrentValue.Count == 0)
            await Notices.TellWithClose(PopupTexts.Confirm, LocalizedText.Get(_box.Words + "box-gacha-top-main-view-empty-popup-content"),
                LocalizedText.Get("const-button-back")).OnClose.FirstOrDefaultAsync();
        else if (await BoxGachaDraw.AskAndDrawAsync(_box, count))
        {
            _box.GoToResult();
            return true;
        }
        return false;
    }

    async Task<bool> LeaveAsync()
    {
        await _backButtonAnimation.PlayAsTask("Hide", Node.Life);
        _box.GoHome();
        return true;
    }

    Task<bool> ShowCurrentBox() => ShowBoxes<RaidEventGachaCurrentRewardDetailPopup, MarathonEventGachaCurrentRewardDetailPopup>();
    Task<bool> ShowAllBoxes() => ShowBoxes<RaidEventGachaAllRewardDetailPopup, MarathonEventGachaAllRewardDetailPopup>();

    async Task<bool> ShowBoxes<TRaid, TMarathon>() where TRaid : BoxGachaRewardPopupBase where TMarathon : BoxGachaRewardPopupBase
    {
        var provider = AppServices.PopupProvider;
        BoxGachaRewardPopupBase popup = _box.Kind == EventKind.Raid ? provider.Provide<TRaid>() : provider.Provide<TMarathon>();
        var closed = popup.OnClose.FirstOrDefaultAsync();
        popup.Setup(_box);
        await closed;
        ShowPrices();
        return false;
    }
}

public sealed class RaidEventBoxGachaTopMainView : BoxGachaTopMainView;
public sealed class MarathonEventBoxGachaTopMainView : BoxGachaTopMainView;
public sealed class RaidEventBoxGachaTopRootView : SimpleRootView;
public sealed class MarathonEventBoxGachaTopRootView : SimpleRootView;
