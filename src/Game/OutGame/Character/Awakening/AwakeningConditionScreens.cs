using Ostra.OutGame.Event;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>Opens the screen where the player can meet a condition for a courier's awakening.</summary>
public static class AwakeningConditionScreens
{
    /// <param name="stay">Called instead of changing the scene if that screen is already open.</param>
    public static void Open(int uniqId, AwakeningPersonalConditionItemDTO condition, Action? stay = null)
    {
        switch (condition.ConditionType)
        {
            case AwakeningConditionType.Level: Go(new CharacterLevelUpgradeSceneContext(uniqId)); break;
            case AwakeningConditionType.LimitBreakCount: Go(new CharacterLimitBreakUpgradeSceneContext(uniqId)); break;
            case AwakeningConditionType.SkillLevel: Go(new CharacterSkillUpgradeSceneContext(uniqId)); break;
            case AwakeningConditionType.Emblem: TellHowToGet(condition); break;
        }

        void Go<T>(T context) where T : SceneContextBase
        {
            if (stay is not null && SceneAttribute.Of<T>() == Scenes.Active.Name) stay();
            else SceneNavigator.ChangeScene(context);
        }
    }

    static void TellHowToGet(AwakeningPersonalConditionItemDTO condition) =>
        Notices.Ask(LocalizedText.Get("character-awakening-how-to-get-emblem-title"), condition.HowToGet, () => GoToEmblem(condition),
            yes: condition.CanTransition ? condition.TransitionButtonText : "", sound: SoundCatalogue.Se.Collect);

    /// <summary>Opens the screen where the emblem can be earned, unless its event has ended while the question was open.</summary>
    static void GoToEmblem(AwakeningPersonalConditionItemDTO condition)
    {
        var transition = (AwakeningTransitionType)condition.TransitionId;
        if (!AwakeningConditions.CheckCanTransition(transition, condition.TransitionDetailId)) return;
        switch (transition)
        {
            case AwakeningTransitionType.Mission: SceneNavigator.ChangeScene(new MissionSceneContext(MissionCategory.Main, 0)); break;
            case AwakeningTransitionType.Trade: SceneNavigator.ChangeScene(new TradeSceneContext(0)); break;
            case AwakeningTransitionType.Marathon: EventHomes.Open(EventKind.Marathon, condition.TransitionDetailId); break;
            case AwakeningTransitionType.Raid: EventHomes.Open(EventKind.Raid, condition.TransitionDetailId); break;
        }
    }
}
