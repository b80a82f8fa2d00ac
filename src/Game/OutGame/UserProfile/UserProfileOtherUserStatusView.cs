using Kestrune;
using Ostra.OutGame.Hideout;
using Ostra.Stores;

namespace Ostra.OutGame.UserProfile.View;

/// <summary>Another player's profile: the team, and buttons for friendship and for a visit to the hideout.</summary>
public sealed class UserProfileOtherUserStatusView : Component
{
    CharaThumbView _thumbView = null!;
    CharaThumbView[] _deckCharacterthumbViews = [];
    Text _userNameText = null!, _userLevelText = null!, _lastLoginAtText = null!, _deckPowerText = null!;
    Image _titleImage = null!, _deckRankImage = null!;
    CommonButton _gotoHideoutButton = null!, _confirmFriendButton = null!, _cancelFriendButton = null!;
    readonly Subject<bool> _detailPopupActive = new();
    readonly Subject<Unit> _leave = new();
    OtherUserProfile _profile = null!;
    bool _isEnabled, _hasFriendChanged;

    /// <summary>Whether the details of a courier from the team are open.</summary>
    public Observable<bool> OnSetDetailPopupActive => _detailPopupActive;

    /// <summary>Emitted when the profile is outdated, or when the player goes elsewhere.</summary>
    public Observable<Unit> OnLeave => _leave;

    long SecondsSinceLogin => TimeUtility.SecondsSince(_profile.LastLoginAt);

    public void Setup(OtherUserProfile profile)
    {
        _profile = profile;
        var (character, skin, rarity) = ThumbnailKey.Parse(profile.Thumbnail);
        _thumbView.Setup(ItemType.Character, character, skin, rarity);
        _userNameText.Value = profile.Nickname;
        _userLevelText.Value = $"{profile.Level}";
        _deckPowerText.Value = $"{profile.DeckPower:N0}";
        _deckRankImage.Sprite = ResourceLoader.LoadTeamRankThumbnailForPoints(profile.HighestDeckPower);
        PaintedName.ShowEmblem(_titleImage, profile.Title);
        _lastLoginAtText.Value = LocalizedText.Format("user-profile-other-user-status-view-last-login",
            TimeUtility.RemainingTimeText(SecondsSinceLogin));
        for (var i = 0; i < _deckCharacterthumbViews.Length; i++)
            SetupMember(_deckCharacterthumbViews[i], profile.DeckCharacters.ElementAtOrDefault(i));

        var isFriend = profile.FriendParamStatus == FriendParamStatusType.Friend;
        _confirmFriendButton.Node.Active = !isFriend;
        _cancelFriendButton.Node.Active = isFriend;
        var friends = FriendStore.Instance;
        Observable.Merge<Unit>(friends.FriendRequestSent, friends.FriendRequestAccepted, friends.FriendRequestDenied,
            friends.FriendCanceled).Subscribe(_ => _hasFriendChanged = true).AddTo(this);
        var requestMode = profile.FriendParamStatus == FriendParamStatusType.RequestedFrom
            ? FriendConfirmMode.SentFriendRequest : FriendConfirmMode.SendFriendRequest;
        Bind(_confirmFriendButton, () => OpenConfirm(requestMode, FriendActions.RefreshFriendRequestsAsync));
        Bind(_cancelFriendButton, () => OpenConfirm(FriendConfirmMode.CancelFriend, FriendActions.RefreshFriendListAsync));
        Bind(_gotoHideoutButton, () => Node.Run(VisitHideoutAsync));
        _isEnabled = true;
    }

    void Bind(CommonButton button, Action tapped) => button.WhenTapped(tapped, canAnswer: () => _isEnabled);

    void SetupMember(CharaThumbView slot, SharedDeckCharacter? member)
    {
        slot.Node.Active = member is not null;
        if (member is not { Status: var status }) return;
        slot.SetupProfileCharacter(new()
        {
            ItemType = ItemType.Character, ItemId = member.UniqId, BackgroundRarity = (int)status.Rarity,
            Growth = new()
            {
                PieceColor = status.PieceColor, Level = status.Level, LimitBreakCount = status.LimitBreakCount,
                Rarity = (int)status.Rarity
            },
        }, member.CostumeSkinId);
        slot.Button.OnTapLong.Subscribe(_ =>
        {
            var popup = AppServices.PopupProvider.Provide<CharacterDetailPopup>();
            _detailPopupActive.OnNext(true);
            popup.OnClose.Subscribe(_ => _detailPopupActive.OnNext(false)).AddTo(this);
            popup.Setup(member);
        }).AddTo(this);
    }

    void OpenConfirm(FriendConfirmMode mode, Func<CancellationToken, Task> refresh)
    {
        _isEnabled = false;
        var popup = AppServices.PopupProvider.Provide<FriendConfirmPopup>();
        popup.OnClose.Subscribe(_ =>
        {
            _isEnabled = true;
            if (!_hasFriendChanged) return;
            Refresh(refresh);
            _leave.OnNext(Unit.Default);
        }).AddTo(this);
        popup.Setup(mode,
            new(_profile.Nickname, SecondsSinceLogin, _profile.DisplayableUserId, _profile.Thumbnail, _profile.Level, _profile.Title,
                _profile.DeckPower, _profile.HighestDeckPower, FriendPopupMode.Confirm));
    }

    /// <summary>Updates the friend lists, even after the profile was closed. If this fails, they are fetched again when they are opened.</summary>
    static async void Refresh(Func<CancellationToken, Task> refresh)
    {
        try
        {
            await refresh(CancellationToken.None);
        }
        catch (Exception failure)
        {
            Log.Warning($"the friend lists couldn't be updated: {failure.Message}");
        }
    }

    async Task VisitHideoutAsync()
    {
        try
        {
            await LoadingScreen.Instance.CoverAsync(async () =>
            {
                var owner = await GameApi.Instance.FetchOtherUserInformation(_profile.DisplayableUserId, Node.Life);
                var target = new SocialUser(owner, owner.FriendParamStatus == FriendParamStatusType.Friend, owner.IsLiked);
                _leave.OnNext(Unit.Default);
                await HideoutVisit.GoAsync(target);
            });
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            await FriendConfirmPopup.ShowFriendExceptionPopup(failure);
        }
    }
}
