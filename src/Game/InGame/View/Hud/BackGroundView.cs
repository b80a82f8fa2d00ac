namespace Ostra.InGame.View;

/// <summary>Where the stage is set.</summary>
public sealed class BackGroundView : SimpleViewBase
{
    Image _backGroundImage = null!;

    public override void Setup() => BoardModel.Instance.StageStarted.Subscribe(setup =>
    {
        if (ResourceLoader.LoadEnemyBackgroundSprite(setup.Key) is { } sprite) _backGroundImage.Sprite = sprite;
    }).AddTo(this);
}
