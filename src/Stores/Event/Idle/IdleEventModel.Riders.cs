using System.Globalization;
using Shared.Utility;
using static Ostra.IdleCharacterState;

namespace Ostra.Stores;

// The riders. Companions join for a while and bring a present or boost time; the screen animates each state and reports when it has finished.
partial class IdleEventModel
{
    static readonly IdleCharacterState[] LoggedStates = [StartStopBikeForStageEvent, StopBikeForStageEvent, WaitSubCharacterForPresentItem, Exit,
        StartStopBikeWash, StopBikeWash];

    readonly ReactiveProperty<IdleCharacterStateDto> _characterState = new(new(None));
    readonly ReactiveProperty<int> _boostTimeRemaining = new();
    readonly ReactiveProperty<bool> _canWatchForBoost = new();
    readonly IntervalTimer _boostCountdown = new();
    readonly OneShotTimer _entranceTimer = new();

    /// <summary>Whether the player has watched an ad for boost time that hasn't begun yet. The ad counts only when it begins.</summary>
    bool _isBoostPending;
    /// <summary>Whether boost time was a companion's present, not the reward for an ad.</summary>
    bool _isBoostPresent;
    int _pooledPoints;

    public ReadOnlyReactiveProperty<IdleCharacterStateDto> CharacterState => _characterState;
    public ReadOnlyReactiveProperty<int> BoostTimeRemaining => _boostTimeRemaining;

    /// <summary>Whether to offer an ad for boost time. False if boost time is on its way, no ad is left today, or the riders are busy.</summary>
    public ReadOnlyReactiveProperty<bool> CanWatchForBoost => _canWatchForBoost;
    public int BoostAdsLeftToday => PlayerIdle is { } player
        ? Math.Max(0, IdleEventConstants.GetInt("boost_time_add_reward_daily_max_count") - BoostAdsToday(player)) : 0;

    static int BoostAdsToday(PlayerIdleRecord player) =>
        DailyCount.Today(player.WatchMovieRewardBoostTimeCount, player.WatchMovieRewardBoostTimeCountLastDate);

    /// <summary>The template of the main rider, and whether they still have to enter.</summary>
    public Signal<(string Name, bool ComesIn)> OnMainCharacterSet { get; } = new();
    /// <summary>The template of the companion, and whether they have a bike of their own.</summary>
    public Signal<(string Name, bool HasBike)> OnSubCharacterSet { get; } = new();

    public int MainCharacterId =>
        (CourseType == IdleContentKind.Limited ? EventMaster?.LimitedStageBikeCharacterId : EventMaster?.NormalStageBikeCharacterId) ?? 0;
    int Companion => _characterState.Value.SubBikeCharacterId;
    IReadOnlyList<int> MainCharacters => [EventMaster!.NormalStageBikeCharacterId, EventMaster.LimitedStageBikeCharacterId];
    static int CarCharacterId => IdleEventConstants.GetInt("car_character_id");

    void SetState(IdleCharacterState state, int companion = 0, IdleCourseDto? course = null, (string Line, string Voice) says = default,
        IdleRewardBalloonDto? present = null)
    {
        if (LoggedStates.Contains(state)) ActionLog.Send(ActionLogType.ChangeCharacterState, $"{EventId},{_characterState.Value.State},{state}");
        _characterState.Value = new(state, companion, course, says.Line ?? "", says.Voice ?? "", present);
        ShowBoostOffer();
    }

    void SetCharacterState(IdleCharacterState state) => SetState(state, Companion);

    /// <summary>Clears the state after the companion has left. If the bike is standing, keeps it, because it describes the stop.</summary>
    void ResetCharacterState()
    {
        if (Level != IdleBikeSpeed.Stop) SetState(None);
    }

    void ShowBoostOffer()
    {
        var canStart = _characterState.Value.State is None or EnterMainCharacterStart or EnterSubCharacterForPresentItem
            or WaitSubCharacterForPresentItem;
        _canWatchForBoost.Value = !_isBoostPending && BoostAdsLeftToday > 0 && canStart;
    }

    // Arrival

