using Ostra.OutGame.Map;
using Ostra.Stores;

namespace Ostra.OutGame.UserProfile.View;

/// <summary>The player's own profile: name, icon and emblem can be changed. One change at a time.</summary>
public sealed class UserProfilePlayerStatusView : Component
{
    TextField _nameText = null!;
    CommonButton _renameButton = null!, _changeThumbnailButton = null!, _changeTitleButton = null!, _copyDisplayableUserIdButton = null!;
    CharaThumbView _thumbView = null!;
    MapUserLevelPassView _userLevelPassView = null!;
    Image _titleImage = null!, _deckRankImage = null!;
    Text _levelText = null!, _displayableUserIdText = null!, _deckPowerText = null!, _loginDaysCountText = null!, _charaCountText = null!;
    Text _totalPlayDayCountText = null!, _supportCountText = null!, _clearedStageCountText = null!;
    string _committedName = "";
    bool _isEnabled;

    public void Setup(PlayerProfile profile)
    {
        _nameText.Text = _committedName = profile.Nickname;
        _nameText.Placeholder = "";
        _nameText.Accept = TextInputSanitizer.Keeps;
        _nameText.Selected.Subscribe(_ => _isEnabled = false).AddTo(this);
        _nameText.Ended.Subscribe(UserProfileActions.ValidateUserName).AddTo(this);

        var store = UserProfileStore.Instance;
        store.NicknameCheck.Skip(1).Subscribe(verdict => Node.Run(() => RenameAsync(verdict))).AddTo(this);
        store.Thumbnail.Subscribe(ShowIcon).AddTo(this);
        store.TitleId.Subscribe(title => PaintedName.ShowEmblem(_titleImage, title)).AddTo(this);

        Bind(_renameButton, _nameText.Focus);
        Bind(_changeThumbnailButton, ChooseIcon);
        Bind(_changeTitleButton, ChooseTitle);
        Bind(_copyDisplayableUserIdButton, () => CopiedIdNotice.Copy(profile.DisplayableUserId,
            "user-profile-player-status-view-copy-player-id-popup-title",
            "user-profile-player-status-view-copy-player-id-popup-description"));

        _userLevelPassView.OnTapButton.Where(_ => _isEnabled)
            .Subscribe(_ => SceneNavigator.ChangeScene(new UserLevelPassSceneContext())).AddTo(this);
        UserLevelPassStore.Instance.MapHeader.Subscribe(pass =>
        {
            _userLevelPassView.Node.Active = pass is not null;
            if (pass is not null) _userLevelPassView.Setup(pass);
        }).AddTo(this);
        EventBus.Instance.Publish(new LoadUserLevelPassHeaderAction());

        _displayableUserIdText.Value = profile.DisplayableUserId;
        _deckRankImage.Sprite = ResourceLoader.LoadTeamRankThumbnailForPoints(profile.HighestDeckPower);
        _deckPowerText.Value = $"{profile.DeckPower:N0}";
        _levelText.Value = $"{profile.Level}";
        _loginDaysCountText.Value = $"{profile.LoginCount:N0}";
        _totalPlayDayCountText.Value = $"{profile.StagePlayCount:N0}";
        _charaCountText.Value = $"{profile.CharacterCount}";
        _supportCountText.Value = $"{profile.SupportCardCount}";
        _clearedStageCountText.Value = $"{profile.StageClearCount:N0}";
        _isEnabled = true;
    }

    void Bind(CommonButton button, Action tapped) => button.WhenTapped(tapped, canAnswer: () => _isEnabled);

    void ShowIcon(string key)
    {
        var (character, skin, rarity) = ThumbnailKey.Parse(key);
        _thumbView.Setup(ItemType.Character, character, skin, rarity);
    }

    async Task RenameAsync(NameValidationResult verdict)
    {
        try
        {
            if (verdict != NameValidationResult.Ok)
            {
                _nameText.Text = _committedName;
                await Tell(PopupTexts.Confirm, WarningOf(verdict));
                return;
            }
            var name = UserProfileStore.Instance.NicknameCandidate;
            if (name == _committedName) return;
            // If the player has ended the input by pressing a button, that tap should count, too.
            // So wait until it is over: the loading indicator would cover the button.
            await Wait.Until(() => !Input.IsDown, Node.Life);
            await UserProfileActions.ChangeUserNameAsync(name, Node.Life);
            _nameText.Text = _committedName = name;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // After a failure, the player keeps the old name, which others still see.
            AccountAPI.SetNickName(_committedName);
            EventBus.Instance.Publish(new ReloadProfileAction());
            _nameText.Text = _committedName;
            await Tell(ErrorPopupTexts.DefaultErrorTitle,
                $"{ExceptionTexts.UserProfileFailedRename}\n"
                + LocalizedText.Format("user-profile-player-status-view-error-code-label", ErrorCodes.ProfileErrorCode(failure)));
        }
        finally
        {
            _isEnabled = true;
        }
    }

    static string WarningOf(NameValidationResult verdict) => verdict switch
    {
        NameValidationResult.NgWord => CommonTexts.GetText("rename_error_ng_word"),
        NameValidationResult.OverMaxLetters => CommonTexts.Format("rename_error_over_max_letters", AccountAPI.GetUserNameMaxLetterCount()),
        _ => CommonTexts.GetText("rename_error_noname"),
    };

    /// <summary>
    /// Shows a message, and waits until it is closed. If a change of scene removes it, this view is removed, too, and the caller doesn't go on.
    /// </summary>
    Task Tell(string title, string message)
    {
        var popup = Notices.Tell(title, message, LocalizedText.Get("user-profile-player-status-view-rename-error-popup-close-button"));
        return Wait.Until(() => !popup.IsAlive(), Node.Life);
    }

    void ChooseIcon()
    {
        var popup = Open<UserProfileIconSelectPopup>(popup => UserProfileActions.ChangeThumbnailAsync(popup.SelectThumbnailId, Node.Life));
        popup.Setup();
    }

    void ChooseTitle()
    {
        var popup = Open<UserProfileTitleSelectPopup>(popup => UserProfileActions.ChangeTitleAsync(popup.SelectingTitleId, Node.Life));
        popup.OnShowAnimeEnd.Take(1).Subscribe(_ => TutorialStore.Instance.ShowTutorialIfNew(TutorialType.UserTitle)).AddTo(popup);
        popup.Setup();
    }

    T Open<T>(Func<T, Task> change) where T : BasePopup
    {
        _isEnabled = false;
        var popup = AppServices.PopupProvider.Provide<T>();
        popup.OnClose.Subscribe(_ => _isEnabled = true).AddTo(this);
        popup.YesButtonInput!.OnClickOnce.Subscribe(_ => Node.Run(async () =>
        {
            try
            {
                await change(popup);
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                Log.Warning($"the change of the profile couldn't be uploaded yet: {failure.Message}");
            }
        })).AddTo(this);
        return popup;
    }
}
