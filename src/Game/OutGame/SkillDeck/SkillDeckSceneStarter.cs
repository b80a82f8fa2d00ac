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

    protected override void OnLaunched()
    {
        base.OnLaunched();
        if (SkillDeckStore.StartTutorialIfNew()) SkillDeckPartsGachaStore.Instance.SelectGacha(0);
        // Only start other tutorials now, when their arrows are visible.
        else TutorialStore.Instance.Initialize();
    }

    /// <summary>Marks new parts as seen when the player leaves.</summary>
    public override Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        EventBus.Instance.Publish(new SkillDeckUpdateNotificationAction());
        return base.PrepareUnloadSceneAsync(nextSceneName, token);
    }
}
