using System.Globalization;
using Shared.Utility;
using static Ostra.IdleCharacterState;

namespace Ostra.Stores;

// Who rides along. Companions join for a while, bring a present or boost the ride; the screen acts each state out and says when it is done.
partial class IdleEventModel
{
    static readonly IdleCharacterState[] Told = [StartStopBikeForStageEvent, StopBikeForStageEvent, WaitSubCharacterForPresentItem, Exit,
        StartStopBikeWash, StopBikeWash];

    readonly ReactiveProperty<IdleCharacterStateDto> _characterState = new(new(None));
    readonly ReactiveProperty<int> _boostTimeRemaining = new();
    readonly ReactiveProperty<bool> _canWatchForBoost = new();
    readonly IntervalTimer _boostCountdown = new();
    readonly OneShotTimer _entrance = new();

    /// <summary>A film was watched for it; it counts when boost time begins.</summary>
    bool _isBoostPending;
    /// <summary>Brought as a present, not for a film.</summary>
    bool _isBoostPresent;
    int _pooledPoints;

    public ReadOnlyReactiveProperty<IdleCharacterStateDto> CharacterState => _characterState;
    public ReadOnlyReactiveProperty<int> BoostTimeRemaining => _boostTimeRemaining;

    /// <summary>Not when one is on its way already, or the bike has other things to do.</summary>
    public ReadOnlyReactiveProperty<bool> CanWatchForBoost => _canWatchForBoost;
    public int BoostAdsLeftToday => PlayerIdle is { } player
        ? Math.Max(0, IdleEventConstants.GetInt("boost_time_add_reward_daily_max_count") - BoostAdsToday(player)) : 0;

    static int BoostAdsToday(PlayerIdleRecord player) =>
        DailyCount.Today(player.WatchMovieRewardBoostTimeCount, player.WatchMovieRewardBoostTimeCountLastDate);

    /// <summary>The template of who drives, and whether they have yet to come in.</summary>
    public Signal<(string Name, bool ComesIn)> OnMainCharacterSet { get; } = new();
    /// <summary>The template of who joins, and whether they have a bike of their own.</summary>
    public Signal<(string Name, bool HasBike)> OnSubCharacterSet { get; } = new();

    public int MainCharacterId =>
        EventMaster is not { } master ? 0 : CourseType == IdleContentKind.Limited ? master.LimitedStageBikeCharacterId
        : master.NormalStageBikeCharacterId;
    int Companion => _characterState.Value.SubBikeCharacterId;
    IReadOnlyList<int> MainCharacters => [EventMaster!.NormalStageBikeCharacterId, EventMaster.LimitedStageBikeCharacterId];
    static int CarCharacterId => IdleEventConstants.GetInt("car_character_id");

    void SetState(IdleCharacterState state, int companion = 0, IdleCourseDto? course = null, (string Line, string Voice) says = default,
        IdleRewardBalloonDto? present = null)
    {
        if (Told.Contains(state)) ActionLog.Send(ActionLogType.ChangeCharacterState, $"{EventId},{_characterState.Value.State},{state}");
        _characterState.Value = new(state, companion, course, says.Line ?? "", says.Voice ?? "", present);
        ShowBoostOffer();
    }

    void SetCharacterState(IdleCharacterState state) => SetState(state, Companion);

    /// <summary>Where the bike stands, there is more to do than to see a companion off.</summary>
    void ResetCharacterState()
    {
        if (Level != IdleBikeSpeed.Stop) SetState(None);
    }

    void ShowBoostOffer() => _canWatchForBoost.Value = !_isBoostPending && BoostAdsLeftToday > 0
        && _characterState.Value.State is None or EnterMainCharacterStart or EnterSubCharacterForPresentItem or WaitSubCharacterForPresentItem;

    // The player comes

