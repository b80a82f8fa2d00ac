using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Event;

/// <summary>What came out of the prize box: it opens, and the prizes jump out one by one. A tap brings them all at once.</summary>
public abstract class BoxGachaResultMainView : SimpleViewBase
{
    const int RowLength = 5;

    MarkedClip _boxAnimation = null!, _fadeUiAnimation = null!;
    Node _thumbContainer = null!;
    Template _thumbPrefab = null!;
    ScrollArea _scrollRect = null!;
    Image _bg = null!, _ownPointIcon = null!;
    Text _currentCoinCountText = null!;
    BoxGachaPlayButton _replayGachaButton = null!;
    CommonTextButton _backButton = null!;
    CommonButton _skipButton = null!;
    readonly List<GachaResultThumbView> _thumbs = [];
    PrizeBoxEvent _box;
    bool _isSkipping, _canInput;

    static BoxGachaStore Store => BoxGachaStore.Instance;

    public void SetupFromEvent(PrizeBoxEvent box)
    {
        _box = box;
        _bg.Sprite = ResourceLoader.LoadBoxGachaMainImage(box.BoxGachaId);
        _ownPointIcon.Sprite = ResourceLoader.LoadBoxGachaSubImage(box.BoxGachaId);
        EventPoints.Of(box.Kind, box.EventId).Subscribe(points => _currentCoinCountText.Value = $"{points:#,0}pt").AddTo(this);
        _skipButton.SetSeEnabled(false);
        _skipButton.OnClickOnce.Subscribe(_ => Skip()).AddTo(this);
        _backButton.Setup(LocalizedText.Get("const-button-back"), SoundCatalogue.Se.Close);
        _backButton.WhenTapped(() =>
        {
            _canInput = false;
            _box.GoToBox();
        }, canAnswer: () => _canInput);
        SetupReplay();
    }

    /// <summary>Offers another draw: of one prize if the last one was, otherwise of as many as possible.</summary>
    void SetupReplay()
    {
        var count = ReplayCount();
        _replayGachaButton.Node.Active = count > 0;
        if (count == 0) return;
        _replayGachaButton.Setup(count, BoxGachaDraw.Cost * count, ResourceLoader.LoadBoxGachaSubImage(_box.BoxGachaId));
        _replayGachaButton.WhenTapped(() => Node.Run(() => ReplayAsync(count)), canAnswer: () => _canInput);
    }

    async Task ReplayAsync(int count)
    {
        _canInput = false;
        var isDrawn = false;
        try
        {
            isDrawn = await BoxGachaDraw.AskAndDrawAsync(_box, count);
            if (isDrawn) _box.GoToResult();
        }
        finally
        {
            _canInput = !isDrawn;
        }
    }

    int ReplayCount()
    {
        if (Store.RemainingSlots.CurrentValue.Count == 0) return 0;
        return Store.LastDrawn.CurrentValue.Count == 1 ? 1 : BoxGachaDraw.PlayableCount(_box);
    }

    public async Task ShowAsync()
    {
        await _boxAnimation.PlayAsync(Node.Life);
        var prizes = BoxGachaResultStore.Instance.Results.CurrentValue;
        // With fewer columns, a few prizes are centred.
        _thumbContainer.Get<Grid>()!.Columns = Math.Min(RowLength, prizes.Count);
        foreach (var (i, prize) in prizes.Index())
        {
            var thumb = _thumbPrefab.Create<GachaResultThumbView>(_thumbContainer);
            _thumbs.Add(thumb);
            thumb.Setup(prize);
            if (_isSkipping) thumb.Skip();
            // A new row may be below the visible part: let the layout grow before scrolling down.
            if (i % RowLength == 0) await Wait.Frame(Node.Life);
            _scrollRect.Position = 0;
            var shined = thumb.ShowAsync(i, Node.Life);
            if (!_isSkipping) await shined;
        }
        await Task.WhenAll(_thumbs.Select(thumb => thumb.Shown));
        await _fadeUiAnimation.PlayAsync(Node.Life);
        foreach (var thumb in _thumbs) thumb.SetDetailButton();
        _skipButton.Node.Active = false;
        _canInput = true;
    }

    void Skip()
    {
        _isSkipping = true;
        _boxAnimation.Skip();
        _fadeUiAnimation.Skip();
        foreach (var thumb in _thumbs) thumb.Skip();
    }

    /// <summary>Tells the player that the next box can be opened, if the last top prize has just been drawn.</summary>
    public void ShowResetPopupIfNeeded()
    {
        var drawn = Store.LastDrawn.CurrentValue;
        if (!drawn.Any(slot => slot.Content.IsResetTarget)) return;
        if (!BoxGachaMath.NoResetTargetLeft(Store.RemainingSlots.CurrentValue) || Store.IsFinalLapReached) return;
        Notices.TellWithClose(LocalizedText.Get("box-gacha-reset-item-popup-title"),
            LocalizedText.Format("box-gacha-reset-item-popup-content", drawn.Count));
    }
}

public sealed class RaidEventGachaResultMainView : BoxGachaResultMainView;
public sealed class MarathonEventGachaResultMainView : BoxGachaResultMainView;
public sealed class RaidEventGachaResultRootView : SimpleRootView;
public sealed class MarathonEventGachaResultRootView : SimpleRootView;
