using Kestrune;
using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;

namespace Ostra.OutGame.UI;

public enum FriendConfirmMode
{
    SendFriendRequest = 0,

    /// <summary>The other player has asked, and waits for an answer.</summary>
    SentFriendRequest = 1,
    CancelFriend = 2,
    ReachToMaxFriend = 3,
}

/// <summary>
/// One other player, and the one thing to do about them. Before anything happens the backend is asked how the two stand now:
/// the list that led here may be old.
/// </summary>
public sealed class FriendConfirmPopup : ChoicePopup
{
    CommonButton _noButton = null!, _approveButton = null!, _denyButton = null!;
    Text _context = null!;
    Node _approvalBtnGroup = null!, _approvalBtnAnswerGroup = null!, _normalBtnGroup = null!;
    FriendListItemCellView _cellView = null!;
    FriendIconThumbView _thumbView = null!;
    string _userId = "";

    public IButtonInput NoButtonInput => _noButton;
    public IButtonInput ApproveButtonInput => _approveButton;
    public IButtonInput DenyButtonInput => _denyButton;

    /// <summary>Not while the backend is asked.</summary>
    public bool IsInteractable { get; private set; }

    public void Setup(FriendConfirmMode mode, FriendRowDto player)
    {
        _userId = player.UserId;
        _approvalBtnGroup.Active = mode is FriendConfirmMode.SentFriendRequest or FriendConfirmMode.ReachToMaxFriend;
        _normalBtnGroup.Active = mode is FriendConfirmMode.SendFriendRequest or FriendConfirmMode.CancelFriend;
        _approvalBtnAnswerGroup.Active = mode != FriendConfirmMode.ReachToMaxFriend;
        _cellView.SetData(player with { Mode = FriendPopupMode.Confirm });
        switch (mode)
        {
            case FriendConfirmMode.SendFriendRequest: Offer("const-friend-menu-ask-friend-request", SendAsync); break;
            case FriendConfirmMode.CancelFriend: Offer("const-friend-menu-ask-cancel-friend", CancelAsync); break;
            case FriendConfirmMode.SentFriendRequest: AskForAnswer(); break;
        }
        _thumbView.SetIconDetailActive(false);
        Bind(_noButton, SoundCatalogue.Se.Close, Hide);
        Bind(_closeButton, SoundCatalogue.Se.Close, Hide);
        IsInteractable = true;
        Show();
    }

    void Offer(string question, Func<FriendParamStatusType, Task> act)
    {
        _context.Value = LocalizedText.Get(question);
        Bind(_yesButton, "", () => ActOnFreshStatus(act));
    }

    void AskForAnswer()
    {
        _context.Value = LocalizedText.Get("const-friend-menu-ask-accept-friend-request");
        Bind(_approveButton, "", () =>
        {
            if (AccountAPI.GetFriendCount() >= AccountAPI.GetFriendCountMax()) Tell("const-friend-menu-warning-player-reaching-max-friend");
            else ActOnFreshStatus(_ => AcceptAsync());
        });
        Bind(_denyButton, "", () => ActOnFreshStatus(_ => ActAsync(FriendActions.DenyFriendRequestAsync, "const-friend-menu-complete-deny-friend")));
    }

    void Bind(CommonButton button, string sound, Action tapped)
    {
        button.Setup(sound);
        button.OnClickDefendChattering.Where(_ => IsInteractable).Subscribe(_ => tapped()).AddTo(this);
    }

    Task SendAsync(FriendParamStatusType status)
    {
        if (status == FriendParamStatusType.Requestable) return ActAsync(FriendActions.SendFriendRequestAsync, "const-friend-menu-complete-friend-request");
        if (WarningOf(status) is { } warning) Tell(warning);
        else TellUnexpected(status);
        return Task.CompletedTask;
    }

