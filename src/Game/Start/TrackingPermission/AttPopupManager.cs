namespace ATT;

/// <summary>Shows one of three popups at a time, on a canvas of its own.</summary>
public sealed class AttPopupManager : AttSingletonComponent<AttPopupManager>
{
    public enum AttPopupType { PREPERMISSION = 0, ALERT = 1, DENIED = 2 }

    AttPopupPrePermission popupPrePermission = null!;
    AttPopupAlert popupAlert = null!;
    AttPopupForDenied popupForDenied = null!;
    AttVideoPlayer videoPlayer = null!;
    readonly Subject<bool> _popupStatusSubject = new();

    /// <summary>
    /// Emits true after the guide through the system's settings, and false if the player closes the popup that offers it.
    /// </summary>
    public Observable<bool> PopupStatusAsObservable => _popupStatusSubject;

    protected override void OnCreate()
    {
        popupPrePermission.AcceptButtonAsObservable.Subscribe(_ => AcceptPopupPrePermission()).AddTo(this);
        popupAlert.AcceptButtonAsObservable.Subscribe(_ => AcceptPopupAlert()).AddTo(this);
        popupAlert.CloseButtonAsObservable.Subscribe(_ => ClosePopupAlert()).AddTo(this);
        popupForDenied.AcceptButtonAsObservable.Subscribe(_ => AcceptPopupForDenied()).AddTo(this);
    }

    public void SetMasterData(AttMasterData attMasterData)
    {
        popupPrePermission.Init(attMasterData);
        popupAlert.Init(attMasterData);
        popupForDenied.Init(attMasterData);
    }

    public void ShowPopupPrePermission() => Open(AttPopupType.PREPERMISSION, popupPrePermission);
    public void ShowPopupAlert() => Open(AttPopupType.ALERT, popupAlert);

    public void ShowPopupForDenied()
    {
        Open(AttPopupType.DENIED, popupForDenied);
        videoPlayer.PlayOnUi();
    }

    public void AcceptPopupPrePermission() => popupPrePermission.Hide(Close);
    public void AcceptPopupAlert() => popupAlert.Hide(ShowPopupForDenied);

    public void ClosePopupAlert()
    {
        popupAlert.Hide(Close);
        _popupStatusSubject.OnNext(false);
    }

    public void AcceptPopupForDenied()
    {
        videoPlayer.StopOnUi();
        popupForDenied.Hide(Close);
        _popupStatusSubject.OnNext(true);
    }

    public void PopupSetActive(AttPopupType popupType)
    {
        popupPrePermission.Node.Active = popupType == AttPopupType.PREPERMISSION;
        popupAlert.Node.Active = popupType == AttPopupType.ALERT;
        popupForDenied.Node.Active = popupType == AttPopupType.DENIED;
    }

    void Open(AttPopupType type, AttBasePopup popup)
    {
        Node.Active = true;
        PopupSetActive(type);
        popup.Show();
    }

    void Close() => Node.Active = false;
}
