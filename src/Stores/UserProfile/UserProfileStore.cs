using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The profile on the screen: the player's own or another player's. Changes are saved at
/// once, but other players only see them when the profile has been sent to the backend.
/// </summary>
public sealed partial class UserProfileStore : LazySingleton<UserProfileStore>, IStore
{
    readonly ReactiveProperty<NameValidationResult> _nicknameCheck = new();
    readonly ReactiveProperty<string> _thumbnail = new("");
    readonly ReactiveProperty<PieceColor> _thumbnailColor = new();
    readonly ReactiveProperty<int> _titleId = new(), _level = new(), _exp = new(), _maxLevel = new();

    public PlayerProfile? Profile { get; private set; }
    public OtherUserProfile? OtherProfile { get; private set; }

    /// <summary>The name that was typed last, without forbidden characters.</summary>
    public string NicknameCandidate { get; private set; } = "";
    public ReadOnlyReactiveProperty<NameValidationResult> NicknameCheck => _nicknameCheck;
    public ReadOnlyReactiveProperty<string> Thumbnail => _thumbnail;
    public ReadOnlyReactiveProperty<int> TitleId => _titleId;
    public ReadOnlyReactiveProperty<PieceColor> ThumbnailColor => _thumbnailColor;
    public ReadOnlyReactiveProperty<int> Level => _level;

    /// <summary>The player's own experience, even while another profile is shown. The same goes for the highest level.</summary>
    public ReadOnlyReactiveProperty<int> Exp => _exp;
    public ReadOnlyReactiveProperty<int> MaxLevel => _maxLevel;

