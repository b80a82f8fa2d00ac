namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>How a nut looks: it turns on its thread, sways in the air, and lands with its weight.</summary>
public sealed class PieceSkinView : Component
{
    /// <summary>The angle of one of a nut's six faces, in degrees.</summary>
    const float FaceDegrees = 60;
    const float SettleSeconds = .07f;

    /// <summary>The images of a turn by one face.</summary>
    Sprite[] _frames = [];
    Picture _body = null!;
    Particles? _putEffects;
    Color _color = SkiaSharp.SKColorF.White;
    Tween? _sway, _bob;

    /// <summary>The colour of the effects for this nut.</summary>
    public Color Color => _color;

    static ParameterData Data => NutParameter.Now;

    /// <summary>Turns the nut by a whole number of faces, so that it ends as it began.</summary>
    /// <param name="down">Whether the nut is turned onto the bolt, not off it.</param>
    public Tween DORotate(bool down, float seconds, Ease ease)
    {
        var faces = MathF.Max(1, MathF.Round(Data.QuenbyRotatePower * seconds / FaceDegrees)) * (down == Data.QuenbyPickIsRight ? 1 : -1);
        return Tween.Value(0, faces, seconds, ShowTurn).Ease(ease).Of(Node);
    }

    /// <summary>Lets the nut sway and bob until <see cref="Rest"/> is called.</summary>
    public void Float()
    {
        var body = _body.Node;
        var data = Data;
        if (!data.QuenbyPickUpIsFloating) return;
        var right = new Vector3(0, 0, -data.QuenbyPickUpPieceFloatingRotateRight);
        var left = new Vector3(0, 0, data.QuenbyPickUpPieceFloatingRotateLeft);
        _sway = new Sequence()
            .Then(body.Rotate(right, data.QuenbyPickUpPieceFloatingStartDuration).Ease(Ease.InOutSine))
            .Then(new Sequence()
                .Then(body.Rotate(left, data.QuenbyPickUpPieceFloatingDuration).Ease(Ease.InOutSine))
                .Then(body.Rotate(right, data.QuenbyPickUpPieceFloatingDuration).Ease(Ease.InOutSine)).Loop())
            .Of(Node);
        _bob = body.Move(new(0, data.QuenbyPickUpPieceFloatingMoveY, 0), data.QuenbyPickUpPieceFloatingMoveDuration / 2)
            .Ease(Ease.InOutSine).Loop(backAndForth: true);
    }

    public void Rest()
    {
        _sway?.Kill();
        _bob?.Kill();
        ShowTurn(0);
        _body.Place.LocalAngles = default;
        _body.Place.LocalPosition = default;
    }

    public void PlayPutEffects()
    {
        _putEffects?.PlayNow();
        new Sequence().Then(_body.Node.Scale(new Vector3(1.08f, .84f, 1), SettleSeconds))
            .Then(_body.Node.Scale(1, 2 * SettleSeconds).Ease(Ease.OutBack)).Of(Node);
    }

    public Tween Fade(float alpha, float seconds) => _body.Fade(alpha, seconds);

    void ShowTurn(float faces) => _body.Sprite = _frames[(int)((faces - MathF.Floor(faces)) * _frames.Length)];
}
