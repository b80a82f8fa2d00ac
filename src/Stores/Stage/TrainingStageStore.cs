using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The training grounds: stages by kind, with a limited number of challenges a day. Boosts and passes give more challenges and rewards.</summary>
public sealed class TrainingStageStore : LazySingleton<TrainingStageStore>, IStore
{
    readonly ReactiveProperty<TrainingBoostDTO> _dropState = new(new(TrainingBoostKind.None, 1));
    readonly ReactiveProperty<bool> _isInteractive = new(true);
    readonly ReactiveProperty<IReadOnlyDictionary<TrainingStageKind, TrainingCategoryDTO>> _categories =
        new(new Dictionary<TrainingStageKind, TrainingCategoryDTO>());
    SkillColor _selectedDirectory;

    public ReadOnlyReactiveProperty<IReadOnlyDictionary<TrainingStageKind, TrainingCategoryDTO>> Categories => _categories;
    public TrainingStageKind SelectedType { get; private set; }
    public SkillColor SelectedDirectory => _selectedDirectory;
    public TrainingStageDetailDTO? SelectedStage { get; private set; }

    /// <summary>Daily challenges that the platinum pass adds.</summary>
    public int PlatinumChallengeBonus { get; private set; }
    public ReadOnlyReactiveProperty<TrainingBoostDTO> DropState => _dropState;

    /// <summary>Whether the start button in a stage's details is enabled.</summary>
    public ReadOnlyReactiveProperty<bool> IsInteractive => _isInteractive;

    /// <summary>The pack that contains the boost, to be opened in the shop.</summary>
    public int BoostPackId { get; private set; }

    /// <summary>The player has a challenge left. The stage is null if this was only checked again.</summary>
    public Signal<TrainingStageDetailDTO?> ChallengeReady { get; } = new();
    public Signal<(ChallengeRecoveryDTO Recovery, TrainingStageDetailDTO? Stage)> RecoveryRequested { get; } = new();
    public Signal<TrainingStageDetailDTO?> RecoveryDone { get; } = new();
    public Signal<TrainingStageDetail> StageDetail { get; } = new();
    public Signal<StageEnemyDto> SkillDetail { get; } = new();
    public Signal<(TrainingStageKind Type, SkillColor Directory)> SelectionRestored { get; } = new();
    public Signal<string> LimitCaution { get; } = new();
    public Signal<StageDetailHeaderDto> StartRequested { get; } = new();
    public Signal<bool> BoostPackOnSale { get; } = new();

    public void Initialize(bool keepsSelection = false)
    {
        if (!keepsSelection) SelectedType = TrainingStageKind.None;
        CheckBoosts();
        Rebuild();
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<SelectTrainingStageAction>(OnSelect);
        bus.Register<ShowTrainingStageDetailAction>(OnShowDetail);
        bus.Register<RecoverTrainingChallengeAction>(OnRecover);
        bus.Register<CheckTrainingStageLimitAction>(OnCheckLimit);
        bus.Register<StartTrainingStageAction>(OnStart);
        bus.Register<RecheckTrainingChallengeAction>(_ => CheckChallenge(null));
        bus.Register<ShowTrainingSkillDetailAction>(action => SkillDetail.Publish(StageEnemyDetails.Of(action.Source)));
        bus.Register<ClearTrainingSelectionAction>(_ => SelectedType = TrainingStageKind.None);
        bus.Register<ApplyVipPassStateAction>(OnApplyVipPass);
        // No screen publishes this action at present.
        bus.Register<AddTrainingChallengeCountAction>(action => AddChallenges(SelectedType, action.Count));
    }

    // Passes and boosts

    void OnApplyVipPass(ApplyVipPassStateAction action)
    {
        Apply(action.VipState);
        if (action.Refresh) Rebuild();
    }

    /// <summary>Updates the effects of boosts and passes, because they may have ended.</summary>
    public void CheckBoosts() => Apply(new(new VipPassBenefits()));

    void Apply(VipPassStatusDto vip)
    {
        PlatinumChallengeBonus = vip.Benefits.IncreaseTrainingPlayableCount;
        var hasPlatinum = vip.Benefits.EnableTrainingDropUpTriple
            && (vip.Benefits.PlatinumIapEntry.IsActive || vip.Benefits.PlatinumOutsideEntry.IsActive);
        _dropState.Value = (StatusAPI.GetIsTrainingBoost(), hasPlatinum) switch
        {
            (true, true) =>
                new(TrainingBoostKind.TrainingBoostAndPlatinumVipPass,
                    CommonConstants.GetInt("training_stage_drop_type_training_boost_and_platinum_vip_pass")),
            (true, false) => new(TrainingBoostKind.TrainingBoost, CommonConstants.GetInt("training_stage_drop_type_training_boost")),
            (false, true) => new(TrainingBoostKind.PlatinumVipPass, CommonConstants.GetInt("training_stage_drop_type_platinum_vip_pass")),
            _ => new(TrainingBoostKind.None, 1),
        };
    }

