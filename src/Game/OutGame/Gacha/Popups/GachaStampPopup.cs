using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>Shows a gacha's stamp cards, page by page. While a new stamp is added there are no buttons, and a tap anywhere goes on.</summary>
public sealed class GachaStampPopup : ClosePopup
{
    const int ArrowIntervalMilliseconds = 500, StampsPerRow = 5, RowHeight = 124, PageMargin = 8;

    Image _headerImage = null!;
    Text _headerText = null!, _descriptionText = null!, _pageCounterText = null!, _phaseText = null!;
    Box _pages = null!;
    GachaStampHorizontalScrollerController _scrollerController = null!;
    LightningTouch _touch = null!;
    CommonButton _leftArrowButton = null!, _rightArrowButton = null!, _tapArea = null!;
    Node _pageCounterArea = null!, _phaseArea = null!, _buttonArea = null!, _loadingUI = null!;
    IReadOnlyList<GachaStampCardDto> _phases = [];

    public IButtonInput TapAreaInput => _tapArea;

    protected override void OnCreate()
    {
        Turn(_rightArrowButton, 1);
        Turn(_leftArrowButton, -1);
        _leftArrowButton.Node.Active = _rightArrowButton.Node.Active = false;

        void Turn(CommonButton arrow, int direction)
        {
            arrow.Setup("", ArrowIntervalMilliseconds);
            arrow.WhenTapped(() => _scrollerController.MovePage(direction));
        }
    }

    /// <param name="currentPhase">The StampPhase of the card that the player is on.</param>
    public void Setup(IReadOnlyList<GachaStampCardDto> phases, int currentPhase)
    {
        _phases = phases;
        var current = phases.First(phase => phase.StampPhase == currentPhase);
        _loadingUI.Active = true;
        _headerImage.Sprite = ResourceLoader.LoadSpriteByPath(current.SubTitle);
        _headerText.Value = current.HeaderText;
        _tapArea.Node.Active = current.IsStampedNow;
        _buttonArea.Active = !current.IsStampedNow;
        _tapArea.Setup(SoundCatalogue.Se.Close);
        var places = Math.Min(phases.Max(phase => phase.Rewards.Count), GachaStampHorizontalScrollerController.PlacesPerPage);
        // The pages are filled after the popup's opening animation. Set its texts and height now, so that they don't change at that moment.
        Describe(current, phases.Sum(phase => phase.Rewards.Chunk(GachaStampHorizontalScrollerController.PlacesPerPage).Count()));
        _pageCounterText.Value = "";
        _pages.Height = (places + StampsPerRow - 1) / StampsPerRow * RowHeight + 2 * PageMargin;
        _touch.EnableTurning().Where(_ => !current.IsStampedNow).Subscribe(_scrollerController.MovePage).AddTo(this);
        OnShowAnimeEnd.Take(1).Subscribe(_ =>
        {
            _scrollerController.CurrentCellIndexAndPhase.Subscribe(shown => ShowPage(shown.Page, shown.Phase)).AddTo(this);
            _scrollerController.Setup([.. phases.SelectMany(phase => phase.Rewards.Select(reward => new StampPageItem(reward,
                phase.StampPhase)))]);
            _loadingUI.Active = false;
            if (current.IsStampedNow) PlaySe(SoundCatalogue.Se.Stamp);
        }).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    void ShowPage(int page, int phaseNumber)
    {
        if (_phases.FirstOrDefault(phase => phase.StampPhase == phaseNumber) is not { } phase) return;
        var pages = _scrollerController.CellCount;
        Describe(phase, pages);
        _pageCounterText.Value = $"{page + 1}/{pages}";
        _rightArrowButton.Node.Active = page < pages - 1 && !phase.IsStampedNow;
        _leftArrowButton.Node.Active = page >= 1 && !phase.IsStampedNow;
    }

    void Describe(GachaStampCardDto phase, int pages)
    {
        _pageCounterArea.Active = _phaseArea.Active = pages > 1;
        _phaseText.Value = LocalizedText.Format("gacha-stamp-popup-phase-view", phase.StampPhase);
        _descriptionText.Value = CommonTexts.GetText(phase.PhaseMode switch
        {
            StampPhaseMode.LoopCount => "gacha_stamp_description_loop_count",
            StampPhaseMode.LoopPhase => "gacha_stamp_description_phase_loop",
            _ => "gacha_stamp_description_single",
        });
    }
}
