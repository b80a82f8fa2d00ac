using Shared.UI;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The details of a courier. This screen opens on top of another one, whose popups are hidden meanwhile, and whose thumbnails show changes made here.
/// </summary>
public sealed class CharacterDetailStore : LazySingleton<CharacterDetailStore>, IStore
{
    int _hiddenPopupGroup;

    public Signal<string> OnPreviousScene { get; } = new();

    /// <summary>The courier whose costume or voice may have changed.</summary>
    public Signal<int> OnCharacter { get; } = new();
    public Signal<(int UniqId, SettingCostumeType CostumeType, int SkinId)> OnPreviewCostume { get; } = new();
    public Signal<(int UniqId, SlotState State)> OnAnotherCostumeState { get; } = new();
    public Signal<CustomizeChoiceList> OnOpenCustomize { get; } = new();
    public Signal<CustomizeChoiceList> OnCustomizeChanged { get; } = new();
    public Signal<HowToGetDto> OnShowHowToGet { get; } = new();
    public Signal<AwakeningCharacterStatus> OnShowStatus { get; } = new();

    /// <summary>What the courier can do in the hideout; some of it only at a higher level.</summary>
    public Signal<IReadOnlyList<HideoutAction>> OnShowHideoutActions { get; } = new();
    public int CharacterId { get; private set; }

    public void Initialize(string previousScene, int uniqId)
    {
        CharacterId = uniqId;
        OnPreviousScene.Publish(previousScene);
        PublishCharacter(uniqId);
        if (CharacterAPI.GetDetail(uniqId) is { } status) OnShowStatus.Publish(status);
        _hiddenPopupGroup = PopupProvider.Instance.InvisualizePopupGroup(out var group) ? group : -1;
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<CloseCharacterDetailAction>(OnClose);
        bus.Register<GoToLevelUpgradeAction>(_ => SceneNavigator.ChangeScene(new CharacterLevelUpgradeSceneContext(CharacterId)));
        bus.Register<ShowHideoutActionsAction>(OnRequestHideoutActions);
        bus.Register<SetCostumeAction>(OnSetCostume);
        bus.Register<PreviewCostumeAction>(action => OnPreviewCostume.Publish((CharacterId, action.CostumeType, action.SkinId)));
        bus.Register<SetSkillVoiceAction>(OnSetSkillVoice);
        bus.Register<OpenCustomizeAction>(_ => OnOpenCustomize.Publish(BuildCustomize()));
        bus.Register<ResetPreviewAction>(_ => PublishCharacter(CharacterId));
        bus.Register<ShowHowToGetAction>(OnRequestHowToGet);
    }

    public void PublishCharacter(int uniqId)
    {
        OnCharacter.Publish(uniqId);
        OnAnotherCostumeState.Publish((uniqId, AnotherCostumeAPI.GetState(uniqId)));
    }

    void OnClose(CloseCharacterDetailAction action)
    {
        PopupProvider.Instance.VisualizeCurrentPopupGroup(_hiddenPopupGroup);
        SceneNavigator.RemoveSceneIfLoaded(SceneNames.OutGameCharacterDetail);
    }

    void OnRequestHideoutActions(ShowHideoutActionsAction action)
    {
        var moves = HideoutAPI.GetCharacterActions(CharacterId);
        foreach (var move in moves) move.IsReleased = CharacterAPI.IsOwned(CharacterId) && HideoutAPI.IsReleased(move);
        OnShowHideoutActions.Publish(moves);
    }

    void OnSetCostume(SetCostumeAction action)
    {
        AnotherCostumeAPI.SetEquipped(CharacterId, action.CostumeType, action.SkinId);
        CharacterAPI.SetCostume(CharacterId, action.CostumeType);
        PublishChange();
    }

    void OnSetSkillVoice(SetSkillVoiceAction action)
    {
        CharacterAPI.SetVoice(CharacterId, action.VoiceType, action.VoiceNumber);
        PublishChange();
    }

    void PublishChange()
    {
        PublishCharacter(CharacterId);
        OnCustomizeChanged.Publish(BuildCustomize());
    }

    void OnRequestHowToGet(ShowHowToGetAction action) => OnShowHowToGet.Publish(ItemHowToGetMasterAPI.Find(action.ItemType, action.ItemId) is { } way
        ? new(way.HowToGetDesc, way.DestButtonName, way.DestSceneName, way.DestSceneParam) : new(CommonTexts.GetText("skin_voice_not_available_text")));

    CustomizeChoiceList BuildCustomize()
    {
        var choices = new CharacterCustomizeBuilder(CharacterId);
        return new(choices.BuildCostumeList(), choices.BuildSkillVoiceList());
    }
}
