namespace Ostra.InGame.View;

/// <summary>An orb that charges a skill gauge.</summary>
public sealed class PieceSkillChargeEffectView : PieceEffectView
{
    float _moveDuration = .11f, _randomRange = .5f;
    Ease _moveEase = Ease.InQuad;

    public void Play(Vector3 target, Action? endAction = null)
    {
        var from = Place.LocalPosition;
        Place.LocalAngles = new(0, 0, from.AngleTo(target));
        Node.Move(target, RandomFactor(_randomRange) * Vector3.Distance(from, target) * _moveDuration).Ease(_moveEase).OnEnd(() =>
        {
            Node.Destroy();
            endAction?.Invoke();
        });
    }
}
