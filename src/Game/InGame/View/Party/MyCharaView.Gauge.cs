using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>This part shows the skill gauge. Lights from removed pieces fill it; when it is full, the courier shines.</summary>
public sealed partial class MyCharaView
{
    const float GaugeSeconds = .3f;
    /// <summary>The highest fill of a gauge that isn't full yet: nearly full must not look full.</summary>
    const float MaxFillUntilReady = .9f;

    Tween? _gaugeTween;

    static float FillOf(float gauge) => gauge >= 1 ? 1 : gauge * MaxFillUntilReady;

    void ShowGaugeNow()
    {
        _gaugeTween?.Kill();
        _gaugeFillImage.Fill = FillOf(_model?.Gauge ?? 0);
    }

    void ShowGain(Vector2 position)
    {
        if (_model is not { } model) return;
        var gauge = model.Gauge;
        // If a skill charges the gauge, there is no piece from which a light could come.
        var hasSource = position != Vector2.Zero;
        var template = hasSource ? ResourceLoader.LoadTemplate(InGameResourcePaths.KillNormalSkillGauge01) : null;
        if (template?.Create<PieceFireTrailEffectView>(_puzzleView.Node) is not { } spark)
        {
            Raise(gauge);
            return;
        }
        spark.Setup(default, model.Color);
        spark.PlayWorldPosition(new(position, 0), _puzzleView.UiToBoardWorldPosition(_typeIconImage.Place.Position), () =>
        {
            // The skill may have been used while the light was flying.
            if (this.IsAlive() && model == _model) Raise(MathF.Min(gauge, model.Gauge));
        });
    }

    void Raise(float gauge)
    {
        if (FillOf(gauge) <= _gaugeFillImage.Fill) return;
        _gaugeTween?.Complete();
        if (FillOf(gauge) <= _gaugeFillImage.Fill) return;
        MoveGauge(gauge);
        _gaugeAnimation.Play("Up");
        // Not on the pool: gauges rise so often that they would use up its channels, and cut the sounds of skills.
        BattleSound.Play(SoundCatalogue.Group.Se.Gauge, SoundCatalogue.Se.PuzzleGather);
    }

    void MoveGauge(float gauge) => _gaugeTween = _gaugeFillImage.FillTo(FillOf(gauge), GaugeSeconds).OnEnd(() =>
    {
        if (_model is { Gauge: >= 1 }) ShowReady();
    });

    /// <summary>Ends the shine when an enemy has drained a full gauge.</summary>
    void EndReady()
    {
        if (_charaAnimation.Current is "Active" or "Wait") _charaAnimation.Play("Default");
    }

    void ShowReady()
    {
        BattleSound.Play(SoundCatalogue.Group.Se.InGameCommon, SoundCatalogue.Se.PuzzleSkillpeaceReady);
        _charaAnimation.Play("Active", () =>
        {
            if (_charaAnimation.Current == "Active") _charaAnimation.Play("Wait");
        });
        _charaThumbnailAnimation.Play("Wait");
        SetExpression(Face.Attack);
    }
}
