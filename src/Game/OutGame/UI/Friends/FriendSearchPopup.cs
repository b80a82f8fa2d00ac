using Kestrune;
using Ostra.Stores;

namespace Ostra.OutGame.UI;

/// <summary>Finds another player by their id.</summary>
public sealed class FriendSearchPopup : BasePopup
{
    TextField _inputField = null!;
    CommonButton _searchButton = null!, _closeButton = null!;

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;
    public bool IsSearching { get; private set; }

    /// <summary>The text for an unknown id. Without a server, the id can be right, but players on other computers can't be found.</summary>
    static string NobodyText => BackendConnection.IsEmbedded ? LocalizedText.Get("friend-search-popup-nobody-in-town") : FriendMenuTexts.WarningNoUserHit;

    public void Setup()
    {
        _inputField.Placeholder = LocalizedText.Get("label-friend-search-popup-input-field");
        _searchButton.WhenTapped(() => Node.Run(() => SearchAsync(_inputField.Text.Trim())), canAnswer: () => !IsSearching);
        _closeButton.SetSeEnabled(false);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        Show();
        _inputField.FocusInNextFrame();
    }

    async Task SearchAsync(string userId)
    {
        if (userId.Length == 0)
        {
            Tell(FriendMenuTexts.WarningNoIdInput);
            return;
        }
        if (userId == AccountAPI.GetDisplayableUserId())
        {
            Tell(FriendMenuTexts.WarningRequestYourself);
            return;
        }
        IsSearching = true;
        try
        {
            await AskAsync(userId);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            await FriendConfirmPopup.ShowFriendExceptionPopup(failure);
            IsSearching = false;
            return;
        }
        if (FriendStore.Instance.SearchResult.CurrentValue is { } found) Answer(found);
        else IsSearching = false;
    }

    Task AskAsync(string userId) => LoadingScreen.Instance.CoverAsync(() => FriendActions.SearchFriendAsync(userId, Node.Life));

    void Answer(SearchFriendModel found)
    {
        var warning = found.FriendParamStatus is FriendParamStatusType.Invalid or FriendParamStatusType.NoUser ? NobodyText
            : FriendConfirmPopup.WarningOf(found.FriendParamStatus);
        if (warning is not null)
        {
            Tell(warning);
            IsSearching = false;
            return;
        }
        var popup = AppServices.PopupProvider.Provide<FriendConfirmPopup>();
        popup.OnClose.Subscribe(_ =>
        {
            IsSearching = false;
            _inputField.Text = "";
            Node.Run(() => FriendActions.RefreshFriendRequestsAsync(Node.Life));
        }).AddTo(this);
        popup.Setup(FriendConfirmMode.SendFriendRequest,
            new(found.Nickname, TimeUtility.SecondsSince(found.LastLoginAt), found.DisplayableFriendId,
            found.Thumbnail, found.Level, found.Title, found.DeckPower, found.HighestDeckPower, FriendPopupMode.Confirm));
    }

    /// <summary>Shows a message, and then returns to the input field.</summary>
    void Tell(string message) => Notices.TellWithClose(PopupTexts.Confirm, message).OnClose.Subscribe(_ => _inputField.Focus()).AddTo(this);
}
