namespace Ostra.InGame.View;

/// <summary>Creates the effects that cover the whole screen. Those for a shuffle, a defeat and the offer of more moves start automatically.</summary>
public class ScreenEffectGenerator : SimpleViewBase
{
    Node _appealUICanvas = null!;
    InGameTapEffectView _inGameTapEffectView = null!;

    static BoardModel Board => BoardModel.Instance;

    public override void Setup()
    {
        Board.GameOver.Subscribe(reason => Node.Run(() => PlayAfterPraise(() => PlayGameOverEffect(reason)))).AddTo(this);
        Board.Shuffled.Subscribe(_ => Node.Run(() => PlayNotice(InGameResourcePaths.ShuffleView))).AddTo(this);
        Board.ContinueOffered.Subscribe(_ => Node.Run(() => PlayAfterPraise(PlayContinueEffect))).AddTo(this);
    }

    /// <summary>Waits for the praise of the last move, which may still be showing.</summary>
    async Task PlayAfterPraise(Func<Task> effect)
    {
        await Wait.Until(() => !Board.IsFullScreenTextShowing, Node.Life);
        await effect();
    }

    protected T? Create<T>(string path) where T : class => ResourceLoader.LoadTemplate(path)?.Create<T>(_appealUICanvas);

    /// <summary>Whether the player can skip the boss's entrance, because they have cleared the stage before.</summary>
    static bool CanSkip => StageKind.Of(Board.Setup.Key.Type).FindBest(Board.Setup.Key) is { ClearCount: > 0 };

    static string LayoutOf(bool isNormal) => isNormal ? InGameResourcePaths.BossAppearNormal : InGameResourcePaths.BossAppearSpecial;

    public Task PlayBossAppearCutIn(BossAppearance boss, bool isNormal) => Play(isNormal, view => view.Setup(boss, CanSkip));
    public Task PlayBossAppearCutIn(BossIntroduction boss, bool isNormal) => Play(isNormal, view => view.Setup(boss, CanSkip));

    Task Play(bool isNormal, Action<BossAppearScreenEffectView> setup)
    {
        if (Create<BossAppearScreenEffectView>(LayoutOf(isNormal)) is not { } view) return Task.CompletedTask;
        setup(view);
        return view.Show();
    }

    public Task PlaySkillDeckCutIn() => Create<SkillDeckCutInView>(InGameResourcePaths.SkillDeckCutIn)?.Show() ?? Task.CompletedTask;

    protected async Task PlayNotice(string path)
    {
        if (Create<ScreenEffectView>(path) is not { } notice) return;
        await notice.Show();
        notice.Node.Destroy();
    }

    protected virtual async Task PlayGameOverEffect(GameEndReason reason)
    {
        if (reason == GameEndReason.CantMove) await PlayNotice(InGameResourcePaths.ShuffleFailed);
        if (Create<LoseTextScreenEffectView>(InGameResourcePaths.FailView) is not { } view) return;
        view.Setup();
        await view.Show();
    }

    async Task PlayContinueEffect()
    {
        if (Create<ContinueScreenEffectView>(InGameResourcePaths.ContinueView) is not { } offer)
        {
            // Without an offer, the stage must still come to its end.
            EventBus.Instance.Publish(new GameOverMessage(GameEndReason.MoveCount));
            return;
        }
        offer.Setup(_inGameTapEffectView);
        await offer.Show();
    }
}
