/*
 * Places, sizes and tints a single splash in Setup, then plays its clip once in PlayAndDestroy,
 * which also removes the node.
 */
namespace Ostra.InGame.View;

/// <summary>A hit in the colour of the piece that made it.</summary>
public sealed class DamageEffectView : Component
{
    List<Picture> _changeColorObjects = [];
    List<Particles> _changeColorParticleSystem = [];
    Color _blueColor = Color.Parse("#8ad8ff"), _greenColor = Color.Parse("#b0e86c"), _purpleColor = Color.Parse("#d3abff"),
        _redColor = Color.Parse("#ff9472"), _yellowColor = Color.Parse("#fff08c");
    [States("Attack")]
    ClipPlayer _anim = null!;
    float _minScale = 1.5f, _maxScale = 2.5f;

    /// <param name="useEnemyMask">Whether the hit lies among the enemies, and is cut off by their masks.</param>
    public void Setup(PieceColor color, Vector3 position, bool useEnemyMask)
    {
        Place.Position = position;
        // Setup overwrites the scale, so a caller that wants its own size has to set it
        // afterwards, as the boss gauge does.
        var scale = Dice.Effects.Range(_minScale, _maxScale);
        Place.LocalScale = new(scale, scale, 1);
        // None keeps the colours that the template came with.
        if (color == PieceColor.None) return;
        var tint = color switch
        {
            PieceColor.Blue => _blueColor,
            PieceColor.Green => _greenColor,
            PieceColor.Purple => _purpleColor,
            PieceColor.Red => _redColor,
            PieceColor.Yellow => _yellowColor,
            _ => Color.White,
        };
        foreach (var picture in _changeColorObjects) picture.Color = tint;
        foreach (var particles in _changeColorParticleSystem) particles.StartColor = tint;
        if (!useEnemyMask) return;
        foreach (var visual in Node.All<Visual>())
        {
            visual.Mask = MaskMode.Outside;
            visual.SortLayer = "Enemy";
        }
    }

    /// <summary>
    /// The delay is bound to the node, so nothing plays if the node is removed first. onEnd runs
    /// before the node is destroyed and can still use the effect.
    /// </summary>
    public void PlayAndDestroy(float delay, Action? onEnd = null) => Later.Call(delay, () => _anim.Play("Attack", () =>
    {
        onEnd?.Invoke();
        Node.Destroy();
    }), Node);
}
