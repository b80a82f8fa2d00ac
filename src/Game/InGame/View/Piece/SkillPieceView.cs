using Shared.Audio;

namespace Ostra.InGame.View.Piece;

/// <summary>What the two views of skill pieces share: the skill's effect over the board and the wave in which pieces go.</summary>
public abstract class SkillPieceView : PieceView
{
    const float SecondsPerCell = .06f, UndimDelay = .5f;
    /// <summary>How long a piece that a skill changes takes to vanish. It doesn't burst.</summary>
    const float VanishSeconds = .06f;

    protected SkillPieceModel Skill => (SkillPieceModel)Piece;

    protected override void UpdateSprite(PieceType type, PieceColor color) { }

    protected override async Task PlayDeleteAsync()
    {
        EventBus.Instance.Publish(new HideSkillRangeMessage());
        EventBus.Instance.Publish(new ClearHighlightsMessage());
        await WaitBeforeDeleteAsync();
        if (!Piece.IsEffectCancelled) await PlaySkillAsync();
        CompleteDelete();
    }

    protected override void CompleteDelete()
    {
        base.CompleteDelete();
        if (!Board.Pieces.Any(static piece => piece.Type == PieceType.CharaSkill)) AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Bgs2);
    }

    /// <summary>Completes when the pieces in reach may go.</summary>
    protected abstract Task PlaySkillAsync();

    /// <summary>Dims the board while the skill is shown. The light comes back in any case, also if the skill is interrupted.</summary>
    protected async Task DimWhile(Func<bool> isPlaying)
    {
        EventBus.Instance.Publish(new SkillRangeVisibleMessage(true));
        try
        {
            while (isPlaying()) await Wait.Frame(Node.Life);
        }
        finally
        {
            Later.Call(UndimDelay, HideFocusBackground);
        }
    }

    static void HideFocusBackground()
    {
        // If another skill has set off this skill, the other one may have ended the dimming already. Then
        // SkillRangeVisibleMessage changes nothing, and this skill's targets would stay highlighted.
        if (!PartyModel.Instance.IsSkillRangeVisible.CurrentValue) EventBus.Instance.Publish(new ClearHighlightsMessage());
        EventBus.Instance.Publish(new SkillRangeVisibleMessage(false));
    }

    /// <summary>Lets the pieces that the skill has hit disappear, in a wave that spreads from it.</summary>
    protected void ReleaseTargets()
    {
        foreach (var target in Piece.Targets) ReleaseByDistance(target);
        foreach (var target in Skill.AffectedPieces) ReleaseByDistance(target);
        // New pieces appear when the ones that they replace go, however long the skill was shown.
        foreach (var (old, changed) in Skill.ChangeMap)
            if (AllPieceViews.FirstOrDefault(view => view.PieceId == changed.Id) is { } view)
                Later.Call(DelayOf(old) + VanishSeconds, view.AppearNow, view.Node);
    }

    void ReleaseByDistance(PieceModel target) => Later.Call(DelayOf(target), () => target.SetWaitingEffect(false));

    float DelayOf(PieceModel target)
    {
        var x = target.Cell.X - Piece.Cell.X;
        var y = target.Cell.Y - Piece.Cell.Y;
        return MathF.Sqrt(x * x + y * y) * SecondsPerCell;
    }

    /// <param name="startDelete">Runs when the pieces in reach may go.</param>
    protected void PlaySkillShape(Action startDelete)
    {
        var shape = Skill.FirstShape;
        if (SkillEffects.SpecialPieceOf(shape) is { } type)
        {
            PlayPieceEffect(type, GetKillEffectPath(PieceType.None, type), GetKillStateName(type), attachToPiece: false);
            startDelete();
            return;
        }
        var effects = Skill.FirstMainSkill is { Record.HasEffect: true } ? CreateShapeEffects(shape) : [];
        if (effects is [var first, ..] && first.HasStartPieceDeleteAnimationEventKey())
            first.OnStartPieceDelete.Take(1).Subscribe(_ => startDelete()).AddTo(first);
        else startDelete();
        foreach (var effect in effects) effect.Play();
    }

    List<CharaSkillPieceEffectView> CreateShapeEffects(SkillShape shape)
    {
        var effects = new List<CharaSkillPieceEffectView>();
        if (shape == SkillShape.RandomChange)
            foreach (var (_, changed) in Skill.ChangeMap)
                Add(string.Format(InGameResourcePaths.KillCharaSkillRandomChange, changed.Color), BoardSpace.At(changed.Cell));
        else if (SkillEffects.IsScattered(shape))
            foreach (var target in Piece.Targets) Add(SkillEffects.PathOf(shape), BoardSpace.At(target.Cell));
        else Add(SkillEffects.PathOf(shape), Place.LocalPosition);
        return effects;

        void Add(string path, Vector3 position)
        {
            if (CreateEffect<CharaSkillPieceEffectView>(path) is not { } effect) return;
            effect.SetLayer(FocusLayer);
            effect.Place.LocalPosition = position;
            if (effect.Get<SkillWave>() is { } wave) wave.Source = Place.LocalPosition;
            effects.Add(effect);
        }
    }

    /// <summary>Highlights the pieces in reach above the dimmed screen.</summary>
    protected void FocusTargets()
    {
        // Set the highlight in the models, not in the views: some pieces survive the skill, and the models know when their highlight ends.
        Piece.SetFocus(true);
        foreach (var target in Piece.Targets) target.SetFocus(true);
    }
}
