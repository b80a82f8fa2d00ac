using Ostra.Stores;

namespace Ostra.OutGame.SkillDeck;

/// <summary>The workshop: the crew's motorcycle and its parts.</summary>
public sealed class SkillDeckSceneStarter : TownSceneStarter<SkillDeckSceneContext>
{
    SimpleRootView _rootView = null!;

    protected override SkillDeckSceneContext CreateDefaultContext() => new();

    protected override void SetUp()
    {
        SkillDeckStore.Instance.Initialize();
        SkillDeckPartsGachaStore.Instance.Initialize();
        _rootView.Setup();
    }

    /// <summary>On the first visit, the player gets the bolts for the first draws.</summary>
    protected override void OnLaunched()
    {
        base.OnLaunched();
        if (TutorialAPI.IsCompleted(TutorialType.SkillDeckTutorial))
        {
            // Only start tutorials now, when their arrows are visible.
            TutorialStore.Instance.Initialize();
            return;
        }
        RecordStore.Instance.InTransaction(() =>
        {
            ItemAcquisitionActions.NotifyAcquired(new ItemAmount(ItemType.Bolt,
                CommonConstants.GetInt("skill_deck_tutorial_bolt_reward_amount")), new RewardRouteKey(RewardRoute.SkillDeckTutorial));
            TutorialStore.Instance.ShowTutorialIfNew(TutorialType.SkillDeckTutorial);
        });
        SkillDeckPartsGachaStore.Instance.SelectGacha(0);
    }

    /// <summary>Marks new parts as seen when the player leaves.</summary>
    public override Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        EventBus.Instance.Publish(new SkillDeckUpdateNotificationAction());
        return base.PrepareUnloadSceneAsync(nextSceneName, token);
    }
}
