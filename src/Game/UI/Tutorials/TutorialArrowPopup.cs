using Shared.Audio;

namespace Ostra.UI;

/// <summary>Darkens the screen except for one thing, which an arrow asks the player to tap. Nothing else reacts.</summary>
public sealed class TutorialArrowPopup : BasePopup
{
    /// <summary>How long to wait for a target that can't be tapped yet, in seconds.</summary>
    const double MaxWaitSeconds = 1;

    /// <summary>The darkness over a popup that contains the target. It is slight, as players should read what they agree to.</summary>
    const float PopupShadeAlpha = .3f;

    /// <summary>Lies above this popup's dark panel, so that it can show targets in scenes and in other popups alike.</summary>
    TutorialArrowModalWindow _modalWindow = null!;
    Image _blockPanelImage = null!;
    CanvasGroup? _hidden;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => ButtonInputs.Empty;

    /// <summary>No key may answer this popup. The target may start a stage or cost something, which players who press Escape don't want.</summary>
    protected override void OnCreate() => NeedsTap = true;

    /// <param name="distance">Between the target's edge and the arrow.</param>
    /// <param name="targetGroup">Hides the target itself while its copy is shown.</param>
    public void Setup(Node target, Action onPress, ArrowDirection direction, float distance, CanvasGroup? targetGroup = null)
    {
        var copy = _modalWindow.Setup(target, direction, distance);
        if (copy.Below<CommonButton>(inactive: true) is { } key)
        {
            // The copy must take taps, even if it was made from a row that was still disabled.
            key.SetEnabled(true);
            key.Get<Button>()!.CopyOf = target.Below<Button>(inactive: true);
            key.OnClickOnce.Subscribe(_ =>
            {
                HideImmediately();
                onPress();
            }).AddTo(this);
        }
        if (target.Above<BasePopup>() is not null) _blockPanelImage.Color = _blockPanelImage.Color.WithAlpha(PopupShadeAlpha);
        if (targetGroup is not null)
        {
            _hidden = targetGroup;
            targetGroup.Alpha = 0;
        }
        var messages = Node.Parent!.Children.Select(popup => popup.Get<TutorialMessagePopup>());
        if (messages.FirstOrDefault(popup => popup is { DarkensScreen: true }) is { } message)
        {
            // The message below already darkens the screen. It must stay readable.
            _blockPanelImage.Color = _blockPanelImage.Color.WithAlpha(0);
            message.HideSkipButton();
        }
        SetActiveModalWindow(true);
        _transition.Play("Show");
        PlaySe(SoundCatalogue.Se.Collect);
    }

    /// <summary>Blocks taps at once, but shows the arrow only when the screen behind has come to rest.</summary>
    public async Task SetupDelay(Node target, Action onPress, ArrowDirection direction, float distance, int milliseconds,
        CanvasGroup? targetGroup = null)
    {
        SetActiveModalWindow(false);
        var color = _blockPanelImage.Color;
        _blockPanelImage.Color = color.WithAlpha(0);
        await Wait.Seconds(milliseconds / 1000f, Node.Life);
        // On a slow machine a list may still be sliding its rows in.
        var latest = Time.Now + MaxWaitSeconds;
        while (target.Below<Button>() is { Enabled: false } && Time.Now < latest) await Wait.Frame(Node.Life);
        _blockPanelImage.Color = color;
        Setup(target, onPress, direction, distance, targetGroup);
    }

    public void SetActiveModalWindow(bool active)
    {
        _modalWindow.Node.Active = active;
        if (active) _modalWindow.PlayArrow();
    }

    public override void Hide() => HideImmediately();

    public override void HideImmediately()
    {
        if (_hidden.IsAlive()) _hidden!.Alpha = 1;
        base.HideImmediately();
    }
}
