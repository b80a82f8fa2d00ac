using Ostra.InGame.UI;

namespace Ostra.InGame.View;

/// <summary>
/// The battle's interface as a whole: it comes in piece by piece when the stage starts, after whatever the player should
/// see before it.
/// </summary>
public class UIView : SimpleViewBase
{
    const float ClearConditionSeconds = 2;
    CommonButton _stopButton = null!;
    Node _enemyBackGround = null!;
    [States("Show")]
    ClipPlayer _uiAnimation = null!, _screenFlashEffectAnimation = null!;
    EnemyUIView _enemyUIView = null!;
    CharacterAreaView _characterAreaView = null!;
    ScoreGaugeView _scoreGaugeView = null!;
    ScreenEffectGenerator _screenEffectGenerator = null!;
    bool _isCutInPlaying, _isHudShown;
    Tween? _shakeTween;

    static BoardModel Board => BoardModel.Instance;

    public override void Setup()
    {
        _stopButton.WhenTapped(OpenOptionPopup, canAnswer: () => Board.IsInputEnabled);
        var score = ScoreModel.Instance;
        score.Initialized.Subscribe(_ => _scoreGaugeView.Setup(score.RankScoreOf, 0)).AddTo(this);
        score.Score.Skip(1).Where(_ => !Board.IsMoveBonusSkipped).Subscribe(points => _scoreGaugeView.UpdateScore(points, .1f)).AddTo(this);

        var enemies = EnemySide.Current;
        enemies.AreaShake.Subscribe(ShakeEnemyBackground).AddTo(this);
        enemies.BossAppear.Subscribe(boss => PlayCutIn(() => _screenEffectGenerator.PlayBossAppearCutIn(boss, isNormal: true))).AddTo(this);
        enemies.BigBossAppear.Subscribe(boss => PlayCutIn(() => _screenEffectGenerator.PlayBossAppearCutIn(boss, isNormal: false)))
            .AddTo(this);
        enemies.BossIntro.Subscribe(boss => PlayCutIn(() => _screenEffectGenerator.PlayBossAppearCutIn(boss, isNormal: true))).AddTo(this);
        enemies.BigBossIntro.Subscribe(boss => PlayCutIn(() => _screenEffectGenerator.PlayBossAppearCutIn(boss, isNormal: false)))
            .AddTo(this);
        enemies.BattleStart.Subscribe(_ => Node.Run(PlayStartSequenceAsync)).AddTo(this);
        enemies.BossDefeated.Subscribe(_ => _screenFlashEffectAnimation.Play("Show")).AddTo(this);
    }

    protected ScreenEffectGenerator ScreenEffects => _screenEffectGenerator;
    protected CharacterAreaView CharacterArea => _characterAreaView;
    protected static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    void OpenOptionPopup()
    {
        var popup = AppServices.PopupProvider.Provide<InGameOptionPopup>();
        popup.Setup(canRetire: !Board.IsFirstTutorialPlay);
        // The player may have changed how hints are shown.
        popup.OnClose.Subscribe(_ => Publish(new SuggestMoveMessage(true, 0))).AddTo(this);
    }

    protected void ShowHud(bool isShown)
    {
        // In a raid, the interface is already there when the first team comes.
        if (_isHudShown == isShown) return;
        _isHudShown = isShown;
        _uiAnimation.Play(isShown ? "Show" : "Hide");
    }

    protected void PlayCutIn(Func<Task> cutIn) => Node.Run(async () =>
    {
        _isCutInPlaying = true;
        try
        {
            await cutIn();
        }
        finally
        {
            _isCutInPlaying = false;
        }
    });

    async Task PlayStartSequenceAsync()
    {
        // The board suggests a move as soon as it is laid out, but nobody can make one yet.
        Publish(new SuggestMoveMessage(false, 0));
        while (_isCutInPlaying) await Wait.Frame(Node.Life);
        ShowParty();
        _enemyUIView.PlayShow();
        ShowHud(true);
        if (EnemySide.Current.AreaKind.CurrentValue != StageBattleKind.Boss)
        {
            var targets = AppServices.PopupProvider.Provide<InGameClearConditionPopup>();
            targets.Setup(EnemySide.Current.Enemies.CurrentValue, ClearConditionSeconds);
            await Closed(targets);
        }
        var party = PartyModel.Instance;
        // Give all pieces at once, so that no courier gets two, and no cell is used twice.
        if (party.SkillDeckBonus.StarterCount is > 0 and var starters) GiveSkillPieces(starters);
        if (BoardModel.Instance.HasBoosterChance()) await OfferBooster();
        // Play this before the first turn, whose tutorial would cover the motorcycle.
        if (party.SkillDeckBonus.IsActive) await PlayBikeAsync();
        Publish(new SkillDeckEndMessage());
        Publish(new SuggestMoveMessage(true, InGameParameter.Get("suggest_start_delay", 0)));
    }

    protected virtual void ShowParty() => _characterAreaView.ActivateCharaAreaAnimation(true);

    protected virtual async Task PlayBikeAsync()
    {
        await _screenEffectGenerator.PlaySkillDeckCutIn();
        Publish(new SkillDeckCutInCueMessage());
    }

    static void GiveSkillPieces(int count) => GiveSkillPieces(PartyModel.Instance.PickRandomCharacters(count));
    static void GiveSkillPieces(IEnumerable<PartyCharacterModel> owners) =>
        Publish(new SkillDeckActivateMessage([.. owners.Select(character => character.Index)]));

    async Task OfferBooster()
    {
        if (PartyModel.Instance.PickRandomCharacters(1) is not [var helper]) return;
        var popup = AppServices.PopupProvider.Provide<BoosterPopup>();
        popup.OnSuccessShowAd.Subscribe(_ =>
        {
            GiveSkillPieces([helper]);
            Publish(new SkillDeckUsedMessage());
        }).AddTo(popup);
        popup.Setup(helper);
        await Closed(popup);
    }

    async Task Closed(IPopupOperate popup)
    {
        var isOpen = true;
        popup.OnClose.Take(1).Subscribe(_ => isOpen = false).AddTo(this);
        await Wait.Until(() => !isOpen, Node.Life);
    }

    void ShakeEnemyBackground(EnemyAreaShakeSize size)
    {
        var (seconds, strength, vibrato, randomness) = size switch
        {
            EnemyAreaShakeSize.Small => (.15f, 10, 25, 60),
            EnemyAreaShakeSize.Middle => (.3f, 18, 35, 60),
            EnemyAreaShakeSize.Large => (.4f, 45, 45, 90),
            _ => default,
        };
        if (seconds == 0) return;
        _shakeTween?.Complete();
        _shakeTween = _enemyBackGround.Shake(seconds, strength, vibrato, randomness, snap: true);
    }
}
