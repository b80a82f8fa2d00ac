using Ostra.Stores;

namespace Ostra.OutGame.Story;

public sealed class StoryRootView : SimpleRootView;

/// <summary>Follows the story's store: whenever it turns to another step, that one is told as soon as the last is through.</summary>
public sealed class StoryView : SimpleViewBase
{
    Camera _storyCamera = null!;
    StoryCommandView _storyCommandView = null!;
    CancellationTokenSource? _stepCancellation;
    int _expectedStepId = 1;

    public override void Setup()
    {
        _storyCommandView.Setup();
        _storyCamera.Depth = AppConstants.StoryCameraDepth;
        var (store, bus) = (StoryStore.Instance, EventBus.Instance);
        store.CurrentStoryType.Skip(1).Subscribe(_storyCommandView.SetStoryType).AddTo(this);
        store.StoryKey.Skip(1).Subscribe(_storyCommandView.SetStoryDtos).AddTo(this);
        store.CommandIndex.Skip(1).Subscribe(step => Node.Run(() => PlayStep(step))).AddTo(this);
        store.CommandJumped.Subscribe(step => _expectedStepId = step).AddTo(this);
        _storyCommandView.OnTapNextButton.Merge(_storyCommandView.OnVideoFinished).Subscribe(_ => bus.Publish(new NextCommandAction()))
            .AddTo(this);
        _storyCommandView.OnTapPreviousButton.Subscribe(_ => bus.Publish(new PreviousCommandAction())).AddTo(this);
        _storyCommandView.OnStoryFinished.Subscribe(_ => bus.Publish(new CloseStoryAction())).AddTo(this);
    }

    async Task PlayStep(int step)
    {
        _stepCancellation?.Cancel();
        // After a jump, too, the last one ends first, or its lines would cover those of the new one.
        await Wait.Until(() => _expectedStepId == step && _stepCancellation is null, Node.Life);
        using var cancellation = _stepCancellation = CancellationTokenSource.CreateLinkedTokenSource(Node.Life);
        await _storyCommandView.ExecuteCommands(step, cancellation.Token);
        _stepCancellation = null;
        if (_expectedStepId != step) return;
        _expectedStepId++;
        EventBus.Instance.Publish(new JumpStepShownAction());
    }
}
