using Ostra.Stores;

namespace Ostra.OutGame.Scratch;

/// <summary>Runs the full-screen scratch cards.</summary>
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

    /// <summary>Players whose first visit is after the end of the event see the tutorial with the next one.</summary>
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
