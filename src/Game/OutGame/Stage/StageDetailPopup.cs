using Ostra.InGame;
using Ostra.InGame.Define.Parameter;
using Ostra.OutGame.Deck;
using Ostra.OutGame.Header;
using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;

namespace Ostra.OutGame.Stage;

/// <summary>
/// A stage before it is played: who waits there, what it gives, with which deck one goes. Whoever opened it starts the stage on
/// the yes button.
/// </summary>
public sealed partial class StageDetailPopup : BasePopup
{
    const int TapGuard = 1000;

    Text _title = null!, _stageNumberBossLabel = null!, _stageNumberNormalLabel = null!, _highScoreText = null!, _recommendPowerText = null!, _conditionText = null!;
    StageDetailEnemyAreaView _enemyAreaView = null!;
    Node _bossTitle = null!, _normalTitle = null!, _tapGuardForTutorial = null!, _highScoreView = null!;
    Image _stageBackGround = null!, _clearRank = null!;
    Place _pieceParent = null!;
    Text _currentStaminaCountText = null!, _afterStaminaCountText = null!, _staminaIntervalText = null!;
    Node _staminaCountArrow = null!, _staminaIntervalObj = null!;
    Color _staminaColor, _staminaLackColor;
    StageDetailDeckSlideBoxAreaView _deckSlideBoxAreaView = null!;
    CommonButton _rewardListButton = null!, _yesButton = null!, _skipButton = null!;
    CommonTextButton _recommendDeckButton = null!, _editDeckButton = null!, _closeButton = null!;
    Text _skipDescription = null!, _skipTicketAmount = null!;
    Node _skipConditionBalloon = null!;
    int _staminaViewMaxCount;

    public CommonButton YesButton => _yesButton;
    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(StageParameter stage, StageDetailHeaderDto header, string title, int stamina, IReadOnlyList<StageRewardDto> rewards, bool isTutorial)
    {
        ShowHeader(stage, header, title, isTutorial);
        ShowSkip(header, isTutorial);
        ShowEnemies(stage.Enemies);
        ShowRewards(rewards);
        _deckSlideBoxAreaView.Setup([], header.StageDetailId);
        BindButtons(header, rewards, stage.RankScoreS);
        BindStamina(stamina);
        Show();
    }

    void ShowHeader(StageParameter stage, StageDetailHeaderDto header, string title, bool isTutorial)
    {
        _title.Value = title;
        _stageNumberBossLabel.Value = _stageNumberNormalLabel.Value = header.StageLabel;
        _highScoreText.Value = $"{header.HighScore:#,0}";
        _highScoreView.Active = header.HighScore > 0;
        _recommendPowerText.Value = stage.RecommendPower < 0 ? "???" : $"{stage.RecommendPower:#,0}";
        (_bossTitle.Active, _normalTitle.Active, _tapGuardForTutorial.Active) = (header.IsBoss, !header.IsBoss, isTutorial);
        _conditionText.Value = stage.Type switch
        {
            StageBattleKind.Boss => CommonTexts.GetText("BossWinCondition"),
            StageBattleKind.Normal => CommonTexts.GetText("NormalWinCondition"),
            _ => "",
        };
        _stageBackGround.Sprite = ResourceLoader.LoadEnemyBackgroundSprite(header.StageId, StageType.Normal);
        _clearRank.Enabled = header.BestRank != ScoreRank.None;
        if (_clearRank.Enabled) _clearRank.Sprite = ResourceLoader.LoadStageRankSprite($"{header.BestRank}");
        foreach (var piece in stage.PieceAppearanceWeights.Where(piece => piece.Weight != 0))
            if (ResourceLoader.LoadMapPieceImageTemplate()?.Create(_pieceParent.Node).Get<Image>() is { } icon)
                icon.Sprite = ResourceLoader.LoadPieceOutlineIcon(piece.PieceData.Color);
    }

    void ShowSkip(StageDetailHeaderDto header, bool isTutorial)
    {
        var canSkip = header.BestRank == ScoreRank.S;
        _skipDescription.Node.Active = !header.ShowsPlayCount && !isTutorial;
        if (_skipDescription.Node.Active) _skipDescription.Value = LocalizedText.Get("stage-detail-popup-not-skip-description");
        _skipButton.Node.Active = header.ShowsPlayCount;
        _skipConditionBalloon.Active = header.ShowsPlayCount && !canSkip;
        _skipButton.SetInteractable(canSkip);
        _skipTicketAmount.Value = $"{header.PlayCount}";
    }

    void ShowEnemies(IReadOnlyList<IEnemyParameter> enemies)
    {
        _enemyAreaView.Setup(enemies);
        foreach (var (button, (index, enemy)) in _enemyAreaView.Buttons.Zip(enemies.Index()))
        {
            _enemyAreaView.SetEnemyCharacterView(enemy, index);
            button.Setup("", TapGuard);
            button.OnClickDefendChattering.Subscribe(_ => EventBus.Instance.Publish(new ShowMapSkillDetailAction(Described(enemy, enemies)))).AddTo(this);
        }
    }

