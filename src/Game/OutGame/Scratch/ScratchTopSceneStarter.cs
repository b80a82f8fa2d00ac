using Ostra.Stores;

namespace Ostra.OutGame.Scratch;

/// <summary>The table with the scratch cards has the whole screen.</summary>
public sealed class ScratchTopSceneStarter : OstraSceneStarter<ScratchTopSceneContext>
{
    ScratchTopRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override ScratchTopSceneContext CreateDefaultContext() => new();

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        _rootView.Setup();
        await EventBus.Instance.PublishAsync(new OpenScratchTopAction(), token);
    }

    protected override void OnLaunchFailed(Exception failure) => ScratchTopBaseView.TellError(failure);

    /// <summary>Whoever comes first when all is over learns it with the next cards.</summary>
    protected override void OnLaunched()
    {
        if (ScratchStore.Instance.IsOpen) EventBus.Instance.Publish(new ShowTutorialAction(TutorialType.Scratch));
    }

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        _rootView.UnloadSceneAnimation();
        await base.PrepareUnloadSceneAsync(nextSceneName, token);
    }
}
