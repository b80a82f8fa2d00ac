using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Character;

public enum AwakeningDetailDisplayState { None = 0, ShowCondition = 1, ShowStatus = 2, ShowCharaIllust = 3 }

/// <summary>The page on which a courier is awakened. It shows the conditions, the courier's new status and its new picture.</summary>
public sealed class CharacterAwakeningDetailBaseView : SimpleViewBase
{
    const string Show = "Show", Hide = "Hide";

    CommonButton _changeButton = null!, _showIllustButton = null!, _yesButton = null!, _backButton = null!;
    Node _lackStatusBalloon = null!, _lackOstraCoinBalloon = null!, _lackAwakeningStarBalloon = null!;

    /// <summary>The parts that are hidden while the picture is shown alone.</summary>
    [States(Show, Hide)]
    ClipPlayer[] _areaAnimations = [];
    [States(Show, Hide)]
    ClipPlayer _statusAreaAnimation = null!, _requirementAreaAnimation = null!, _backButtonAreaAnimation = null!, _picture = null!;
    CharacterAwakeningDetailConditionView _detailConditionView = null!;
    CharacterStatusView _statusView = null!;
    Image _realCharacterImage = null!, _realCharacterShadow = null!;
    PictureMover _pictureMover = null!;
    AwakeningUpgradeItemDTO? _item;
    AwakeningDetailDisplayState _state, _previousState;
    int _uniqId;

    public void Setup(int uniqId)
    {
        _uniqId = uniqId;
        _backButton.WhenTapped(Back, SoundCatalogue.Se.Close);
        _changeButton.WhenTapped(() =>
        {
            var showsCondition = _state == AwakeningDetailDisplayState.ShowCondition;
            SetState(showsCondition ? AwakeningDetailDisplayState.ShowStatus : AwakeningDetailDisplayState.ShowCondition);
        });
        _showIllustButton.WhenTapped(() => SetState(AwakeningDetailDisplayState.ShowCharaIllust));
        _yesButton.WhenTapped(() => OpenConfirmPopup(_item!), SoundCatalogue.Se.Collect);
        CharacterAwakeningStore.Instance.OnShowAwakeningItem.Subscribe(ShowAwakeningItem).AddTo(this);
        CharacterAwakeningStore.Instance.OnAwakened.Subscribe(awakened => Node.Run(() => CelebrateAsync(awakened))).AddTo(this);
        _statusAreaAnimation.Node.Active = false;
        SetState(AwakeningDetailDisplayState.ShowCondition);
        EventBus.Instance.Publish(new RequestAwakeningItemAction(uniqId));
    }

    void SetState(AwakeningDetailDisplayState state)
    {
        if (state == _state) return;
        var wasPicture = _state == AwakeningDetailDisplayState.ShowCharaIllust;
        _previousState = _state;
        _state = state;
        var isPicture = state == AwakeningDetailDisplayState.ShowCharaIllust;
        var hasAreas = state is AwakeningDetailDisplayState.ShowCondition or AwakeningDetailDisplayState.ShowStatus;
        foreach (var area in _areaAnimations) area.ShowPart(hasAreas);
        _statusAreaAnimation.ShowPart(state == AwakeningDetailDisplayState.ShowStatus);
        _requirementAreaAnimation.ShowPart(state == AwakeningDetailDisplayState.ShowCondition);
        _backButtonAreaAnimation.ShowPart(state != AwakeningDetailDisplayState.None);
        if (isPicture == wasPicture) return;
        _picture.Play(isPicture ? Show : Hide);
        _pictureMover.IsLocked = !isPicture;
        EventBus.Instance.Publish(new PlayHeaderAnimationAction(isPicture ? Hide : Show));
        EventBus.Instance.Publish(new PlayFooterAnimationAction(isPicture ? Hide : Show));
    }

    void Back()
    {
        if (_state == AwakeningDetailDisplayState.ShowCharaIllust) SetState(_previousState);
        else
        {
            SetState(AwakeningDetailDisplayState.None);
            GoToList();
        }
    }

    void GoToList() => SceneNavigator.GoBack(new CharacterAwakeningTopSceneContext(_uniqId));

    /// <summary>Shows what the awakening takes and gives, or nothing if the courier can't be awakened (null).</summary>
    void ShowAwakeningItem(AwakeningUpgradeItemDTO? item)
    {
        _item = item;
        _lackStatusBalloon.Active = _lackOstraCoinBalloon.Active = _lackAwakeningStarBalloon.Active = false;
        _yesButton.SetInteractable(false);
        _statusView.Node.Active = _realCharacterImage.Node.Active = _realCharacterShadow.Node.Active = item is not null;
        if (item is null) return;
        _detailConditionView.Setup(item);
        _statusView.Setup(item.AwakeningCharacterStatus);
        _realCharacterImage.Sprite = _realCharacterShadow.Sprite = ResourceLoader.LoadAwakenedRealSprite(item.UniqId, (int)item.Rarity);
        if (ResourceLoader.LoadViewSetting<CharaDetailViewSetting>(ResourceLoader.GetCharacterRarityKey(item.UniqId,
            (int)item.Rarity)) is { } tuned)
        {
            var pose = new PicturePose(tuned.CharaDetailRealCharaPosition, tuned.CharaDetailRealCharaRotation,
                tuned.CharaDetailRealCharaScale);
            pose.Apply(_realCharacterImage.Box);
            pose.Apply(_realCharacterShadow.Box, new(16, -10, 0));
        }

        // One reason at a time: what the courier lacks, then the stars, then the coins.
        if (!item.PersonalConditionDTOs.All(condition => condition.IsEnough)) _lackStatusBalloon.Active = true;
        else if (Lacks(ItemType.CharacterAwakeningStar)) _lackAwakeningStarBalloon.Active = true;
        else if (Lacks(ItemType.OstraCoin)) _lackOstraCoinBalloon.Active = true;
        else _yesButton.SetInteractable(true);

        bool Lacks(ItemType type) => item.RequiredItemDTOs.Any(price => price.ItemDto.Type == type && !price.IsEnough);
    }

    static void OpenConfirmPopup(AwakeningUpgradeItemDTO item) => Notices.Ask(PopupTexts.Confirm,
        LocalizedText.Format("character-awakening-confirm-popup-content", item.AwakeningCharacterStatus.SkinName, (int)item.Rarity),
        () => EventBus.Instance.Publish(new ExecuteAwakeningAction(item)),
        LocalizedText.Get("character-awakening-confirm-popup-yes"), LocalizedText.Get("const-button-back"), SoundCatalogue.Se.Collect);

    async Task CelebrateAsync(AwakeningResultDto awakened)
    {
        _yesButton.SetInteractable(false);
        await CharacterAwakeningEffectPopup.ShowAsync(awakened, Node.Life);
        var popup = Notices.TellWithClose(LocalizedText.Format("character-awakening-done-popup-title", awakened.Rarity),
            LocalizedText.Format("character-awakening-done-popup-content", awakened.Name, awakened.Rarity));
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ => GoToList()).AddTo(popup);
    }
}
