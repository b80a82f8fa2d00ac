/*
 * Swaps the sprite when a stage starts for the one that belongs to its key; if none can be loaded,
 * the previous picture stays.
 */
namespace Ostra.InGame.View;

/// <summary>The background of the stage.</summary>
public sealed class BackGroundView : SimpleViewBase
{
    Image _backGroundImage = null!;
    Image? _stillImage;

    public override void Setup() => BoardModel.Instance.StageStarted.Subscribe(setup =>
    {
        if (ResourceLoader.LoadEnemyBackgroundSprite(setup.Key) is not { } sprite) return;
        _backGroundImage.Sprite = sprite;
        if (_stillImage is not null) _stillImage.Sprite = sprite;
    }).AddTo(this);
}
