using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

public sealed record NextCommandAction;
public sealed record PreviousCommandAction;
public sealed record CloseStoryAction;
public sealed record JumpToCommandAction(int Target) : IAsyncAction;
public sealed record SelectStoryChoiceAction(StoryDetailDTO Choice);
/// <summary>A step has been shown. A jump first shows the step before its target, and waits for this.</summary>
public sealed record JumpStepShownAction;
/// <summary>The player has made a choice in a story of the idle event.</summary>
public sealed record RecordIdleStoryChoiceAction(StoryDetailDTO Choice);

/// <summary>The current story and its progress. The code that has opened it waits for <see cref="StoryClosed"/>.</summary>
public sealed class StoryStore : LazySingleton<StoryStore>, IStore
{
    readonly ReactiveProperty<StoryPosition> _currentStoryType = new(StoryPosition.Middle);
    readonly ReactiveProperty<string> _storyKey = new("");
    readonly ReactiveProperty<int> _commandIndex = new(1);
    readonly Subject<string> _storyClosed = new();
    readonly Subject<int> _commandJumped = new();

    public ReadOnlyReactiveProperty<StoryPosition> CurrentStoryType => _currentStoryType;
    public ReadOnlyReactiveProperty<string> StoryKey => _storyKey;

    /// <summary>The number of the current step, starting at 1.</summary>
    public ReadOnlyReactiveProperty<int> CommandIndex => _commandIndex;

    /// <summary>Emits the scene to return to.</summary>
    public Observable<string> StoryClosed => _storyClosed;
    public Observable<int> CommandJumped => _commandJumped;
    public string ReturnSceneName { get; private set; } = "";

    /// <summary>Whether a story of the idle event is repeated, so that the player can only choose what they chose before.</summary>
    public bool ChoicesGated { get; private set; }
    public int ChoiceConditionValue { get; private set; }
    public bool JumpStepReady { get; private set; }

    public void Initialize(StoryPosition storyType, string storyKey, bool choicesGated, int choiceConditionValue, string returnSceneName)
    {
        ChoicesGated = choicesGated;
        ChoiceConditionValue = choiceConditionValue;
        ReturnSceneName = returnSceneName;
        _currentStoryType.OnNext(storyType);
        _storyKey.OnNext(storyKey);
        _commandIndex.OnNext(1);
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<NextCommandAction>(OnNext);
        bus.Register<PreviousCommandAction>(OnPrevious);
        bus.Register<CloseStoryAction>(_ => _storyClosed.OnNext(ReturnSceneName));
        bus.RegisterAsync<JumpToCommandAction>(OnJump);
        bus.Register<SelectStoryChoiceAction>(OnSelect);
        bus.Register<JumpStepShownAction>(_ => JumpStepReady = true);
    }

    void OnNext(NextCommandAction action) => _commandIndex.Value++;

    void OnPrevious(PreviousCommandAction action)
    {
        if (_commandIndex.Value > 1) JumpTo(_commandIndex.Value - 1);
    }

    async Task OnJump(JumpToCommandAction action, CancellationToken cancellation)
    {
        if (action.Target > 2 && action.Target != _commandIndex.Value + 1)
        {
            // Show the previous step first, because it sets the scene for the target.
            JumpStepReady = false;
            JumpTo(action.Target - 1);
            await Wait.Until(() => JumpStepReady, cancellation);
        }
        JumpTo(action.Target);
    }

    void OnSelect(SelectStoryChoiceAction action)
    {
        if (!ChoicesGated && action.Choice.Param3 == "IdleEvent") EventBus.Instance.Publish(new RecordIdleStoryChoiceAction(action.Choice));
        JumpTo(int.Parse(action.Choice.Param2, CultureInfo.InvariantCulture));
    }

    void JumpTo(int target)
    {
        _commandJumped.OnNext(target);
        _commandIndex.Value = target;
    }
}