    Task CancelAsync(FriendParamStatusType status)
    {
        switch (status)
        {
            case FriendParamStatusType.Friend or FriendParamStatusType.PlayerReachedMaxFriend or FriendParamStatusType.TargetReachedMaxFriend:
                return ActAsync(FriendActions.CancelFriendAsync, "const-friend-menu-complete-cancel-friend");
            case FriendParamStatusType.Requestable or FriendParamStatusType.RequestedFrom:
                Tell("const-friend-menu-warning-is-already-cancel-friend");
                break;
            default:
                TellUnexpected(status);
                break;
        }
        return Task.CompletedTask;
    }

    /// <summary>Why nobody can be asked who stands like this to the player.</summary>
    public static string? WarningOf(FriendParamStatusType status) => status switch
    {
        FriendParamStatusType.RequestedTo => "const-friend-menu-warning-already-sent-friend-request",
        FriendParamStatusType.RequestedFrom => "const-friend-menu-warning-already-received-request",
        FriendParamStatusType.Friend => "const-friend-menu-warning-is-already-friend",
        FriendParamStatusType.PlayerReachedMaxFriend => "const-friend-menu-warning-player-reaching-max-friend",
        FriendParamStatusType.TargetReachedMaxFriend => "const-friend-menu-warning-target-reaching-max-friend",
        _ => null,
    };

    async Task AcceptAsync()
    {
        try
        {
            await ActAsync(FriendActions.AcceptFriendRequestAsync, "const-friend-menu-complete-accept-friend");
        }
        catch (BackendErrorException refused) when (refused.ErrorType == ErrorType.FriendLimitOtherError)
        {
            // Nothing will come of this request any more.
            await TellFailure(PopupTexts.Confirm, LocalizedText.Get("const-exception-friend-limit-other-exception"));
            await BusyAsync(() => FriendActions.DenyFriendRequestAsync(_userId, Node.Life));
            Hide();
        }
    }

    async Task ActAsync(Func<string, CancellationToken, Task> act, string done)
    {
        await BusyAsync(() => act(_userId, Node.Life));
        Tell(done);
    }

    void ActOnFreshStatus(Func<FriendParamStatusType, Task> act) => Node.Run(async () =>
    {
        try
        {
            await BusyAsync(() => FriendActions.SearchFriendAsync(_userId, Node.Life));
            await act(FriendStore.Instance.SearchResult.CurrentValue?.FriendParamStatus ?? FriendParamStatusType.NoUser);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            await ShowFriendExceptionPopup(failure);
            Hide();
        }
    });

    async Task BusyAsync(Func<Task> ask)
    {
        await LoadingScreen.Instance.ShowAsync(LoadingScreenKind.Indicator, Node.Life);
        IsInteractable = false;
        try
        {
            await ask();
        }
        finally
        {
            IsInteractable = true;
            _ = LoadingScreen.Instance.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator);
        }
    }

    void TellUnexpected(FriendParamStatusType status) => Say(LocalizedText.Get("const-friend-menu-warning-unexpected-response") + "SendFriendRequest_" + status);
    void Tell(string key) => Say(LocalizedText.Get(key));

    /// <summary>With this all is said: both popups go.</summary>
    void Say(string message)
    {
        var popup = AppServices.PopupProvider.Provide<CommonPopup>();
        popup.Setup(PopupTexts.Confirm, message, close: PopupTexts.Close);
        popup.CloseButtonInput.OnClick.Where(_ => IsInteractable).Take(1).Subscribe(_ => Hide()).AddTo(this);
    }

    /// <summary>Ends when the player has closed it.</summary>
    public static Task ShowFriendExceptionPopup(Exception failure) => TellFailure(LocalizedText.Get("error-popup-config-default-error-title"),
        failure is BackendErrorException known ? known.Message : LocalizedText.Get("const-exception-default-exception-message"));

    static Task TellFailure(string title, string message)
    {
        var popup = AppServices.ErrorPopupProvider.Provide<CommonPopup>();
        popup.Setup(title, message, close: PopupTexts.Close);
        return popup.CloseButtonInput.OnClickAsync;
    }
}
