using Ostra.UI;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>What a courier must have reached before it awakens, and the ways there.</summary>
public sealed class CharacterAwakeningConditionPopup : BasePopup
{
    CommonButton _closeButton = null!;
    CharacterAwakeningPersonalConditionItem[] _items = [];

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    /// <param name="sourceSceneName">The screen that asks; the way to itself only closes the popup.</param>
    public void Setup(int uniqId, IReadOnlyList<AwakeningPersonalConditionItemDTO> conditions, string sourceSceneName)
    {
        _closeButton.Setup(SoundCatalogue.Se.Close);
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
            case AwakeningConditionType.Level: Go(new CharacterLevelUpgradeSceneContext(source, uniqId)); break;
            case AwakeningConditionType.LimitBreakCount: Go(new CharacterLimitBreakUpgradeSceneContext(source, uniqId)); break;
            case AwakeningConditionType.SkillLevel: Go(new CharacterSkillUpgradeSceneContext(source, uniqId)); break;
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
            case AwakeningTransitionType.Mission: Go(new MissionSceneContext(source, MissionCategory.Main, 0)); break;
            case AwakeningTransitionType.Trade: Go(new TradeSceneContext(source, 0)); break;
            case AwakeningTransitionType.Marathon when Doors.IsOpen(SceneNames.MarathonEventMap): SceneNavigator.OpenDeepLink(SceneNames.MarathonEventMap, source, ""); break;
            case AwakeningTransitionType.Raid when Doors.IsOpen(SceneNames.RaidEventTop): SceneNavigator.OpenDeepLink(SceneNames.RaidEventTop, source, ""); break;
        }
    }

    void Go<T>(T context) where T : SceneContextBase
    {
        if (SceneAttribute.Of<T>() == context.SourceSceneName) HideImmediately();
        else Doors.Enter(context);
    }
}
