using Shared.Audio;

namespace Shared.UI;

/// <summary>
/// What every popup shares: it swings in and out, either of its two buttons closes it, and it says when it is done.
/// A popup fills its content in a Setup of its own and calls this one last.
/// </summary>
[Needs(typeof(CanvasGroup))]
public abstract class BasePopup : SwingingPopup
{
    /// <summary><see cref="ButtonInputs.Empty"/> for a popup without this button; null leaves all wiring to the popup.</summary>
    public abstract IButtonInput? YesButtonInput { get; }

    /// <inheritdoc cref="YesButtonInput"/>
    public abstract IButtonInput? CloseButtonInput { get; }

    /// <summary>Enter agrees, as yes costs nothing that one doesn't get back.</summary>
    public bool TakesEnter { get; set; }

    /// <summary>Escape closes it even though its close button isn't shown.</summary>
    public bool TakesEscape { get; set; }

    /// <summary>Every answer counts, so no key gives one.</summary>
    public bool NeedsTap { get; set; }

    /// <summary>Yes opens something beside it; only the other button closes it.</summary>
    public bool StaysOnYes { get; set; }

    /// <summary>Wires the buttons, swings the popup in and plays its sound.</summary>
    protected void Setup(bool useDefaultButtonSE)
    {
        // The popup's own wiring is silent; streams that others take later sound as the buttons are set.
        var (yes, close) = GetSeEnabledIfCommonButton();
        SetSeEnabledIfCommonButton(false, false);
        if (YesButtonInput is { } yesInput)
            (StaysOnYes ? CloseButtonInput!.OnClickOnce : yesInput.OnClickOnce.Merge(CloseButtonInput!.OnClickOnce)).Take(1).Subscribe(_ =>
            {
                base.Hide();
                if (useDefaultButtonSE) Node.Run(async () =>
                {
                    await Wait.Frame(Node.Life);
                    PlaySe(SoundCatalogue.Se.Close);
                });
            }).AddTo(this);
        SetSeEnabledIfCommonButton(yes, close);
        PlayShow();
        PlaySe(SoundCatalogue.Se.Pop);
    }

    /// <summary>What yes leads to once the popup has gone.</summary>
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

    protected static void PlaySe(string path) => AudioMixerOperator.PlaySe(path);
}