    /// <summary>The one at a boss's side shares its strength.</summary>
    static IEnemyParameter Described(IEnemyParameter enemy, IReadOnlyList<IEnemyParameter> enemies) => enemy is BossSubEnemyParameter sub && enemies[0] is BossEnemyParameter boss
        ? boss with { CharacterUniqId = sub.CharacterUniqId, SkillId = sub.SkillId, Type = EnemyKind.BossBig } : enemy;

    void BindButtons(StageDetailHeaderDto header, IReadOnlyList<StageRewardDto> rewards, long rankSScore)
    {
        _rewardListButton.Setup("", TapGuard);
        _rewardListButton.OnClickDefendChattering.Subscribe(_ => AppServices.PopupProvider.Provide<RewardListPopup>(PopupPaths.RewardListPopup).Setup(rewards)).AddTo(this);
        _recommendDeckButton.Setup("", "", TapGuard);
        _recommendDeckButton.OnClickDefendChattering.Subscribe(_ => SetRecommendDeck()).AddTo(this);
        _editDeckButton.Setup("", SoundCatalogue.Se.Pop, TapGuard);
        _editDeckButton.OnClickDefendChattering.Subscribe(_ => StageDeckRoute.Edit(
            SceneNames.OutGameMap, _deckSlideBoxAreaView.DeckId, [], new(header.StageId, 0, header.StageDetailId, false))).AddTo(this);
        _yesButton.Setup(SoundCatalogue.Se.Puzzlestart, TapGuard);
        _yesButton.OnClickDefendChattering.Subscribe(_ => EventBus.Instance.Publish(new SelectUseDeckAction(_deckSlideBoxAreaView.DeckId))).AddTo(this);
        _closeButton.Setup("", SoundCatalogue.Se.Close, TapGuard);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        _skipButton.Setup("", TapGuard);
        _skipButton.OnClickDefendChattering.Subscribe(_ => AskForSkip(header.StageId, rankSScore)).AddTo(this);
        StageSkipStore.Instance.SkipTicketCount.Skip(1).Subscribe(count => _skipTicketAmount.Value = $"{count}").AddTo(this);
        StageSkipStore.Instance.SkipResult.Subscribe(result => AppServices.PopupProvider.Provide<SkipClockResultPopup>(PopupPaths.SkipClockResultPopup).Setup(result)).AddTo(this);
    }

    static void AskForSkip(int stageId, long rankSScore) => AppServices.PopupProvider.Provide<SkipClockConfirmPopup>(PopupPaths.SkipClockConfirmPopup).Setup(new(
        StageType.Normal, stageId, rankSScore, CommonConstants.GetInt("skip_stage_ticket_cost", 3), 1, StaminaStore.Instance.Stamina.CurrentValue, StageSkipStore.Instance.SkipTicketCount.CurrentValue));

    void BindStamina(int stamina)
    {
        _staminaViewMaxCount = CommonConstants.GetInt("stamina_view_max_count");
        ShowStamina(stamina);
        StaminaStore.Instance.Stamina.Subscribe(ShowStamina).AddTo(this);
        StaminaStore.Instance.RecoveryRemainingSeconds.Subscribe(seconds =>
        {
            _staminaIntervalObj.Active = seconds > 0 && StaminaStore.Instance.Stamina.CurrentValue < 1;
            _staminaIntervalText.Value = HeaderView.FormatInterval(seconds);
        }).AddTo(this);
    }

    /// <summary>Now, and after the ride, which takes one.</summary>
    void ShowStamina(int stamina)
    {
        Show(_currentStaminaCountText, stamina, isLacking: stamina < 1);
        _staminaCountArrow.Active = _afterStaminaCountText.Node.Active = stamina > 0;
        Show(_afterStaminaCountText, stamina - 1, isLacking: stamina == 1);

        void Show(Text text, int count, bool isLacking)
        {
            text.Value = count > _staminaViewMaxCount ? $"{_staminaViewMaxCount}+" : $"{count}";
            text.Color = isLacking ? _staminaLackColor : _staminaColor;
        }
    }

    void SetRecommendDeck()
    {
        var question = AppServices.PopupProvider.Provide<CommonPopup>(PopupPaths.CommonPopup);
        question.Setup(PopupTexts.Confirm, CommonTexts.GetText("deck_recommend_popup_desc"), "OK", PopupTexts.Close);
        question.YesButtonInput.OnClickOnce.Subscribe(_ => Node.Run(ApplyRecommendDeck)).AddTo(question);
    }

    async Task ApplyRecommendDeck()
    {
        var bus = EventBus.Instance;
        bus.Publish(new RecommendDeckAction(_deckSlideBoxAreaView.DeckId, []));
        if (DeckEditView.TellRefusal(DeckStore.Instance)) return;
        bus.Publish(new ApplyDeckEditAction());
        bus.Publish(new ValidateDecksAction());
        if (!DeckEditView.TellRefusal(DeckStore.Instance)) await bus.PublishAsync(new SaveDecksAction(true), Node.Life);
    }
}