    /// <summary>Saves everything that has happened since the last visit. The screen shows it later.</summary>
    public void EnterTopScreen(IIdleEventScreen screen)
    {
        if (PlayerIdle is not { } player || _ride is not { } ride) return;
        _screen = screen;
        _tapCountBeganAt = 0;
        _taps = 0;
        var now = TimeUtility.NowSeconds;
        var clear = (IdleClearType)player.LastClearType;
        _pooledPoints = player.IsShowOpening ? CatchUp(now) : 0;
        RecoverSpeedUpStock(now);
        var comesIn = MustShowSequenceFirst(clear);
        OnMainCharacterSet.Publish((IdleBikeCharacterAPI.GetBikeCharacterName(MainCharacterId), comesIn));

        var status = ride.StatusAt(now, includeTimeSinceUpdate: false);
        // A companion who is still there stays, unless the bike is standing or something
        // has to be shown first. In that case, they hand over their present before they go.
        if (comesIn || status is EventBannerBadge.Stop or EventBannerBadge.Story or EventBannerBadge.Boss) AcquirePresent(mayBoost: false);
        var hasCompanion = IsBoosting || _characterState.Value.State is EnterSubCharacterForPresentItem or WaitSubCharacterForPresentItem;
        if (!hasCompanion || status is EventBannerBadge.Stop or EventBannerBadge.Story)
        {
            // This also ends boost time. If its countdown went on, it could send away the companion who brings the next one.
            _boostCountdown.Stop();
            SetState(None);
        }
        if (Level == IdleBikeSpeed.Stop) SetSpeedState(IdleBikeSpeed.Default, IdleSpeedChange.None);
        _speed.Value = SpeedLevels[(int)Level].BaseSpeed;
        ShowBoostOffer();
        if (comesIn) return;
        if (status is EventBannerBadge.Boss or EventBannerBadge.Story) ArriveAtStage();
        else if (status == EventBannerBadge.Stop && _characterState.Value.State != BoostTime) StopForBikeWash(isStanding: true);
    }

    void StartDrive(bool comesIn)
    {
        const float EntranceSeconds = 1;
        if (_ride is not { } ride) return;
        if (comesIn)
        {
            SetState(EnterMainCharacterStart);
            SetLevel(IdleBikeSpeed.Default, IdleSpeedChange.None);
            _entranceTimer.Start(EntranceSeconds, () =>
            {
                DriveStarted.Publish();
                if (_characterState.Value.State == EnterMainCharacterStart) SetState(None);
            });
            IsDriving = true;
            return;
        }
        switch (ride.StatusAt(TimeUtility.NowSeconds, includeTimeSinceUpdate: false))
        {
            case EventBannerBadge.Boss or EventBannerBadge.Story:
                DriveStarted.Publish();
                StartStageStop();
                return;
            case EventBannerBadge.Stop when _characterState.Value.State != BoostTime:
                DriveStarted.Publish();
                return;
        }
        BringBack();
        DriveStarted.Publish();
        IsDriving = true;
    }

    /// <summary>Brings back the companion who was there when the player left.</summary>
    void BringBack()
    {
        var state = _characterState.Value.State;
        var companion = Companion;
        if (companion == 0) return;
        // Begin with no state, because the screen is new and hasn't shown anything yet.
        SetState(None);
        Join(companion, state switch
        {
            EnterSubCharacterForBoostTimeFromPresent or StartBoostTimeEffect => EnterSubCharacterForBoostTimeFromAd,
            WaitSubCharacterForPresentItem => EnterSubCharacterForPresentItem,
            _ => state,
        });
    }

    /// <summary>Adds a companion to the ride and starts the given state. Returns false if the companion is unknown.</summary>
    bool Join(int companion, IdleCharacterState state)
    {
        if (IdleBikeCharacterAPI.GetBikeCharacter(companion) is not { } rider) return false;
        SetState(state, companion);
        OnSubCharacterSet.Publish((rider.PrefabName, rider.IsBike));
        return true;
    }

    // Companions and their presents

    void MeetSomebody()
    {
        // The companion for whom the player has watched an ad comes first.
        if (_isBoostPending)
        {
            BringBoost();
            return;
        }
        if (!_ride!.MeetsSomebody(IdleEventConstants.GetFloat("lottery_present_item_sub_character_mileage"))) return;
        var wayToStop = _ride.Next.Mileage - _ride.Mileage;
        if (_characterState.Value.IsIdle && wayToStop > IdleEventConstants.GetFloat("not_lottery_present_item_sub_character_mileage"))
            EncounterSubCharacter();
    }

    void EncounterSubCharacter()
    {
        if (IdleCourseUtility.DrawSubCharacter([.. MainCharacters]) is not { } met
            || !Join(met.BikeCharacterId, EnterSubCharacterForPresentItem)) return;
        PlayerMissionAPI.AddProgressByKey(met.BikeCharacterId == CarCharacterId ? MissionKeys.IdleSideRareCharaEncount
            : MissionKeys.IdleSideNormalCharaEncount);
        ActionLog.Send(ActionLogType.EncounterSubCharacter, $"{EventId}");
    }

