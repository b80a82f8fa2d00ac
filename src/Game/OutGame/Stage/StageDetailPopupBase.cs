using Ostra.InGame;
using Ostra.InGame.Define.Parameter;
using Ostra.OutGame.Deck;
using Ostra.OutGame.Header;
using Ostra.OutGame.TeamRank;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Stage;

/// <summary>
/// The details of a stage before it is played: its enemies, its rewards, and the player's
/// deck. The code that opened the popup starts the stage when the yes button is tapped.
/// </summary>
public abstract partial class StageDetailPopupBase : BasePopup
{
    Text _title = null!, _highScoreText = null!, _recommendPowerText = null!, _conditionText = null!;
    StageDetailEnemyAreaView _enemyAreaView = null!;
    Node _highScoreView = null!;
    Image _stageBackGround = null!, _clearRank = null!;
    Place _pieceParent = null!;
    Text _currentStaminaCountText = null!, _afterStaminaCountText = null!, _staminaIntervalText = null!;
    Node _staminaCountArrow = null!, _staminaIntervalObj = null!;
    Color _staminaColor, _staminaLackColor, _staminaTrainingBoostColor;
    StageDetailDeckSlideBoxAreaView _deckSlideBoxAreaView = null!;
    CommonButton _rewardListButton = null!, _yesButton = null!, _skipButton = null!;
    CommonTextButton _recommendDeckButton = null!, _editDeckButton = null!, _closeButton = null!;
    Text _skipDescription = null!, _skipTicketAmount = null!;
    Node _skipConditionBalloon = null!;
    readonly List<Node> _pieces = [];
    StageParameter _parameter = StageParameter.None;
    IReadOnlyList<StageRewardDto> _rewards = [];
    int _staminaViewMaxCount;

    public CommonButton YesButton => _yesButton;
    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    protected StageKey Stage { get; private set; }

    /// <summary>The stamina that one game costs.</summary>
    protected virtual int StaminaCost => 1;

    protected abstract void AskAbout(IEnemyParameter enemy);

    /// <param name="conditions">The conditions that a deck for this stage has to meet.</param>
    /// <param name="isGuided">Whether this is a tutorial stage, where nothing is said about skipping.</param>
    protected void Setup(StageKey stage, StageParameter parameter, StageDetailHeaderDto header, string title, int stamina,
        IReadOnlyList<StageRewardDto> rewards, IReadOnlyList<LimitDetailEntity> conditions, bool isGuided = false)
    {
        Fill(stage, parameter, header, title, rewards, isGuided);
        _deckSlideBoxAreaView.CouriersChanged.Subscribe(OnCouriersChanged).AddTo(this);
        _deckSlideBoxAreaView.Setup(stage, conditions, header.StageDetailId, parameter.RecommendPower);
        BindEnemies();
        BindButtons();
        BindDeck(header, conditions);
        BindSkip();
        BindStamina(stamina);
        Show();
    }

    /// <summary>May be called again for another level of the stage.</summary>
    protected void Fill(StageKey stage, StageParameter parameter, StageDetailHeaderDto header, string title,
        IReadOnlyList<StageRewardDto> rewards, bool isGuided = false)
    {
        var enemies = _parameter.Enemies;
        Stage = stage;
        _parameter = parameter;
        _rewards = rewards;
        _title.Value = title;
        ShowRide(parameter, header);
        ShowSkip(header, isGuided);
        var areSameEnemies = parameter.Enemies.Select(FigureOf).SequenceEqual(enemies.Select(FigureOf));
        if (!areSameEnemies) ShowEnemies(parameter.Enemies);
        ShowRewards(rewards);

        static (int, EnemyKind) FigureOf(IEnemyParameter enemy) => (enemy.CharacterUniqId, enemy.Type);
    }

    /// <summary>Updates the decks for another level of the same stage.</summary>
    protected void ShowTeamFor(StageKey stage, StageParameter parameter) => _deckSlideBoxAreaView.ChangeLevel(stage.Level, parameter.RecommendPower);

