using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>The screens on which the player raises a courier or a keepsake.</summary>
public abstract class UpgradeSceneStarter<TContext> : CrewSceneStarter<TContext> where TContext : SceneContextBase
{
    UpgradeRootView _rootView = null!;

    /// <summary>What is explained on the first visit.</summary>
    protected abstract TutorialType Tutorial { get; }
    protected abstract int SelectedUniqId { get; }

    protected override void OnLaunch()
    {
        _rootView.Setup(SelectedUniqId, Context.SourceSceneName);
        PlayCrewMusic();
    }

    protected override void OnLaunched() => TutorialStore.Instance.ShowTutorialIfNew(Tutorial);
}
