namespace ATT;

/// <summary>
/// Asks players whether advertisers may follow them. Desktops have no such prompt of their own: nothing is asked, and everything
/// counts as allowed. A system that has one reports the answer to <see cref="OnRequestAuthorizationFinished"/>.
/// </summary>
public sealed class AttManager : AttSingletonComponent<AttManager>
{
    readonly Subject<AttStatusDto> _attPopupSubject = new();
    AttMasterData? _attMasterData;

    /// <summary>Each answer that comes in.</summary>
    public Observable<AttStatusDto> AttPopupAsObservable => _attPopupSubject;

    public void SetMasterData(AttMasterData attMasterData)
    {
        _attMasterData = attMasterData;
        AttPopupManager.I.SetMasterData(attMasterData);
    }

    public void ShowAttPopup() => Log.Debug(_attMasterData is null ? "【ATT】 Not set master data." : "【ATT】 ShowAttPopup");

    public void ShowAttPopupPrePermission() => AttPopupManager.I.ShowPopupPrePermission();
    public void ShowAttPopupAlert() => AttPopupManager.I.ShowPopupAlert();

    /// <param name="status">The name of an <see cref="AttStatus"/>.</param>
    /// <exception cref="ArgumentException">It is none.</exception>
    public void OnRequestAuthorizationFinished(string status)
    {
        Log.Debug("【ATT】 AttRequest CallBack:" + status);
        var answer = Enum.Parse<AttStatus>(status);
        _attPopupSubject.OnNext(new(answer, answer == AttStatus.AUTHORIZED));
    }

    public static AttStatus GetAttStatus() => AttStatus.AUTHORIZED;

    /// <summary>Advertisers know nobody here.</summary>
    public static string GetIdfa() => "";
}