    int ExtraChallenges => _dropState.Value.Kind switch
    {
        TrainingBoostKind.TrainingBoost => BoostChallenges,
        TrainingBoostKind.PlatinumVipPass => PlatinumChallengeBonus,
        TrainingBoostKind.TrainingBoostAndPlatinumVipPass => BoostChallenges + PlatinumChallengeBonus,
        _ => 0,
    };

    static int BoostChallenges => CommonConstants.GetInt("add_training_boost_challenge_count");

    // The lists

    public void Rebuild()
    {
        ResetChallengesIfDue();
        var categories = new Dictionary<TrainingStageKind, TrainingCategoryDTO>();
        var hasParts = SkillDeckPartMasterAPI.IsSkillDeckReleased(SkillDeckStore.OnlyDeckId);
        foreach (var row in TrainingStageMasterAPI.GetOpenTrainingStageTypes())
        {
            var isKnown = Enum.TryParse(row.TrainingStageType, out TrainingStageKind type);
            if (!isKnown || !categories.TryAdd(type, BuildCategory(type, row, hasParts)))
                Log.Error($"unknown or duplicate kind of training: {row.TrainingStageType}");
        }
        _categories.Value = categories;
        BoostPackId = ShopPackMasterAPI.GetCurrencyPackId();
        BoostPackOnSale.Publish(ShopPackMasterAPI.HasCurrencyPackOnSale());
        _isInteractive.Value = true;
        SelectionRestored.Publish((SelectedType, _selectedDirectory));
    }

    void ResetChallengesIfDue()
    {
        if (!DateAPI.IsChallengeRecoveryDue()) return;
        RecordStore.Instance.InTransaction(() =>
        {
            TrainingStageAPI.ResetAll();
            DateAPI.StampChallengeRecovery();
        });
        foreach (var type in _categories.Value.Keys) UpdateRemaining(type);
    }

    TrainingCategoryDTO BuildCategory(TrainingStageKind type, TrainingStageBaseEntity row, bool hasParts)
    {
        var rows = TrainingStageMasterAPI.GetTrainingStagesOfType(type);
        // The lowest level of each directory is open from the beginning.
        foreach (var directory in rows.GroupBy(stage => stage.TrainingStageDirectoryType))
            TrainingStageDetailAPI.Unlock(directory.MinBy(stage => stage.Level)!.TrainingStageDetailId);
        List<TrainingStageDetailDTO> stages = [.. rows.Select(stage => BuildStage(type, stage))];
        var title = stages.Count == 0 ? "" : TrainingStageDetailDTO.TypeTitleText(type);
        var bonus = stages.LastOrDefault()?.BonusText ?? "";
        var isForParts = type is TrainingStageKind.SkillDeckParts or TrainingStageKind.PartsExpUp;
        var category = new TrainingCategoryDTO(type, title, ExtraChallenges + row.PlayLimitCount, stages.Exists(stage => stage.HasBonus),
            bonus, stages, _dropState.Value.Kind, isForParts && hasParts);
        category.UpdateRemaining(TrainingStageAPI.GetOrCreate(type).ChallengeCount);
        return category;
    }

    TrainingStageDetailDTO BuildStage(TrainingStageKind type, TrainingStageDetailEntity row)
    {
        var played = TrainingStageDetailAPI.Get(row.TrainingStageDetailId);
        var directory = Enum.TryParse(row.TrainingStageDirectoryType, out SkillColor color) ? color : SkillColor.None;
        var bonus = _dropState.Value.Kind switch
        {
            TrainingBoostKind.None => StageRewardMasterAPI.GetTrainingStageRewardBonus(type, directory)?.BalloonText ?? "",
            TrainingBoostKind.TrainingBoostAndPlatinumVipPass => CommonTexts.GetText("training_stage_balloon_drop_four_times"),
            _ => CommonTexts.GetText("training_stage_balloon_drop_three_times"),
        };
        return new(StageType: type, SkillColor: directory, StageId: row.TrainingStageDetailId,
            LockState: (StageState)(played?.StageState ?? 0), Rank: (InGame.ScoreRank)(played?.ClearRank ?? 0), Level: row.Level,
            RecommendPower: row.RecommendPower, HighScore: played?.Score ?? 0, HasBonus: bonus != "", BonusText: bonus,
            IsNew: played?.IsNew ?? true, StageLimitId: row.LimitPatternId,
            Conditions: StageLimitPatternAPI.GetLimitDetails(row.LimitPatternId));
    }

