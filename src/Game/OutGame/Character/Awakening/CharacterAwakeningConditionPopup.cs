using Ostra.UI;
using Shared.Audio;
using ZQ.Lumenfold;

namespace Ostra.OutGame.Character;

/// <summary>What a courier must have reached before it awakens, and the ways there.</summary>
public sealed class CharacterAwakeningConditionPopup : BasePopup
{
    const int TapGuard = 1000;

    CommonButton _closeButton = null!;
    CharacterAwakeningPersonalConditionItem[] _items = [];

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    /// <param name="sourceSceneName">The screen that asks; the way to itself only closes the popup.</param>
    public void Setup(int uniqId, IReadOnlyList<AwakeningPersonalConditionItemDTO> conditions, string sourceSceneName)
    {
        _closeButton.Setup(SoundCatalogue.Se.Close, TapGuard);
        foreach (var (i, item) in _items.Index())
        {
            item.Node.Active = i < conditions.Count;
            if (i >= conditions.Count) continue;
            var condition = conditions[i];
            item.SetUp(condition, isInteractable: true);
            item.ButtonInput.OnClickDefendChattering.Subscribe(_ => OpenConditionTarget(uniqId, condition, sourceSceneName)).AddTo(this);
        }
        Setup(useDefaultButtonSE: false);
    }

    void OpenConditionTarget(int uniqId, AwakeningPersonalConditionItemDTO condition, string source)
    {
        switch (condition.ConditionType)
        {
            case AwakeningConditionType.Level: Go(SceneNames.OutGameCharacterLevelUpgrade, new CharacterLevelUpgradeSceneContext(source, uniqId)); break;
            case AwakeningConditionType.LimitBreakCount: Go(SceneNames.OutGameCharacterLimitBreakUpgrade, new CharacterLimitBreakUpgradeSceneContext(source, uniqId)); break;
            case AwakeningConditionType.SkillLevel: Go(SceneNames.OutGameCharacterSkillUpgrade, new CharacterSkillUpgradeSceneContext(source, uniqId)); break;
            case AwakeningConditionType.Emblem: TellHowToGet(condition, source); break;
        }
    }

    void TellHowToGet(AwakeningPersonalConditionItemDTO condition, string source)
    {
        var popup = AppServices.PopupProvider.Provide<CommonPopup>();
        popup.Setup(LocalizedText.Get("character-awakening-how-to-get-emblem-title"), condition.HowToGet,
            yes: condition.CanTransition ? condition.TransitionButtonText : "", close: PopupTexts.Close);
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => OpenEmblemTransition((AwakeningTransitionType)condition.TransitionId, source)).AddTo(popup);
    }

    void OpenEmblemTransition(AwakeningTransitionType way, string source)
    {
        switch (way)
        {
            case AwakeningTransitionType.Mission: Go(SceneNames.OutGameMission, new MissionSceneContext(source, MissionCategory.Main, 0)); break;
            case AwakeningTransitionType.Trade: Go(SceneNames.OutGameTrade, new TradeSceneContext(source, 0)); break;
            case AwakeningTransitionType.Marathon when Doors.IsOpen(SceneNames.MarathonEventMap): SceneNavigator.OpenDeepLink(SceneNames.MarathonEventMap, source, ""); break;
            case AwakeningTransitionType.Raid when Doors.IsOpen(SceneNames.RaidEventTop): SceneNavigator.OpenDeepLink(SceneNames.RaidEventTop, source, ""); break;
        }
    }

    void Go<T>(string scene, T context) where T : SceneContextBase
    {
        if (scene == context.SourceSceneName) HideImmediately();
        else if (Doors.IsOpen(scene)) SceneNavigator.ChangeScene(scene, SceneConnectMode.Single, context, null, isFooterTransition: false);
    }
}