    void ShowRide(StageParameter stage, StageDetailHeaderDto header)
    {
        _highScoreText.Value = $"{header.HighScore:#,0}";
        _highScoreView.Active = header.HighScore > 0;
        _recommendPowerText.Value = stage.RecommendPower < 0 ? "???" : $"{stage.RecommendPower:#,0}";
        _conditionText.Value = stage.Type switch
        {
            StageBattleKind.Boss => CommonTexts.GetText("BossWinCondition"),
            StageBattleKind.Normal => CommonTexts.GetText("NormalWinCondition"),
            _ => "",
        };
        _stageBackGround.Sprite = ResourceLoader.LoadEnemyBackgroundSprite(Stage);
        _clearRank.Enabled = header.BestRank != ScoreRank.None;
        if (_clearRank.Enabled) _clearRank.Sprite = ResourceLoader.LoadStageRankSprite($"{header.BestRank}");
        foreach (var piece in _pieces) piece.Destroy();
        _pieces.Clear();
        foreach (var color in stage.PieceAppearanceWeights.Where(piece => piece.Weight != 0)
            .Select(piece => piece.PieceData.Color).Distinct())
        {
            if (ResourceLoader.LoadMapPieceImageTemplate()?.Create(_pieceParent.Node).Get<Image>() is not { } icon) continue;
            icon.Sprite = ResourceLoader.LoadPieceOutlineIcon(color);
            _pieces.Add(icon.Node);
        }
    }

    void ShowSkip(StageDetailHeaderDto header, bool isGuided)
    {
        var canSkip = header.BestRank == ScoreRank.S;
        _skipDescription.Node.Active = !header.CanSkip && !isGuided;
        if (_skipDescription.Node.Active) _skipDescription.Value = LocalizedText.Get("stage-detail-popup-not-skip-description");
        _skipButton.Node.Active = header.CanSkip;
        _skipConditionBalloon.Active = header.CanSkip && !canSkip;
        _skipButton.SetInteractable(canSkip);
        _skipTicketAmount.Value = $"{header.SkipTicketCount:N0}";
    }

    void ShowEnemies(IReadOnlyList<IEnemyParameter> enemies)
    {
        _enemyAreaView.Setup(enemies);
        foreach (var (index, enemy) in enemies.Index()) _enemyAreaView.SetEnemyCharacterView(enemy, index);
    }

    void BindEnemies()
    {
        foreach (var (index, button) in _enemyAreaView.Buttons.Index())
        {
            button.OnClickDefendChattering.Where(_ => index < _parameter.Enemies.Count)
                .Subscribe(_ => AskAbout(Described(_parameter.Enemies[index], _parameter.Enemies))).AddTo(this);
        }
    }

    /// <summary>Returns the enemy to describe. A boss's companion has the strength of the boss, but its own figure and skill.</summary>
    static IEnemyParameter Described(IEnemyParameter enemy, IReadOnlyList<IEnemyParameter> enemies)
    {
        if (enemy is not BossSubEnemyParameter sub || enemies[0] is not BossEnemyParameter boss) return enemy;
        return boss with { CharacterUniqId = sub.CharacterUniqId, SkillId = sub.SkillId, Type = EnemyKind.BossBig };
    }

    void BindButtons()
    {
        _rewardListButton.WhenTapped(() => ShowRewardList(_rewards));
        _yesButton.WhenTapped(() => EventBus.Instance.Publish(new SelectUseDeckAction(_deckSlideBoxAreaView.DeckId)), SoundCatalogue.Se.Puzzlestart);
        _closeButton.Setup("", SoundCatalogue.Se.Close);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
    }

    /// <summary>Called when the couriers of the selected deck change.</summary>
    protected virtual void OnCouriersChanged(IReadOnlyList<int> couriers) { }

    protected virtual void ShowRewardList(IReadOnlyList<StageRewardDto> rewards) =>
        AppServices.PopupProvider.Provide<RewardListPopup>().Setup(rewards);

    // Skipping

    void BindSkip()
    {
        _skipButton.WhenTapped(AskForSkip);
        StageSkipStore.Instance.SkipTicketCount.Skip(1).Subscribe(count => _skipTicketAmount.Value = $"{count:N0}").AddTo(this);
        StageSkipStore.Instance.SkipResult.Subscribe(result =>
        {
            var popup = AppServices.PopupProvider.Provide<SkipClockResultPopup>();
            popup.Setup(result);
            popup.OnClose.Take(1).Subscribe(_ => OnSkipped()).AddTo(this);
        }).AddTo(this);
    }

