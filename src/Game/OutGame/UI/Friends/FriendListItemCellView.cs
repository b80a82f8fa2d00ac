using Ostra.Stores;

namespace Ostra.OutGame.UI;

/// <summary>Another player: a friend, somebody who has sent a request, or only their data.</summary>
public sealed class FriendListItemCellView : SelectableScrollListView.AnimationCellView<FriendRowDto, FriendListItemCellView>
{
    Text _nameText = null!, _levelText = null!, _deckPowerText = null!, _lastLoginText = null!;
    Image _teamRankImage = null!, _titleImage = null!;
    FriendIconThumbView _iconThumbView = null!;
    CommonButton _cancelButton = null!, _confirmButton = null!;
    Node _buttonArea = null!;

    public IButtonInput ButtonInput => _data?.Mode == FriendPopupMode.Friend ? _cancelButton : _confirmButton;

    protected override void OnCreate()
    {
        Bind(_cancelButton, FriendConfirmMode.CancelFriend, FriendActions.RefreshFriendListAsync);
        Bind(_confirmButton, FriendConfirmMode.SentFriendRequest, FriendActions.RefreshFriendRequestsAsync);
    }

    public override void SetData(FriendRowDto? player)
    {
        base.SetData(player);
        if (player is null) return;
        _buttonArea.Active = player.Mode != FriendPopupMode.Confirm;
        _cancelButton.Node.Active = player.Mode == FriendPopupMode.Friend;
        _confirmButton.Node.Active = player.Mode == FriendPopupMode.FriendRequest;
        _nameText.Value = player.NickName;
        _levelText.Value = LocalizedText.Get("literal-level-prefix") + player.Level;
        _deckPowerText.Value = $"{player.DeckPower:N0}";
        _teamRankImage.Sprite = ResourceLoader.LoadTeamRankThumbnailForPoints(player.HighestDeckPower);
        PaintedName.ShowEmblem(_titleImage, player.Title);
        _lastLoginText.Value = LocalizedText.Format("friend-list-item-cell-view-last-login",
            TimeUtility.RemainingTimeText(player.SecondsSinceLogin));
        _iconThumbView.SetupCharacterThumbnail(ThumbnailKey.Parse(player.IconName), player.UserId);
    }

    void Bind(CommonButton button, FriendConfirmMode mode, Func<CancellationToken, Task> refresh)
    {
        button.OnClickDefendChattering.Where(_ => _data is not null).Subscribe(_ =>
        {
            var popup = AppServices.PopupProvider.Provide<FriendConfirmPopup>();
            popup.OnClose.Subscribe(_ => Node.Run(() => refresh(Node.Life))).AddTo(this);
            popup.Setup(mode, _data!);
        }).AddTo(this);
    }
}

public sealed class FriendListController : SelectableScrollListView.AnimationController<FriendRowDto, FriendListItemCellView>
{
    float _cellSize = 150;

    protected override float CellViewSize => _cellSize;
}
