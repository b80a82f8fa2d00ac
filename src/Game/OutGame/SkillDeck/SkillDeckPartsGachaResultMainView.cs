using Ostra.OutGame.Event;
using Ostra.OutGame.Gacha;
using Ostra.Stores;

namespace Ostra.OutGame.SkillDeck;

public sealed class SkillDeckPartsGachaResultSceneStarter : OstraSceneStarter<SkillDeckPartsGachaResultSceneContext>
{
    SkillDeckPartsGachaResultMainView _mainView = null!;

    protected override bool ClearsBus => true;
    protected override IReadOnlyList<string> SeamlessScenes => PartsGachaStores.SeamlessScenes;
    protected override SkillDeckPartsGachaResultSceneContext CreateDefaultContext() => new();

    protected override void OnLaunch()
    {
        PartsGachaStores.Open(0);
        _mainView.Setup();
    }

    protected override void OnLaunched()
    {
        base.OnLaunched();
        Node.Run(async () =>
        {
            await _mainView.ShowAsync();
            TutorialStore.Instance.Initialize();
        });
    }
}

/// <summary>A part for the motorcycle that flies out of the bin.</summary>
public sealed class SkillDeckPartsGachaResultThumbView : DrawnThumbView
{
    SkillDeckThumbView _thumb = null!;
    Node _best = null!, _flyingPart = null!;
    Node? _bin;

    /// <summary>How far it has flown out of the bin, from 0 to 1. Set by the animation.</summary>
    public float FlightProgress
    {
        get;
        set
        {
            field = value;
            if (_bin is not null) _flyingPart.Place.LocalPosition = (1 - value) * Place.ToLocal(_bin.Place.Position);
        }
    }

    public void Setup(SkillDeckPartsGachaResult result, Node bin)
    {
        _bin = bin;
        Cover();
        if (result.Part is not { } part)
        {
            _thumb.Setup(new() { ItemType = (ItemType)result.ItemType, ItemId = result.ItemId });
            _best.Active = false;
            return;
        }
        var cell = new SkillDeckPartCellData(part);
        _thumb.Setup(cell.Thumbnail);
        _best.Active = part.Rarity == SkillDeckPartsRarity.Star5;
        _thumb.Button.OnTapLong.Subscribe(_ => AppServices.PopupProvider.Provide<PartsDetailPopup>().Setup(cell, isReadOnly: true))
            .AddTo(this);
    }
}

/// <summary>Shows what came out of the parts bin. A tap skips the animation.</summary>
public sealed class SkillDeckPartsGachaResultMainView : SimpleViewBase
{
    const int TenDrawCount = 10, EmptyPlaceOfTen = 5;

    MarkedClip _animationController = null!, _fadeUiAnimation = null!;
    /// <summary>
    /// The drawn parts, in rows of three. A draw of ten skips the view at `EmptyPlaceOfTen`, so that its rows hold three and two in turn.
    /// </summary>
    SkillDeckPartsGachaResultThumbView[] _thumbViews = [];
    Node[] _thumbGroupRows = [];
    Node _bin = null!;
    CommonTextButton _replayGachaButton = null!, _closeButton = null!;
    CommonButton _skipButton = null!;
    TutorialShowView _tutorialShowView = null!;
    List<SkillDeckPartsGachaResultThumbView> _shown = [];
    bool _isSkipping, _isInputEnabled;

    static SkillDeckPartsGachaStore Store => SkillDeckPartsGachaStore.Instance;

    public override void Setup()
    {
        var results = Store.PlayResults.CurrentValue ?? [];
        foreach (var (i, row) in _thumbGroupRows.Index()) row.Active = 3 * i < results.Count;
        var places = results.Count == TenDrawCount ? _thumbViews.Where((_, i) => i != EmptyPlaceOfTen) : _thumbViews;
        _shown = [.. places.Take(results.Count)];
        foreach (var view in _thumbViews.Except(_shown)) view.Node.Active = false;
        foreach (var (view, result) in _shown.Zip(results)) view.Setup(result, _bin);

        _skipButton.SetSeEnabled(false);
        _skipButton.OnClickOnce.Subscribe(_ => Skip()).AddTo(this);
        _closeButton.WhenTapped(GoToTop, canAnswer: () => _isInputEnabled);
        _replayGachaButton.Node.Active = Store.RetryButton.CurrentValue is { CanPlay: true };
        if (Store.RetryButton.CurrentValue is { } retry)
            _replayGachaButton.WhenTapped(() => Node.Run(() => ReplayAsync(retry)), canAnswer: () => _isInputEnabled);
        TutorialStore.Instance.Loaded.Take(1).Where(_ => !TutorialAPI.IsCompleted(TutorialType.SkillDeckTutorialEquip))
            .Subscribe(_ => _tutorialShowView.ShowTutorialArrowPopupDelay(_closeButton.Node, GoToTop, distance: 50)).AddTo(this);
    }

    public async Task ShowAsync()
    {
        await _animationController.PlayAsync(Node.Life);
        var landed = new List<Task>();
        foreach (var (i, view) in _shown.Index())
        {
            if (_isSkipping) view.Skip();
            landed.Add(view.ShowAsync(i, Node.Life));
            if (!_isSkipping) await landed[^1];
        }
        await Task.WhenAll(landed);
        await _fadeUiAnimation.PlayAsync(Node.Life);
        _skipButton.Node.Active = false;
        _isInputEnabled = true;
    }

    void Skip()
    {
        _isSkipping = true;
        _animationController.Skip();
        _fadeUiAnimation.Skip();
        foreach (var view in _shown) view.Skip();
    }

    async Task ReplayAsync(SkillDeckPartsGachaButtonDto retry)
    {
        _isInputEnabled = false;
        if (await PartsDraw.AskAndDrawAsync(retry, Node.Life))
            SceneNavigator.ChangeScene(new SkillDeckPartsGachaResultSceneContext());
        else _isInputEnabled = true;
    }

    void GoToTop()
    {
        _isInputEnabled = false;
        SceneNavigator.ChangeScene(new SkillDeckPartsGachaSceneContext(0));
    }
}