    /// <summary>Everything that has happened meanwhile is booked here; the screen tells of it later.</summary>
    public void EnterTopScreen(IIdleEventScreen screen)
    {
        if (PlayerIdle is not { } player || _ride is not { } ride) return;
        _screen = screen;
        _tapsSince = 0;
        _taps = 0;
        var (now, clear) = (TimeUtility.NowSeconds, (IdleClearType)player.LastClearType);
        _pooledPoints = player.IsShowOpening ? CatchUp(now) : 0;
        RecoverSpeedUpStock(now);
        var comesIn = MustShowSequenceFirst(clear);
        OnMainCharacterSet.Publish((IdleBikeCharacterAPI.GetBikeCharacterName(MainCharacterId), comesIn));

        var status = ride.StatusAt(now, withWayMeanwhile: false);
        // A companion who is still there stays, unless the bike has come to a halt or to another road. Nobody takes their present home again.
        if (comesIn || status is EventBannerBadge.Stop or EventBannerBadge.Story or EventBannerBadge.Boss) AcquirePresent(mayBoost: false);
        if (status is EventBannerBadge.Stop or EventBannerBadge.Story
            || !(IsBoosting || _characterState.Value.State is EnterSubCharacterForPresentItem or WaitSubCharacterForPresentItem))
        {
            // Nobody is there any more who could leave when it is over.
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
        const float Entrance = 1;
        if (_ride is not { } ride) return;
        if (comesIn)
        {
            SetState(EnterMainCharacterStart);
            SetLevel(IdleBikeSpeed.Default, IdleSpeedChange.None);
            _entrance.Start(Entrance, () =>
            {
                DriveStarted.Publish();
                if (_characterState.Value.State == EnterMainCharacterStart) SetState(None);
            });
            IsDriving = true;
            return;
        }
        switch (ride.StatusAt(TimeUtility.NowSeconds, withWayMeanwhile: false))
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

    /// <summary>Whoever rode along when the player left takes their place again.</summary>
    void BringBack()
    {
        var (state, companion) = (_characterState.Value.State, Companion);
        if (companion == 0) return;
        // The screen is new and has seen nothing of it.
        SetState(None);
        Join(companion, state switch
        {
            EnterSubCharacterForBoostTimeFromPresent or StartBoostTimeEffect => EnterSubCharacterForBoostTimeFromAd,
            WaitSubCharacterForPresentItem => EnterSubCharacterForPresentItem,
            _ => state,
        });
    }

    /// <summary>The screen puts them on their bike, and they do what they came for.</summary>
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
        // Who was promised comes first.
        if (_isBoostPending) BringBoost();
        else if (_ride!.MeetsSomebody(IdleEventConstants.GetFloat("lottery_present_item_sub_character_mileage")) && _characterState.Value.IsIdle
            && _ride.Next.Mileage - _ride.Mileage > IdleEventConstants.GetFloat("not_lottery_present_item_sub_character_mileage")) EncounterSubCharacter();
    }

    void EncounterSubCharacter()
    {
        if (IdleCourseUtility.DrawSubCharacter([.. MainCharacters]) is not { } met
            || !Join(met.BikeCharacterId, EnterSubCharacterForPresentItem)) return;
        PlayerMissionAPI.AddProgressByKey(met.BikeCharacterId == CarCharacterId ? MissionKeys.IdleSideRareCharaEncount
            : MissionKeys.IdleSideNormalCharaEncount);
        ActionLog.Send(ActionLogType.EncounterSubCharacter, $"{EventId}");
    }

    /// <param name="mayBoost">There is time to ride on with the companion. Otherwise also who has only just come hands it over.</param>
    void AcquirePresent(bool mayBoost = true)
    {
        var companion = Companion;
        if (_characterState.Value.State != WaitSubCharacterForPresentItem
            && (mayBoost || _characterState.Value.State != EnterSubCharacterForPresentItem)) return;
        if (IdleBikeAPI.GetBike(companion) is not { } entry || IdleCourseUtility.DrawPresentReward(entry, mayBoost) is not { } drawn)
        {
            SetState(ExitSubCharacterFromPresentItem, companion);
            return;
        }
        // Points and fuel are good for this ride only.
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

    /// <summary>The gift box needs no backend.</summary>
    static void SendPresentToGiftBox(IdleRewardBalloonDto present)
    {
        var (item, name) = (present.Item, IdleBikeCharacterAPI.GetBikeCharacter(present.BalloonKind)?.CharacterCategory ?? "");
        GiftBoxStore.Put([new(item, new(RewardRoute.IdleSubCharacterPresent, [present.ItemPoolSetId, present.TargetId]),
            LocalizedText.Format("idle-store-send-sub-character-present-to-box-reward-description", name), present.ServerValidateId,
            RewardKeyFactory.ForIdleSubCharacterPresent(present.ItemPoolSetId, present.TargetId, item))]);
    }

    // Boost time

    /// <summary>From the moment its companion is on the way.</summary>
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

    /// <summary>As soon as there is room on the road: who waits with a present hands it over and makes way.</summary>
    void BringBoost()
    {
        AcquirePresent(mayBoost: false);
        if (!_characterState.Value.IsIdle || IdleCourseUtility.DrawSubCharacter([.. MainCharacters, CarCharacterId]) is not { } booster)
            return;
        Join(booster.BikeCharacterId, EnterSubCharacterForBoostTimeFromAd);
    }

    /// <summary>Not before: a stop may come in between, and then somebody else comes after it.</summary>
    void CountBoostFilm()
    {
        _isBoostPending = false;
        IdleAPI.SetMovieBoostCount(PlayerIdle, BoostAdsToday(PlayerIdle!) + 1);
        Analytics.IdleBoostTimeWatchAds(EventId);
    }

    /// <summary>Whoever has come says so first.</summary>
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
        if (_isBoostPending && !_isBoostPresent) CountBoostFilm();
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

    /// <summary>Whoever has only just come turns back, too. Nothing else that goes on is disturbed.</summary>
    void EndBoostTime()
    {
        _boostCountdown.Stop();
        if (!IsBoosting) return;
        SetState(EndBoostTimeEffect, Companion, says: IdleCourseUtility.GetBoostEndLine(MainCharacterId, Companion));
        RestartLevelTimer();
    }
}
