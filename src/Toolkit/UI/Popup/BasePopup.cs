using Shared.Audio;

namespace Shared.UI;

/// <summary>
/// The base class of popups: they swing in and out, either of their two buttons closes them, and they report
/// when they have closed. Each popup has its own Setup, which fills the content and calls this one last.
/// </summary>
[Needs(typeof(CanvasGroup))]
public abstract class BasePopup : SwingingPopup
{
    /// <summary><see cref="ButtonInputs.Empty"/> if the popup doesn't have this button. If this is null, the popup wires its buttons itself.</summary>
    public abstract IButtonInput? YesButtonInput { get; }

    /// <inheritdoc cref="YesButtonInput"/>
    public abstract IButtonInput? CloseButtonInput { get; }

    /// <summary>Whether Enter confirms. Only for popups where the player loses nothing for good by saying yes.</summary>
    public bool TakesEnter { get; set; }

    /// <summary>Whether Escape closes the popup even though its close button isn't shown.</summary>
    public bool TakesEscape { get; set; }

    /// <summary>Whether every answer matters, so that neither keys nor hasty taps can give one.</summary>
    public bool NeedsTap { get; set; }

    /// <summary>Whether yes only opens something else. Then only the other button closes the popup.</summary>
    public bool StaysOnYes { get; set; }

    /// <summary>Wires the buttons, swings the popup in and plays its sound.</summary>
    protected void Setup(bool useDefaultButtonSE)
    {
        // The popup's own subscription is silent. Streams that others create later have the sounds of the buttons.
        var (yes, close) = GetSeEnabledIfCommonButton();
        SetSeEnabledIfCommonButton(false, false);
        if (YesButtonInput is { } yesInput)
        {
            var answers = StaysOnYes ? CloseButtonInput!.OnClickOnce : yesInput.OnClickOnce.Merge(CloseButtonInput!.OnClickOnce);
            answers.Take(1).Subscribe(_ =>
            {
                base.Hide();
                if (useDefaultButtonSE) Node.Run(PlayCloseSoundAsync);
            }).AddTo(this);
        }
        SetSeEnabledIfCommonButton(yes, close);
        PlayShow();
        PlaySe(SoundCatalogue.Se.Pop);
    }

    /// <summary>Runs an action after yes, once the popup has closed.</summary>
    public void AfterYes(Action then) => YesButtonInput!.OnClickOnce.Subscribe(_ => OnClose.Subscribe(_ => then()).AddTo(this)).AddTo(this);

    public virtual void Show()
    {
        _transition.Play(ShowClip);
        PlaySe(SoundCatalogue.Se.Pop);
    }

    public override void Hide()
    {
        base.Hide();
        PlaySe(SoundCatalogue.Se.Close);
    }

    public (bool Yes, bool Close) GetSeEnabledIfCommonButton() =>
        ((YesButtonInput as CommonButton)?.GetSeEnabled() ?? true, (CloseButtonInput as CommonButton)?.GetSeEnabled() ?? true);

    public void SetSeEnabledIfCommonButton(bool yes, bool close)
    {
        (YesButtonInput as CommonButton)?.SetSeEnabled(yes);
        (CloseButtonInput as CommonButton)?.SetSeEnabled(close);
    }

    async Task PlayCloseSoundAsync()
    {
        await Wait.Frame(Node.Life);
        PlaySe(SoundCatalogue.Se.Close);
    }

    protected static void PlaySe(string path) => AudioMixerOperator.PlaySe(path);
}
