namespace Ostra.OutGame.TrainingStage;

/// <summary>A page of the training screen, between which the player goes back and forth. It ignores taps as soon as it begins to disappear.</summary>
[Needs(typeof(CanvasGroup))]
public abstract class TrainingStagePage : Component
{
    [States("Show", "Hide")]
    ClipPlayer _transition = null!;

    CanvasGroup Group => field ??= Node.Get<CanvasGroup>()!;

    public async Task ShowAsync()
    {
        Node.Active = true;
        Group.Blocks = true;
        await _transition.PlayAsTask("Show", Node.Life);
    }

    public async Task HideAsync()
    {
        Group.Blocks = false;
        await _transition.PlayAsTask("Hide", Node.Life);
        Node.Active = false;
    }
}
