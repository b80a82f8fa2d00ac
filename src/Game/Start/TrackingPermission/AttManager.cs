namespace ATT;

/// <summary>
/// Asks players whether advertisers may track them. Desktops have no system prompt for that: nothing is asked, and
/// tracking counts as allowed. Systems that have one report the answer to <see cref="OnRequestAuthorizationFinished"/>.
/// </summary>
public sealed class AttManager : AttSingletonComponent<AttManager>
{
    readonly Subject<AttStatusDto> _attPopupSubject = new();
    AttMasterData? _attMasterData;

    /// <summary>Emits every answer that the system reports.</summary>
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
    /// <exception cref="ArgumentException">There is no such status.</exception>
    public void OnRequestAuthorizationFinished(string status)
    {
        Log.Debug("【ATT】 AttRequest CallBack:" + status);
        var answer = Enum.Parse<AttStatus>(status);
        _attPopupSubject.OnNext(new(answer, answer == AttStatus.AUTHORIZED));
    }

    public static AttStatus GetAttStatus() => AttStatus.AUTHORIZED;

    /// <summary>The player's advertising id. Always empty, as desktops have none.</summary>
    public static string GetIdfa() => "";
}
