using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.SkillDeck;

public sealed class SkillDeckPartsGachaSceneStarter : OstraSceneStarter<SkillDeckPartsGachaSceneContext>
{
    SimpleRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override IReadOnlyList<string> SeamlessScenes => PartsGachaStores.SeamlessScenes;
    protected override SkillDeckPartsGachaSceneContext CreateDefaultContext() => new(0);

    protected override void OnLaunch()
    {
        PartsGachaStores.Open(Context.PartsGachaId);
        _rootView.Setup();
    }

    protected override void OnLaunched()
    {
        base.OnLaunched();
        TutorialStore.Instance.Initialize();
    }
}

static class PartsGachaStores
{
    /// <summary>The parts bin is in both of these scenes, so no loading screen is needed between them.</summary>
    public static IReadOnlyList<string> SeamlessScenes { get; } = [SceneNames.OutGameSkillDeckGachaTop, SceneNames.OutGameSkillDeckGachaResult];

    /// <summary>Initializes the stores that a draw needs.</summary>
    public static void Open(int partsGachaId)
    {
        SkillDeckStore.Instance.Initialize();
        SkillDeckPartsGachaStore.Instance.Initialize(partsGachaId);
    }
}

/// <summary>The parts bin, where players draw random parts for bolts.</summary>
public sealed class SkillDeckPartsGachaTopMainView : SimpleViewBase
{
    const float ArrowDistance = 50;

    SkillDeckPartsGachaPlayButton _playSingleGachaButton = null!, _playMultipleGachaButton = null!;
    CommonButton _backButton = null!, _helpButton = null!;
    Text _currentBoltCountText = null!;
    Image _bg = null!;
    /// <summary>From one star to five.</summary>
    Text[] _rateTexts = [];
    ClipPlayer _bin = null!;
    TutorialShowView _tutorialShowView = null!;
    bool _isInputEnabled;

    static SkillDeckPartsGachaStore Store => SkillDeckPartsGachaStore.Instance;

    public override void Setup()
    {
        _currentBoltCountText.Value = $"{InventoryStore.GetCount(ItemType.Bolt):#,0}";
        _backButton.WhenTapped(GoBack, SoundCatalogue.Se.Close, () => _isInputEnabled);
        _helpButton.WhenTapped(ShowHelpPopup);
        _playSingleGachaButton.Node.Active = _playMultipleGachaButton.Node.Active = false;
        _isInputEnabled = true;
        if (Store.PartsGacha.CurrentValue is not { } gacha) return;
        if (ResourceLoader.LoadOutGameBackground(gacha.BgPath) is { } background) _bg.Sprite = background;
        var single = gacha.Buttons.FirstOrDefault(button => button.Count == 1);
        var multiple = gacha.Buttons.FirstOrDefault(button => button.Count > 1);
        Bind(_playSingleGachaButton, single);
        Bind(_playMultipleGachaButton, multiple);
        var rates = PartsGachaMasterAPI.GetRates(gacha.GachaId, ItemType.Bolt).ToLookup(rate => rate.Rarity, rate => rate.Percent);
        foreach (var (i, text) in _rateTexts.Index()) text.Value = Gacha.GachaRatePanelView.Format(rates[i + 1].Sum());
        TutorialStore.Instance.Loaded.Take(1).Subscribe(_ => Guide(multiple)).AddTo(this);
    }

    void Bind(SkillDeckPartsGachaPlayButton view, SkillDeckPartsGachaButtonDto? button)
    {
        view.Node.Active = button is not null;
        if (button is null) return;
        view.Setup(button.Count, button.SpendItemVal);
        view.WhenTapped(() => Node.Run(() => PlayAsync(button)), canAnswer: () => _isInputEnabled);
    }

    async Task PlayAsync(SkillDeckPartsGachaButtonDto button, bool isGuided = false)
    {
        _isInputEnabled = false;
        if (!await PartsDraw.AskAndDrawAsync(button, Node.Life, isGuided ? _tutorialShowView : null))
        {
            _isInputEnabled = true;
            return;
        }
        if (isGuided) EventBus.Instance.Publish(new MarkTutorialDoneAction(TutorialType.SkillDeckTutorialGacha));
        await _bin.PlayAsTask("Kick", Node.Life);
        SceneNavigator.ChangeScene(new SkillDeckPartsGachaResultSceneContext());
    }

    void GoBack()
    {
        _isInputEnabled = false;
        SceneNavigator.GoBack(new SkillDeckSceneContext());
    }

    static void ShowHelpPopup()
    {
        var popup = Notices.TellWithClose(CommonTexts.GetText("skill_deck_parts_gacha_help_title"),
            CommonTexts.GetText("skill_deck_parts_gacha_help_discription"));
        popup.UpdateContentTextAlign(Align.Left);
    }

    /// <summary>Leads new players first to a draw, then to the workshop to equip the parts, whatever scene they have come from.</summary>
    void Guide(SkillDeckPartsGachaButtonDto? multiple)
    {
        if (!TutorialAPI.IsCompleted(TutorialType.SkillDeckTutorialGacha))
        {
            if (multiple is not null)
                _tutorialShowView.ShowTutorialArrowPopupDelay(_playMultipleGachaButton.Node,
                    () => Node.Run(() => PlayAsync(multiple, isGuided: true)), ArrowDirection.Down, ArrowDistance);
        }
        else if (!TutorialAPI.IsCompleted(TutorialType.SkillDeckTutorialEquip))
            _tutorialShowView.ShowTutorialArrowPopupDelay(_backButton.Node, () => SceneNavigator.ChangeScene(new SkillDeckSceneContext()),
                ArrowDirection.Down, ArrowDistance);
    }
}
