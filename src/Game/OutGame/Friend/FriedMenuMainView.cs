using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Friend;

/// <summary>Shows the player's id for copying, and opens the friend list, friend requests and the search for players.</summary>
public sealed class FriedMenuMainView : SimpleViewBase
{
    const int CountLimit = 100;

    CommonButton _searchFriendButton = null!, _friendListButton = null!, _friendRequestsButton = null!, _copyUserIdButton = null!;
    CommonButton _backButton = null!;
    Text _userIdText = null!, _notiText = null!;
    Node _notiArea = null!;

    public override void Setup()
    {
        Open<FriendSearchPopup>(_searchFriendButton, popup => popup.Setup());
        Open<FriendListPopup>(_friendListButton, popup => popup.Setup());
        Open<FriendRequestListPopup>(_friendRequestsButton, popup => popup.Setup());

        _userIdText.Value = AccountAPI.GetDisplayableUserId();
        _copyUserIdButton.WhenTapped(() =>
            CopiedIdNotice.Copy(_userIdText.Value, "fried-menu-main-view-copy-popup-title", "fried-menu-main-view-copy-popup-content"));
        _backButton.Setup(SoundCatalogue.Se.Close);
        _backButton.OnClickOnce.Subscribe(_ => SceneNavigator.GoBack()).AddTo(this);
        FriendStore.Instance.FriendRequestCount.Subscribe(count =>
        {
            _notiArea.Active = count > 0;
            _notiText.Value = count >= CountLimit ? $"{count}+" : $"{count}";
        }).AddTo(this);
        Node.Run(LoadAsync);
    }

    async Task LoadAsync()
    {
        try
        {
            await FriendActions.FetchFriendRequestsAsync(Node.Life);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            await FriendConfirmPopup.ShowFriendExceptionPopup(failure);
        }
    }

    void Open<T>(CommonButton button, Action<T> setup) where T : BasePopup
    {
        button.WhenTapped(() =>
        {
            var popup = AppServices.PopupProvider.Provide<T>();
            popup.OnClose.Subscribe(_ => Node.Run(FriendStore.Instance.RefreshRequestsAsync)).AddTo(this);
            setup(popup);
        });
    }
}
