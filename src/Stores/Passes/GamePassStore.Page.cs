using static Ostra.PassTrack;

namespace Ostra.Stores;

/// <summary>
/// This part: the page of a training pass. A courier can have several passes, one after the other, and the player can look back at earlier ones.
/// </summary>
partial class GamePassStore
{
    readonly ReactiveProperty<GamePassPage?> _currentPage = new();
    GamePassDetailEntity? _reached;
    int _displayedId;

    public ReadOnlyReactiveProperty<GamePassPage?> CurrentPage => _currentPage;
    public Signal<GamePassNotice> NoticeRequested { get; } = new();
    public Signal<IReadOnlyList<CharacterInventoryItemDto>> TargetCharactersLoaded { get; } = new();

    /// <summary>The kind of pass to which the page belongs. <see cref="CurrentDetailMaster"/> is the pass that is shown.</summary>
    public GamePassBaseEntity? CurrentPassMaster { get; private set; }
    public GamePassDetailEntity? CurrentDetailMaster => Division.Find(detail => detail.GamePassDetailId == _displayedId);
    /// <summary>Whether the page shows the player's current pass, not an earlier one.</summary>
    public bool ShowsCurrentDetail => _displayedId == _reached?.GamePassDetailId;
    public bool HasEarlierPages => Division.Exists(detail => detail.GamePassDetailId < _displayedId);
    public bool HasNextPage => Division.Exists(detail => detail.GamePassDetailId > _displayedId);

    List<GamePassDetailEntity> Division =>
        _reached is null ? []
        : GamePassMasterAPI.GetDetailsOfDivision(_reached.GamePassId, _reached.ReferenceDivisionIndex).FindAll(detail => detail.IsOpen());
    GamePassDetailEntity? NextOf(int detailId) => Division.Find(detail => detail.GamePassDetailId > detailId);
    bool IsPremium(int detailId) => _reached is not null && GamePassAPI.Find(_reached.GamePassId, detailId) is { IsPremium: true };

    public void SetupPassPage(int gamePassId, int detailId)
    {
        ReloadPassStatus();
        CheckPassesAvailable();
        CurrentPassMaster = GamePassMasterAPI.FindOpenGamePass(gamePassId);
        _reached = GamePassMasterAPI.FindOpenDetail(gamePassId, detailId);
        _displayedId = detailId;
        _currentPage.Value = null;
        if (CurrentPassMaster is null || _reached is null || GamePassAPI.Find(gamePassId, detailId) is null)
        {
            Fail(GamePassErrorKind.NonTargetData);
            return;
        }
        GamePassAPI.SetNewByDetail(detailId, false);
        PublishPage();
        if (IsDone()) AdvanceToNextDetail();
    }

    void PublishPage()
    {
        if (_reached is null || _passes?.FindCharaTrainingPass(_reached.GamePassId) is not { } pass) return;
        if (pass.FindDetail(_displayedId) is { } view) _currentPage.OnNext(new(view, BuildRewardRows(view)));
    }

    List<GamePassRewardRowDto> BuildRewardRows(IGamePassViewDto view)
    {
        var levels = GamePassMasterAPI.GetDetailRewards(_displayedId, _reached!.ReferenceDivisionIndex)
            .GroupBy(reward => reward.Level).ToList();
        var last = levels.Select(level => level.Key).DefaultIfEmpty().Max();
        return
        [
            .. levels.Select(level => new GamePassRewardRowDto(view.PassType, _displayedId, view.CurrentLevel, level.Key,
                level.Key == last, Slot(level, Free), Slot(level, Premium), view.PremiumPrice)),
        ];

        GamePassRewardDto Slot(IGrouping<int, GamePassRewardEntity> level, int track)
        {
            var reward = level.FirstOrDefault(reward => reward.GamePassRewardType == track);
            if (reward is null) return new(level.Key, _displayedId, 0, new(), 0, 0, PassRewardState.None, _reached.GamePassId);
            return new(level.Key, _displayedId, reward.GamePassRewardId, RewardLookup.BuildDisplayRecord((ItemType)reward.Type, reward.ItemId),
                reward.Amount, reward.ValidateId, StateOf(reward, view.CurrentLevel), _reached.GamePassId);
        }
    }