    /// <param name="mayBoost">Whether the present may be boost time. False if the companion has
    /// to leave. In this case, a companion who is still arriving also hands over a present.</param>
    void AcquirePresent(bool mayBoost = true)
    {
        var state = _characterState.Value.State;
        var companion = Companion;
        var hasPresent = state == WaitSubCharacterForPresentItem || !mayBoost && state == EnterSubCharacterForPresentItem;
        if (!hasPresent) return;
        if (IdleBikeAPI.GetBike(companion) is not { } entry || IdleCourseUtility.DrawPresentReward(entry, mayBoost) is not { } drawn)
        {
            SetState(ExitSubCharacterFromPresentItem, companion);
            return;
        }
        // Points and fuel belong to one event, so the item needs the event's id.
        var item = drawn.Item.Type is ItemType.IdleEventPoint or ItemType.Gasoline
            ? drawn.Item with { OptionId = EventId.ToString(CultureInfo.InvariantCulture) } : drawn.Item;
        var present = new IdleRewardBalloonDto(companion, drawn.ServerValidateId, entry.ItemPoolSetId, drawn.TargetId, item);
        if (item.Type == ItemType.ImmediateBoostTime)
        {
            SetState(EnterSubCharacterForBoostTimeFromPresent, companion, present: present);
            return;
        }
        SendPresentToGiftBox(present);
        var rider = IdleBikeCharacterAPI.GetBikeCharacter(companion);
        SetState(ExitSubCharacterFromPresentItem, companion, says: (rider?.ItemPresentLine ?? "", rider?.ItemPresentVoiceName ?? ""),
            present: present);
    }

    /// <summary>Puts the present into the gift box, which works without the backend.</summary>
    static void SendPresentToGiftBox(IdleRewardBalloonDto present)
    {
        var item = present.Item;
        var name = IdleBikeCharacterAPI.GetBikeCharacter(present.BalloonKind)?.CharacterCategory ?? "";
        GiftBoxStore.Put([new(item, new(RewardRoute.IdleSubCharacterPresent, [present.ItemPoolSetId, present.TargetId]),
            LocalizedText.Format("idle-store-send-sub-character-present-to-box-reward-description", name), present.ServerValidateId,
            RewardKeyFactory.ForIdleSubCharacterPresent(present.ItemPoolSetId, present.TargetId, item))]);
    }

    // Boost time

    /// <summary>Whether boost time is active, or its companion is on the way.</summary>
    bool IsBoosting =>
        _characterState.Value.State is EnterSubCharacterForBoostTimeFromAd or EnterSubCharacterForBoostTimeFromPresent
        or StartBoostTimeEffect or BoostTime;

    void EarnBoostTime()
    {
        _isBoostPending = true;
        ShowBoostOffer();
        ActionLog.Send(ActionLogType.WatchMovieRewardBoostTime, $"{EventId},{PlayerIdle?.WatchMovieRewardBoostTimeCount + 1}");
        if (IsDriving) BringBoost();
    }

    /// <summary>
    /// Lets the companion for boost time join as soon as there is room. To make room, a companion who has brought a present hands it over and leaves.
    /// </summary>
    void BringBoost()
    {
        AcquirePresent(mayBoost: false);
        if (!_characterState.Value.IsIdle || IdleCourseUtility.DrawSubCharacter([.. MainCharacters, CarCharacterId]) is not { } booster)
            return;
        Join(booster.BikeCharacterId, EnterSubCharacterForBoostTimeFromAd);
    }

    /// <summary>Counts the ad when boost time begins, not earlier: if a stop comes in between, another companion brings the boost time after it.</summary>
    void CountBoostAd()
    {
        _isBoostPending = false;
        IdleAPI.SetMovieBoostCount(PlayerIdle, BoostAdsToday(PlayerIdle!) + 1);
        Analytics.IdleBoostTimeWatchAds(EventId);
    }

    /// <summary>Lets the companion announce boost time.</summary>
    void AnnounceBoostTime()
    {
        if (Level == IdleBikeSpeed.Stop)
        {
            EndBoostTime();
            return;
        }
        _levelTimer.Stop();
        _isBoostPresent = _characterState.Value.State == EnterSubCharacterForBoostTimeFromPresent;
        SetState(StartBoostTimeEffect, Companion, says: IdleCourseUtility.GetBoostStartLine(MainCharacterId, Companion));
    }

    void StartBoostTime()
    {
        if (Level == IdleBikeSpeed.Stop)
        {
            EndBoostTime();
            return;
        }
        if (_isBoostPending && !_isBoostPresent) CountBoostAd();
        PlayerMissionAPI.AddProgressByKey(MissionKeys.IdleExecuteBoostTimeCount);
        SetCharacterState(BoostTime);
        ActionLog.Send(ActionLogType.StartBoostTime, $"{EventId},{(_isBoostPresent ? "CharacterPresent" : "Ad")}");
        RestartLevelTimer();
        _boostTimeRemaining.Value = IdleEventConstants.GetInt("boost_time_sec");
        _boostCountdown.Start(1, () =>
        {
            if (--_boostTimeRemaining.Value < 1) EndBoostTime();
        });
    }

    /// <summary>Ends boost time, and sends its companion away even if they have only just joined. Other states aren't affected.</summary>
    void EndBoostTime()
    {
        _boostCountdown.Stop();
        if (!IsBoosting) return;
        SetState(EndBoostTimeEffect, Companion, says: IdleCourseUtility.GetBoostEndLine(MainCharacterId, Companion));
        RestartLevelTimer();
    }
}
