using Ostra.OutGame.Map;
using Ostra.OutGame.Stage;
using Ostra.Stores;

namespace Ostra.OutGame.SpecialPage;

/// <summary>The page of a fair that is open, with a button for everything that happens there.</summary>
public sealed class SpecialPageMainView : Component
{
    Node _characterImageArea = null!, _contentButtonAreaTransform = null!, _leftButtonAreaObject = null!, _noticeNoti = null!;
    CommonButton _noticeButton = null!;
    Template _specialPageRowView = null!;
    int _buttonColumnMax = 2, _delayButtonAnimationMilliSecond = 100;
    [States("Show", "Hide")]
    ClipPlayer _mainViewAnimation = null!;
    readonly List<SpecialPageRowView> _rows = [];

    public void Setup(SpecialPageDto page)
    {
        AnnounceStore.Instance.AnnounceShown.Subscribe(news =>
        {
            AnnounceDetailPopup.Open(news);
            _noticeNoti.Active = false;
        }).AddTo(this);
        _noticeNoti.Active = page.IsNoticeNew;
        _noticeButton.WhenTapped(() => EventBus.Instance.Publish(new ShowAnnounceAction(page.NoticeId)));
        LayOut(page.Buttons);
        BindMapSelection();
        SpecialPageUIView.Greet(this, page.Character, "Anniversary", _characterImageArea);
        SpecialPageStore.Instance.VisibilityChanged.Subscribe(visibility => Node.Run(() => MoveAsync(visibility))).AddTo(this);
        SpecialPageStore.Instance.TalkRequested.Subscribe(story => Node.Run(() => StoryPlayer.PlayOverSceneAsync(story,
            StoryPosition.Middle, Node.Life))).AddTo(this);
        _leftButtonAreaObject.Active = false;
    }

    void LayOut(IReadOnlyList<SpecialPageButtonDto> buttons)
    {
        if (ResourceLoader.LoadSpecialPageContentButtonTemplate() is not { } template) return;
        foreach (var pair in buttons.Chunk(_buttonColumnMax))
        {
            var row = _specialPageRowView.Create<SpecialPageRowView>(_contentButtonAreaTransform);
            foreach (var button in pair) template.Create<SpecialPageButtonView>(row.ContentButtonCellAreaTransform).Setup(button);
            row.Node.Active = false;
            _rows.Add(row);
        }
    }

    async Task MoveAsync(SpecialPageVisibility visibility)
    {
        if (visibility == SpecialPageVisibility.None) return;
        _leftButtonAreaObject.Active = true;
        _mainViewAnimation.Play(visibility == SpecialPageVisibility.Show ? "Show" : "Hide");
        foreach (var row in _rows)
        {
            row.PlayRowAnimation(visibility);
            await Wait.Seconds(_delayButtonAnimationMilliSecond / 1000f, Node.Life);
        }
    }

    /// <summary>Shows the popups in which the player chooses a new map: first the region, then one of its districts.</summary>
    void BindMapSelection()
    {
        var map = MapStore.Instance;
        SelectMapAreaPopup? regions = null;
        SelectMapPopup? areas = null;
        SelectMapStagePopup? districts = null;
        map.CountrySelectReady.Subscribe(data =>
        {
            regions = AppServices.PopupProvider.Provide<SelectMapAreaPopup>();
            regions.Setup(data);
        }).AddTo(this);
        map.AreaSelectReady.Subscribe(data =>
        {
            if (regions.IsAlive()) regions!.HideImmediately();
            areas = AppServices.PopupProvider.Provide<SelectMapPopup>();
            areas.Setup(data);
        }).AddTo(this);
        map.AbroadAreaSelectReady.Subscribe(data =>
        {
            if (regions.IsAlive()) regions!.HideImmediately();
            districts = AppServices.PopupProvider.Provide<SelectMapStagePopup>();
            districts.Setup(data.CurrentAreaId, data.Areas);
        }).AddTo(this);
        map.MapSelectReady.Subscribe(data => areas?.UpdateAllProgress(data)).AddTo(this);
        map.AbroadMapSelectReady.Subscribe(data => districts?.UpdateAllProgress(data)).AddTo(this);
    }
}

