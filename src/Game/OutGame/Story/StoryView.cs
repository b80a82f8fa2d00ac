using Ostra.Stores;

namespace Ostra.OutGame.Story;

public sealed class StoryRootView : SimpleRootView;

/// <summary>Plays the current step of the story's store, as soon as the one before it has ended.</summary>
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
        var store = StoryStore.Instance;
        var bus = EventBus.Instance;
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
        // Wait for the step before this one even after a jump, or its texts would replace those of the new step.
        // The first step runs at once: until then, only the blurred screen behind the story can be seen, and would flash up.
        bool IsNext() => _expectedStepId == step && _stepCancellation is null;
        if (step > 1 || !IsNext()) await Wait.Until(IsNext, Node.Life);
        using var cancellation = _stepCancellation = CancellationTokenSource.CreateLinkedTokenSource(Node.Life);
        await _storyCommandView.ExecuteCommands(step, cancellation.Token);
        _stepCancellation = null;
        if (_expectedStepId != step) return;
        _expectedStepId++;
        EventBus.Instance.Publish(new JumpStepShownAction());
    }
}
