namespace Ostra.OutGame.Gacha;

public sealed record StepupBannerCellData(Sprite? Sprite, int Step, int CurrentStep)
{
    /// <summary>The height of the picture.</summary>
    public float Height => Sprite?.Size.Y ?? 0;
}

/// <summary>
/// Lists all steps of a step-up gacha. It scrolls down to the last one, so that players see what they can get there, and then to their current step.
/// </summary>
public sealed class GachaTopStepupBannerListController : ScrollableListView.Controller<StepupBannerCellData, GachaTopStepupBannerCellView>
{
    /// <summary>
    /// Subtracted from the player's step to get the index to scroll to: 1 as steps count from 1, and 1 to keep the step above in view.
    /// </summary>
    const int StepsAbove = 2;

    float _bottomScrollTime = .6f, _currentStepScrollTime = .8f;

    protected override float GetCellViewSize(int dataIndex) => _data[dataIndex].Height;

    public void Show(List<StepupBannerCellData> steps)
    {
        _data = steps;
        Setup();
        if (steps.Count == 0) return;
        _scroller.Scroll.Enabled = false;
        _scroller.JumpTo(steps.Count - 1, ease: Ease.InOutQuart, seconds: _bottomScrollTime, done: ScrollToCurrentStep);

        void ScrollToCurrentStep() => _scroller.JumpTo(Math.Max(0, steps[0].CurrentStep - StepsAbove),
            ease: Ease.InOutQuart, seconds: _currentStepScrollTime, done: () => _scroller.Scroll.Enabled = true);
    }
}

public sealed class GachaTopStepupBannerCellView : ScrollableListView.CellView<StepupBannerCellData>
{
    const string GrowAnimationKey = "Grow", DisableAnimationKey = "Disable", WaitAnimationKey = "Wait";

    Image _stepImage = null!;
    Node _glow = null!, _arrow = null!;
    [States(GrowAnimationKey, DisableAnimationKey, WaitAnimationKey)]
    ClipPlayer _animation = null!;

    public override void SetData(StepupBannerCellData? step)
    {
        base.SetData(step);
        if (step is null) return;
        _stepImage.Sprite = step.Sprite;
        Box.Height = step.Height;
        var isCurrent = step.Step == step.CurrentStep;
        _glow.Active = _arrow.Active = isCurrent;
        if (isCurrent) _animation.Play(GrowAnimationKey);
        else _animation.Play(step.Step < step.CurrentStep ? DisableAnimationKey : WaitAnimationKey);
    }
}