    PassRewardState StateOf(GamePassRewardEntity reward, int currentLevel)
    {
        if (reward.GamePassRewardType == Premium && !IsPremium(reward.GamePassDetailId)) return PassRewardState.Lock;
        if (currentLevel < reward.Level) return PassRewardState.None;
        var owned = GamePassAPI.GetDivisionRewards(reward.DivisionIndex).FirstOrDefault(row => row.GamePassRewardId == reward.GamePassRewardId);
        return owned is { IsReceived: true } ? PassRewardState.Received : PassRewardState.Receivable;
    }

    bool IsTrackReceived(Func<GamePassRewardRowDto, GamePassRewardDto> track)
    {
        if (CurrentPage.CurrentValue is not { } page) return false;
        var rewards = page.Rows.Select(track).Where(slot => slot.GamePassRewardId != 0);
        return rewards.All(slot => slot.State == PassRewardState.Received);
    }

    bool IsDone()
    {
        if (!ShowsCurrentDetail || !IsPremium(_displayedId)) return false;
        return IsTrackReceived(row => row.FreeReward) && IsTrackReceived(row => row.PremiumReward);
    }

    // Moving between the pages

    void AdvanceToNextDetail()
    {
        var done = _reached!;
        if (NextOf(done.GamePassDetailId) is not { } next)
        {
            Tell(GamePassNoticeKind.PassCompleted);
            return;
        }
        GamePassAPI.EnsurePass(next, isNew: false);
        _reached = next;
        _displayedId = next.GamePassDetailId;
        ReloadPassStatus();
        PublishPage();
        NoticeRequested.Publish(new(GamePassNoticeKind.AllRewardsReceived, done.Name, next.Name));
    }

    void OnChangePage(ChangeGamePassPageAction action)
    {
        if (_reached is null) return;
        var wanted = action.Delta > 0 ? NextOf(_displayedId) : Division.FindLast(detail => detail.GamePassDetailId < _displayedId);
        if (action.Delta > 0 && (wanted is null || wanted.GamePassDetailId > _reached.GamePassDetailId)) ShowProgressNotice(isTurningPage: true);
        else if (wanted is not null)
        {
            _displayedId = wanted.GamePassDetailId;
            PublishPage();
        }
    }

    void OnReceivedPopupClosed(GamePassReceivedPopupClosedAction action)
    {
        if (IsDone()) AdvanceToNextDetail();
        else ShowProgressNotice(isTurningPage: false);
    }

    /// <param name="isTurningPage">Whether the player has tried to go on to the next pass.</param>
    void ShowProgressNotice(bool isTurningPage)
    {
        var hasNext = NextOf(_reached!.GamePassDetailId) is not null;
        var isPremium = IsPremium(_reached.GamePassDetailId);
        if (IsDone() && !hasNext) Tell(GamePassNoticeKind.PassCompleted);
        else if (!isPremium && _displayedId == _reached.GamePassDetailId && IsTrackReceived(row => row.FreeReward))
            Tell(hasNext ? GamePassNoticeKind.NormalRewardsCompletedOffer : GamePassNoticeKind.LastNormalRewardsReceived);
        else if (isTurningPage && !hasNext) Tell(GamePassNoticeKind.NormalRewardsRemaining);
        else if (isTurningPage) Tell(isPremium ? GamePassNoticeKind.NextPassNotice : GamePassNoticeKind.NextPassOffer);
    }

    void Tell(GamePassNoticeKind kind) => NoticeRequested.Publish(new(kind, _reached!.Name, NextOf(_reached.GamePassDetailId)?.Name ?? ""));

    void OnShowCharaList(ShowCharaTrainingPassCharaListAction action) => TargetCharactersLoaded.Publish(
        [.. action.TargetCharacters.Select(CharacterLists.Describe).OfType<CharacterInventoryItemDto>()
            .OrderByDescending(item => item.Thumbnail.Growth?.Rarity)]);
}