    // Challenges

    /// <summary>Updates boosts and challenges. The screen may have been open since yesterday.</summary>
    public void CheckDay()
    {
        CheckBoosts();
        ResetChallengesIfDue();
    }

    void OnSelect(SelectTrainingStageAction action)
    {
        SelectedStage = action.Stage;
        SelectedType = action.Stage.StageType;
        _selectedDirectory = action.Stage.SkillColor;
        CheckChallenge(action.Stage);
    }

    void CheckChallenge(TrainingStageDetailDTO? stage)
    {
        if (SelectedType == TrainingStageKind.None || TrainingStageMasterAPI.GetTrainingStageType(SelectedType) is not { } type) return;
        CheckDay();
        var used = TrainingStageAPI.GetOrCreate(SelectedType);
        if (used.ChallengeCount < type.PlayLimitCount + ExtraChallenges) ChallengeReady.Publish(stage);
        else
            RecoveryRequested.Publish((new(SelectedType, used.CoinChallengeCount, used.MovieChallengeCount, type.PlayLimitCoinCount,
                type.PlayLimitMovieCount), stage));
    }

    void OnRecover(RecoverTrainingChallengeAction action)
    {
        var type = action.Stage?.StageType ?? SelectedType;
        if (type == TrainingStageKind.None) return;
        Recover(type, action.Kind);
        RecoveryDone.Publish(SelectedStage);
    }

    internal void Recover(TrainingStageKind type, ChallengeRecoveryMethod method)
    {
        if (method == ChallengeRecoveryMethod.Coin) TrainingStageAPI.ConvertChallengeToCoin(type);
        else TrainingStageAPI.ConvertChallengeToMovie(type);
        UpdateRemaining(type);
    }

    /// <summary>Whether the player can get another challenge. It would be of no use while all of today's are left.</summary>
    internal bool CanRecover(TrainingStageKind type)
    {
        ResetChallengesIfDue();
        return TrainingStageAPI.GetOrCreate(type).ChallengeCount > 0;
    }

    void OnStart(StartTrainingStageAction action)
    {
        AddChallenges(TypeOf(action.StageId), 1);
        TrainingStageDetailAPI.SetNew(action.StageId, false);
    }

    TrainingStageKind TypeOf(int stageId) =>
        Enum.TryParse(TrainingStageMasterAPI.GetAnyTrainingStage(stageId)?.TrainingStageType, out TrainingStageKind type) ? type
        : SelectedType;

    public void AddChallenges(TrainingStageKind type, int count)
    {
        if (type == TrainingStageKind.None) return;
        CheckDay();
        TrainingStageAPI.UseChallenge(type, count);
        UpdateRemaining(type);
    }

    void UpdateRemaining(TrainingStageKind type)
    {
        if (_categories.Value.TryGetValue(type, out var category))
            category.UpdateRemaining(TrainingStageAPI.GetOrCreate(type).ChallengeCount);
    }

    // Details

    void OnCheckLimit(CheckTrainingStageLimitAction action)
    {
        var isAccepted = StageLimitPatternAPI.IsSatisfiedByCurrentDeck(action.Stage.StageLimitId);
        // An accepted team is about to start, so prevent a second tap. Without stamina, the player
        // has to be able to tap again, except with a boost or pass, when no stamina is needed.
        _isInteractive.Value = !isAccepted || StatusAPI.GetStaminaCount() == 0 && _dropState.Value.Kind == TrainingBoostKind.None;
        if (isAccepted) StartRequested.Publish(action.StageDetailInfo);
        else
            LimitCaution.Publish($"{CommonTexts.GetText("stage_limit_caution_header")}\n"
                + StageLimitPatternAPI.BuildDescription(action.Stage.StageLimitId, showAll: false));
    }

    void OnShowDetail(ShowTrainingStageDetailAction action)
    {
        var stage = action.Stage;
        var id = action.Stage.StageId;
        var played = TrainingStageDetailAPI.Get(id);
        var kinds = StageRewardLines.KindsLeft(played?.ClearCount ?? 0, played is { IsReceiveSRankReward: true }, withTerm: true);
        StageDetail.Publish(new(
            StageMasterAPI.BuildTrainingStageParameter(id), stage, stage.DirectoryTitle, stage.LevelText,
            StaminaStore.Instance.Stamina.CurrentValue,
            StageRewardLines.Preview(kinds, kind => StageRewardMasterAPI.GetTrainingStageRewards(id, kind)),
            NumberText.OrZero(TrainingStageMasterAPI.GetAnyTrainingStage(id)?.StageDetailId),
            StageExceptionMasterAPI.IsSkipTarget(StageType.Training, id), ItemInventoryAPI.GetAmount(ItemType.SkipTicket)));
    }
}
