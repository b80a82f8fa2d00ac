using Shared.Animator;

namespace ATT;

/// <summary>A popup with a button to continue, and optionally one to close it.</summary>
public abstract class AttBasePopup : BaseAnimator
{
    protected Button acceptButton = null!;
    protected Button? closeButton;

    public string ShowStateName { get; } = "Show";
    public string HideStateName { get; } = "Hide";

    public Button AcceptButton => acceptButton;
    public Observable<Unit> AcceptButtonAsObservable => acceptButton.Clicked;
    public Observable<Unit> CloseButtonAsObservable => closeButton?.Clicked ?? Observable.Never<Unit>();

    public abstract void Init(AttMasterData attMasterData);

    public void Show(Action? showCB = null) => Play(ShowStateName, showCB);
    public void Hide(Action? hideCB = null) => Play(HideStateName, hideCB);

    /// <summary>Shows the line about the app, or hides it if there is no text for it.</summary>
    protected static void SetAppLine(Node? appBase, Text? appText, string? text)
    {
        if (text is "" && appBase is not null) appBase.Active = false;
        else if (appText is not null) appText.Value = text ?? "";
    }
}