    /// <summary>The thresholds that the level's gauge passes on its way to the player's experience.</summary>
    public IReadOnlyList<int> ExpThresholds { get; private set; } = [];
    public Signal<Unit> ProfileUpdated { get; } = new();
    public Signal<SharedDeckCharacter> OtherUserDeckCharacterSelected { get; } = new();
    public bool IsOwnProfile { get; private set; }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<ReloadProfileAction>(OnReload);
        bus.RegisterAsync<FetchOtherUserProfileAction>(OnFetchOtherAsync);
        bus.Register<ValidateNicknameAction>(OnValidateNickname);
        bus.RegisterAsync<ChangeNicknameAction>(OnChangeNicknameAsync);
        bus.RegisterAsync<ChangeThumbnailAction>(OnChangeThumbnailAsync);
        bus.RegisterAsync<ChangeTitleAction>(OnChangeTitleAsync);
        bus.RegisterAsync<SyncProfileAndDeckAction>(OnSyncWithDeckAsync);
        bus.RegisterAsync<RegisterInitialProfileAction>(OnRegisterInitialAsync);
        bus.RegisterAsync<SyncProfileAction>(OnSyncAsync);
        bus.RegisterAsync<AddPlayerExpAction>(OnAddExpAsync);
        bus.RegisterAsync<UpdateLayoutScoreAction>(OnUpdateLayoutScoreAsync);
        // No screen publishes this action at present.
        bus.Register<SelectOtherUserDeckCharacterAction>(OnSelectDeckCharacter);
    }

    public void LoadProfile()
    {
        var thumbnail = StatusAPI.GetThumbnailKey();
        Profile = new(DisplayableUserId: AccountAPI.GetDisplayableUserId(), Nickname: AccountAPI.GetNickName(), Thumbnail: thumbnail,
            Level: StatusAPI.GetLevel(), DeckPower: StatusAPI.GetDeckPower(), HighestDeckPower: StatusAPI.GetHighestDeckPower(),
            Title: StatusAPI.GetTitleId(), LoginCount: StatusAPI.GetLoginCount(), StagePlayCount: StatusAPI.GetStagePlayCount(),
            StageClearCount: StatusAPI.GetStageClearCount(), CharacterCount: CharacterAPI.Count(), SupportCardCount: SupportCardAPI.Count(),
            ThumbnailColor: ThumbnailKey.Parse(thumbnail).Color);
        Show(Profile.Level, Profile.Thumbnail, Profile.Title, Profile.ThumbnailColor);
        _exp.Value = StatusAPI.GetExp();
        _maxLevel.Value = UserLevelMasterAPI.GetLevelCap();
        RefreshExpThresholds(_level.Value);
    }

    /// <param name="level">The level at which the gauge starts.</param>
    public void RefreshExpThresholds(int level)
    {
        if (_level.Value < UserLevelMasterAPI.GetLevelCap()) ExpThresholds = UserLevelMasterAPI.GetNeedExpsBetween(level, _exp.Value);
    }

    void Show(int level, string thumbnail, int title, PieceColor color)
    {
        _level.Value = level;
        _thumbnail.Value = thumbnail;
        _titleId.Value = title;
        _thumbnailColor.Value = color;
    }

    void OnReload(ReloadProfileAction action)
    {
        LoadProfile();
        IsOwnProfile = true;
    }

    async Task OnFetchOtherAsync(FetchOtherUserProfileAction action, CancellationToken cancellation)
    {
        var other = OtherProfile = await FetchOtherUserProfile(action.UserId, cancellation);
        Show(other.Level, other.Thumbnail, other.Title, other.ThumbnailColor);
        IsOwnProfile = false;
    }

    /// <exception cref="Code27301Exception">The profile couldn't be fetched. The exception contains the user's id.</exception>
    public static async Task<OtherUserProfile> FetchOtherUserProfile(string userId, CancellationToken cancellation)
    {
        try
        {
            var user = await GameApi.Instance.FetchOtherUserInformation(userId, cancellation);
            return new(user.DisplayableOtherUserId, user.Nickname, user.Thumbnail, user.Level, user.DeckPower, user.HighestDeckPower,
                user.Title, DeckStore.Instance.OtherUserDeck,
                user.LastLoginAt, ThumbnailKey.Parse(user.Thumbnail).Color, user.FriendParamStatus);
        }
        catch (Exception failure) when (!cancellation.IsCancellationRequested)
        {
            throw new Code27301Exception(failure, userId);
        }
    }

    void OnSelectDeckCharacter(SelectOtherUserDeckCharacterAction action)
    {
        if (OtherProfile?.DeckCharacters.ElementAtOrDefault(action.Index) is { } character) OtherUserDeckCharacterSelected.Publish(character);
    }

    void OnValidateNickname(ValidateNicknameAction action)
    {
        NicknameCandidate = TextInputSanitizer.Sanitize(action.Nickname);
        // OnNext notifies the view even if the result hasn't changed, because it has to update the text field.
        _nicknameCheck.OnNext(TextInputSanitizer.Validate(NicknameCandidate));
    }

    Task OnChangeNicknameAsync(ChangeNicknameAction action, CancellationToken cancellation)
    {
        NoteChange(() => AccountAPI.SetNickName(action.Nickname));
        return SyncProfile(cancellation);
    }

    Task OnChangeThumbnailAsync(ChangeThumbnailAction action, CancellationToken cancellation)
    {
        var (character, skin, rarity) = ThumbnailKey.Parse(action.ThumbnailKey);
        NoteChange(() => StatusAPI.SetThumbnail(character, skin, rarity));
        return SyncProfile(cancellation);
    }

    Task OnChangeTitleAsync(ChangeTitleAction action, CancellationToken cancellation)
    {
        NoteChange(() => StatusAPI.SetTitleId(action.TitleId));
        return SyncProfile(cancellation);
    }

    async Task OnAddExpAsync(AddPlayerExpAction action, CancellationToken cancellation)
    {
        if (!IsOwnProfile || Profile is null) OnReload(new());
        var total = (int)Math.Min((long)StatusAPI.GetExp() + action.Exp, int.MaxValue);
        StatusAPI.SetExp(total);
        _exp.Value = total;
        RefreshExpThresholds(_level.Value);
        var level = UserLevelMasterAPI.GetLevelFromExp(total);
        if (level == StatusAPI.GetLevel()) return;
        NoteChange(() => StatusAPI.SetLevel(level));
        _level.Value = level;
        Profile = Profile! with { Level = level };
        // Not SyncProfile: that would reload everything while the experience gauge is still being animated.
        if (await RecordStore.Instance.IsCommittedAsync()) await ReportAsync(cancellation);
    }
}