    /// <summary>Asks how often to skip the stage. The deck that is shown is selected first, as missions count its couriers, like in a game.</summary>
    protected virtual void AskForSkip()
    {
        EventBus.Instance.Publish(new SelectUseDeckAction(_deckSlideBoxAreaView.DeckId));
        AppServices.PopupProvider.Provide<SkipClockConfirmPopup>().Setup(Completed(new(
            Stage, _parameter.RankScoreS, CommonConstants.GetInt("skip_stage_ticket_cost", 3), StaminaCost,
            StaminaStore.Instance.Stamina.CurrentValue, StageSkipStore.Instance.SkipTicketCount.CurrentValue)));
    }

    /// <summary>Adds what else limits the number of skips.</summary>
    protected virtual SkipClockConfirmDto Completed(SkipClockConfirmDto question) => question;

    /// <summary>Called after the player has seen what skipping has brought.</summary>
    protected virtual void OnSkipped() { }

    // Stamina

    void BindStamina(int stamina)
    {
        _staminaViewMaxCount = CommonConstants.GetInt("stamina_view_max_count");
        ShowStamina(stamina);
        StageGate.ShowPrice(StaminaStore.Instance.Stamina, this, ShowStamina);
        StaminaStore.Instance.RecoveryRemainingSeconds.Subscribe(seconds =>
        {
            _staminaIntervalObj.Active = seconds > 0 && StaminaStore.Instance.Stamina.CurrentValue < StaminaCost;
            _staminaIntervalText.Value = HeaderView.FormatInterval(seconds);
        }).AddTo(this);
    }

    /// <summary>Shows the stamina now and after the game.</summary>
    void ShowStamina(int stamina)
    {
        var after = stamina - StaminaCost;
        var isFree = StaminaCost == 0;
        Show(_currentStaminaCountText, stamina, stamina < 1 ? _staminaLackColor : _staminaColor);
        _staminaCountArrow.Active = _afterStaminaCountText.Node.Active = after >= 0;
        var paidColor = after == 0 ? _staminaLackColor : _staminaColor;
        Show(_afterStaminaCountText, after, isFree ? _staminaTrainingBoostColor : paidColor);

        void Show(Text text, int count, Color color)
        {
            text.Value = count > _staminaViewMaxCount ? $"{_staminaViewMaxCount}+" : $"{count}";
            text.Color = color;
        }
    }

    // The deck

    void BindDeck(StageDetailHeaderDto header, IReadOnlyList<LimitDetailEntity> conditions)
    {
        _recommendDeckButton.WhenTapped(() => Notices.Ask(PopupTexts.Confirm, CommonTexts.GetText("deck_recommend_popup_desc"),
            () => Node.Run(() => ApplyRecommendDeck(conditions)), sound: SoundCatalogue.Se.Collect));
        _editDeckButton.Setup("", SoundCatalogue.Se.Pop);
        _editDeckButton.WhenTapped(() =>
            StageDeckRoute.Edit(_deckSlideBoxAreaView.DeckId, conditions, new(header.StageId, Stage.Level, header.StageDetailId, conditions.Count > 0)));
    }

    async Task ApplyRecommendDeck(IReadOnlyList<LimitDetailEntity> conditions)
    {
        var bus = EventBus.Instance;
        bus.Publish(new RecommendDeckAction(_deckSlideBoxAreaView.DeckId, conditions));
        if (DeckEditView.TellRefusal(DeckStore.Instance)) return;
        bus.Publish(new ApplyDeckEditAction());
        bus.Publish(new ValidateDecksAction());
        if (DeckEditView.TellRefusal(DeckStore.Instance)) return;
        // A new team rank is shown here for stages of the home map. Otherwise it waits until the player is back on that map.
        using (DeckStore.Instance.RankUpResult.Subscribe(TeamRankPopup.ShowRankUp))
            await bus.PublishAsync(new SaveDecksAction(ProcessRankUp: Stage.Type == StageType.Normal), Node.Life);
    }
}
