using Kestrune;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI;

public enum FriendConfirmMode
{
    SendFriendRequest = 0,

    /// <summary>The other player has sent a friend request, and waits for an answer.</summary>
    SentFriendRequest = 1,
    CancelFriend = 2,
    ReachToMaxFriend = 3,
}

/// <summary>
/// Shows another player, and asks whether to send or answer a friend request, or to end the friendship. Before
/// anything happens, the backend is asked for the current status, as the list that led here can be outdated.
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

    /// <summary>False while a request is running.</summary>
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
            case FriendConfirmMode.SendFriendRequest: Offer(FriendMenuTexts.AskFriendRequest, SendAsync); break;
            case FriendConfirmMode.CancelFriend: Offer(FriendMenuTexts.AskCancelFriend, CancelAsync); break;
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
        _context.Value = question;
        Bind(_yesButton, "", () => ActOnFreshStatus(act));
    }

    void AskForAnswer()
    {
        _context.Value = FriendMenuTexts.AskAcceptFriendRequest;
        Bind(_approveButton, "", () =>
        {
            if (AccountAPI.GetFriendCount() >= AccountAPI.GetFriendCountMax()) Tell(FriendMenuTexts.WarningPlayerReachingMaxFriend);
            else ActOnFreshStatus(_ => AcceptAsync());
        });
        Bind(_denyButton, "",
            () => ActOnFreshStatus(_ => ActAsync(FriendActions.DenyFriendRequestAsync, FriendMenuTexts.CompleteDenyFriend)));
    }

    void Bind(CommonButton button, string sound, Action tapped) => button.WhenTapped(tapped, sound, () => IsInteractable);

    Task SendAsync(FriendParamStatusType status)
    {
        if (status == FriendParamStatusType.Requestable)
            return ActAsync(FriendActions.SendFriendRequestAsync, FriendMenuTexts.CompleteFriendRequest);
        if (WarningOf(status) is { } warning) Tell(warning);
        else TellUnexpected(status);
        return Task.CompletedTask;
    }

    Task CancelAsync(FriendParamStatusType status)
    {
        switch (status)
        {
            case FriendParamStatusType.Friend or FriendParamStatusType.PlayerReachedMaxFriend or FriendParamStatusType.TargetReachedMaxFriend:
                return ActAsync(FriendActions.CancelFriendAsync, FriendMenuTexts.CompleteCancelFriend);
            case FriendParamStatusType.Requestable or FriendParamStatusType.RequestedFrom:
                Tell(FriendMenuTexts.WarningIsAlreadyCancelFriend);
                break;
            default:
                TellUnexpected(status);
                break;
        }
        return Task.CompletedTask;
    }

    /// <summary>Returns why the player can't send a friend request to somebody with this status; null if there is no such reason.</summary>
    public static string? WarningOf(FriendParamStatusType status) => status switch
    {
        FriendParamStatusType.RequestedTo => FriendMenuTexts.WarningAlreadySentFriendRequest,
        FriendParamStatusType.RequestedFrom => FriendMenuTexts.WarningAlreadyReceivedRequest,
        FriendParamStatusType.Friend => FriendMenuTexts.WarningIsAlreadyFriend,
        FriendParamStatusType.PlayerReachedMaxFriend => FriendMenuTexts.WarningPlayerReachingMaxFriend,
        FriendParamStatusType.TargetReachedMaxFriend => FriendMenuTexts.WarningTargetReachingMaxFriend,
        _ => null,
    };

    async Task AcceptAsync()
    {
        try
        {
            await ActAsync(FriendActions.AcceptFriendRequestAsync, FriendMenuTexts.CompleteAcceptFriend);
        }
        catch (BackendErrorException refused) when (refused.ErrorType == ErrorType.FriendLimitOtherError)
        {
            // This request can't be accepted any more. The popup here says so more clearly than the one that the event bus has already shown.
            if (ErrorPopupUtility.CurrentPopup is { } errorPopup && errorPopup.IsAlive()) errorPopup.HideImmediately();
            await TellFailure(PopupTexts.Confirm, ExceptionTexts.FriendLimitOtherException);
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
        catch (Exception failure) when (failure is not OperationCanceledException && this.IsAlive())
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

    void TellUnexpected(FriendParamStatusType status) => Tell(FriendMenuTexts.WarningUnexpectedResponse + "SendFriendRequest_" + status);

    /// <summary>Shows the final message. Closing it also closes this popup.</summary>
    void Tell(string message)
    {
        var popup = Notices.TellWithClose(PopupTexts.Confirm, message);
        popup.CloseButtonInput.OnClick.Where(_ => IsInteractable).Take(1).Subscribe(_ => Hide()).AddTo(this);
    }

    /// <summary>Shows a failure, unless the event bus has done so already, and waits until the player has closed the popup.</summary>
    public static Task ShowFriendExceptionPopup(Exception failure) => failure switch
    {
        IGameException { IsShown: true } => WaitUntilClosed(ErrorPopupUtility.CurrentPopup),
        BackendErrorException known => TellFailure(ErrorPopupTexts.DefaultErrorTitle, known.Message),
        _ => TellFailure(ErrorPopupTexts.DefaultErrorTitle, ExceptionTexts.DefaultExceptionMessage),
    };

    static Task WaitUntilClosed(CommonPopup? popup) => popup.IsAlive() ? popup.CloseButtonInput.OnClickAsync : Task.CompletedTask;

    static Task TellFailure(string title, string message)
    {
        var popup = AppServices.ErrorPopupProvider.Provide<CommonPopup>();
        popup.Setup(title, message, close: PopupTexts.Close);
        return popup.CloseButtonInput.OnClickAsync;
    }
}
