using Shared.Animator;

namespace Ostra.InGame.View;

/// <summary>
/// An effect that belongs to a piece and takes its colour and image. The owner
/// chooses the clips, and decides when the effect ends. It is used only once.
/// </summary>
public class PieceEffectView : Component
{
    protected List<Picture> _spriteRenderders = [];
    List<Picture> _changeColorObjects = [];
    List<Particles> _changeColorParticleSystem = [];
    List<ColorLayer> _colorLayers = [];
    Color _blueColor = Color.Parse("#2f9df0"), _greenColor = Color.Parse("#4fb848"), _purpleColor = Color.Parse("#9a5ee6"),
        _redColor = Color.Parse("#ef4a3c"), _yellowColor = Color.Parse("#ffc922");
    Color _blueParticleColor = Color.Parse("#8ad8ff"), _greenParticleColor = Color.Parse("#b0e86c"),
        _purpleParticleColor = Color.Parse("#d3abff"), _redParticleColor = Color.Parse("#ff9472"), _yellowParticleColor = Color.Parse("#fff08c");
    Particles? _changeMaterialParticle;
    protected SimpleAnimationView? _anim;

    public virtual void Setup(Vector3 localPosition, PieceColor color)
    {
        ApplyLook(PieceType.None, color);
        Place.LocalPosition = localPosition;
    }

    public void Setup(Vector3 localPosition, PieceType type, PieceColor color)
    {
        ApplyLook(type, color);
        Place.LocalPosition = localPosition;
    }

    public void SetupWorldPosition(Vector3 worldPosition, PieceType type, PieceColor color)
    {
        ApplyLook(type, color);
        Place.Position = worldPosition;
    }

    public void SetupWorldPosition(Vector3 worldPosition, Sprite? sprite)
    {
        Place.Position = worldPosition;
        foreach (var picture in _spriteRenderders) picture.Sprite = sprite;
    }

    public void Setup(Vector3 localPosition, string spritePath)
    {
        Place.LocalPosition = localPosition;
        if (_spriteRenderders.Count > 0) ShowSprite(spritePath);
    }

    public void Setup(Vector3 localPosition, int layer)
    {
        Place.LocalPosition = localPosition;
        SetLayer(layer);
    }

    public void SetLayer(int layer) => Node.SetLayer(layer);

    /// <summary>Plays a clip and keeps the effect.</summary>
    public void PlayOnce(string clip, Action? endAction = null) => Node.Run(async () =>
    {
        if (_anim is not null) await _anim.Play(clip, 1);
        endAction?.Invoke();
    });

    /// <summary>Plays a clip, and then destroys the effect.</summary>
    public void Play(string clip, Action? endAction = null) => PlayOnce(clip, () =>
    {
        endAction?.Invoke();
        Node.Destroy();
    });

    /// <summary>Destroys the effect when its current clip has ended.</summary>
    public void Delete() => Node.Run(DeleteSequence);

    public void SimpleDelete() => Node.Destroy();

    protected virtual async Task DeleteSequence()
    {
        await Wait.Until(() => _anim is null || _anim.IsFinishedAnim(), Node.Life);
        Node.Destroy();
    }

    protected virtual void ApplyLook(PieceType type, PieceColor color)
    {
        if (color is < PieceColor.Blue or > PieceColor.Yellow) return;
        if (_spriteRenderders.Count > 0) ShowSprite(GameEnumHelpers.SpecialPieceEffectSprite(type, color));
        foreach (var layer in _colorLayers) layer.Show(color);
        foreach (var picture in _changeColorObjects) picture.Color = GetPieceColor(color);
        foreach (var particles in _changeColorParticleSystem) particles.StartColor = GetParticleColor(color);
        if (_changeMaterialParticle is { } splinters) splinters.Material = Styles.Find<Material>("Ef_Piece_Normal_Crush_" + color);
    }

    protected Color GetPieceColor(PieceColor color) => color switch
    {
        PieceColor.Blue => _blueColor,
        PieceColor.Green => _greenColor,
        PieceColor.Purple => _purpleColor,
        PieceColor.Red => _redColor,
        PieceColor.Yellow => _yellowColor,
        _ => Color.White,
    };

    Color GetParticleColor(PieceColor color) => color switch
    {
        PieceColor.Blue => _blueParticleColor,
        PieceColor.Green => _greenParticleColor,
        PieceColor.Purple => _purpleParticleColor,
        PieceColor.Red => _redParticleColor,
        _ => _yellowParticleColor,
    };

    void ShowSprite(string path)
    {
        var sprite = AppServices.ResourceProvider?.LoadOnScene<Sprite>(path, Engine.Scenes.Active.Name);
        foreach (var picture in _spriteRenderders) picture.Sprite = sprite;
    }

    /// <summary>Returns a random factor around 1, so that effects from the same place fly at different speeds.</summary>
    protected static float RandomFactor(float range) => Dice.Effects.Range(1 - range, 1 + range);
}