/// <summary>A row of two buttons.</summary>
public sealed class SpecialPageRowView : Component
{
    Node _contentButtonCellAreaTransform = null!;
    [States("Show", "Hide")]
    ClipPlayer _rowAnimation = null!;

    public Node ContentButtonCellAreaTransform => _contentButtonCellAreaTransform;

    public void PlayRowAnimation(SpecialPageVisibility visibility)
    {
        Node.Active = true;
        _rowAnimation.Play(visibility == SpecialPageVisibility.Show ? "Show" : "Hide");
    }
}

/// <summary>A button on the page of a fair. If its feature is locked, it can say why.</summary>
public sealed class SpecialPageButtonView : Component
{
    Image _buttonBgImage = null!;
    Text _buttonText = null!, _buttonGrayOutText = null!;
    Node _noti = null!, _new = null!, _buttonGrayOutObj = null!;
    CommonButton _button = null!;

    public void Setup(SpecialPageButtonDto sign)
    {
        var isGrey = sign is { Kind: SpecialPageContentKind.Awakening, IsLocked: true };
        _buttonText.Value = isGrey ? "" : sign.Title;
        _buttonBgImage.Sprite = ResourceLoader.LoadSpecialPageSprite(sign.PageKey, sign.ImageName + (isGrey ? "_disabled" : ""));
        var hasWord = sign.Description is not ("" or AppConstants.UnsetText);
        _buttonGrayOutObj.Active = sign.IsLocked && hasWord;
        _buttonGrayOutText.Value = hasWord ? sign.Description : "";
        _new.Active = sign.IsNew && !sign.IsLocked;
        _noti.Active = false;
        if (sign.Kind == SpecialPageContentKind.Collecting)
        {
            ExchangeStore.Instance.HasExchangeableItem.Subscribe(isEnough => _noti.Active = isEnough).AddTo(this);
            EventBus.Instance.Publish(new CheckExchangeableAction(sign.ExchangeId, sign.CollectingCount));
        }
        if (!sign.IsLocked) _button.WhenTapped(() => Enter(sign));
    }

    static void Enter(SpecialPageButtonDto sign)
    {
        var target = Math.Max(0, sign.TargetId);
        switch (sign.Kind)
        {
            case SpecialPageContentKind.Gacha: SceneNavigator.OpenDeepLink(SceneNames.OutGameGachaTop, target > 0 ? $"{target}" : ""); break;
            case SpecialPageContentKind.Collecting: SceneNavigator.ChangeScene(new CollectingSceneContext()); break;
            case SpecialPageContentKind.AddNewMap: EventBus.Instance.Publish(new ShowCountrySelectAction()); break;
            case SpecialPageContentKind.Shop: SceneNavigator.ChangeScene(new ShopSceneContext(ShopCategory.Pack, target, false)); break;
            case SpecialPageContentKind.Lottery: SceneNavigator.ChangeScene(new LotteryTopSceneContext()); break;
            case SpecialPageContentKind.Mission: SceneNavigator.ChangeScene(new MissionSceneContext(MissionCategory.Limited, target)); break;
            case SpecialPageContentKind.Awakening: SceneNavigator.OpenDeepLink(SceneNames.OutGameCharacterTop); break;
            case SpecialPageContentKind.Scratch: SceneNavigator.ChangeScene(new ScratchTopSceneContext()); break;
            case SpecialPageContentKind.Talk: AskToTalk(); break;
            case SpecialPageContentKind.ReplayStory: EventBus.Instance.Publish(new ShowStoryCountriesAction()); break;
        }
    }

    static void AskToTalk()
    {
        var popup = AppServices.PopupProvider.Provide<CommonPopup>();
        popup.Setup(CommonTexts.GetText("special_talk_confirm_popup_title"), CommonTexts.GetText("special_talk_confirm_popup_description"),
            CommonTexts.GetText("special_talk_confirm_popup_yes"), PopupTexts.Close);
        popup.AfterYes(() => EventBus.Instance.Publish(new PlaySpecialPageTalkAction()));
    }
}
