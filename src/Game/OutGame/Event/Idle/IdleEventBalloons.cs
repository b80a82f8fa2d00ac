namespace Ostra.OutGame.Event.Idle;

/// <summary>A balloon above a rider's head that shows a feeling for a moment.</summary>
public sealed class IdleEventEmoteBalloonView : Component
{
    [States("Exclamation", "Sweat", "Angry")]
    ClipPlayer _animation = null!;

    public void ShowAndDestroy(string emote) => _animation.Play(emote, Node.Destroy);

    /// <summary>Shows sweat until the balloon is destroyed.</summary>
    public void ShowSweat() => _animation.Play("Sweat");
}

/// <summary>A line that a rider says.</summary>
public sealed class IdleEventTextBalloonView : Component
{
    [States("Show")]
    ClipPlayer _animation = null!;
    Text _balloonText = null!;
    Place _scaleTransform = null!;
    Vector3 _bikeWashScale = Vector3.One;

    /// <summary>Adjusts the balloon's size for the wash, where the camera is closer.</summary>
    public void SetBikeWashScale() => _scaleTransform.LocalScale = _bikeWashScale;

    public async Task ShowAndDestroy(string line)
    {
        _balloonText.Value = line;
        await _animation.PlayAsTask("Show", Node.Life);
        Node.Destroy();
    }
}

/// <summary>A balloon for a rider's present. It first shows that there is one, then what it is.</summary>
public sealed class IdleEventRewardBalloonView : Component
{
    [States("Wait", "Show", "Show_02")]
    ClipPlayer _animation = null!;
    ItemBalloon _itemBalloon = null!;
    Node _boostTimeBalloon = null!;
    Place _scaleTransform = null!;
    Vector3 _bikeWashPosition, _bikeWashScale = Vector3.One;

    public void SetBikeWashView()
    {
        _scaleTransform.LocalPosition = _bikeWashPosition;
        _scaleTransform.LocalScale = _bikeWashScale;
    }

    public Task ShowDetail(IdleRewardBalloonDto present)
    {
        var item = present.Item;
        var isBoost = item.Type == ItemType.ImmediateBoostTime;
        _boostTimeBalloon.Active = isBoost;
        _itemBalloon.Node.Active = !isBoost;
        if (!isBoost) _itemBalloon.Setup(item.Type, item.Id, item.Amount);
        return _animation.PlayAsTask(item.Type == ItemType.FreeCoin ? "Show_02" : "Show", Node.Life);
    }
}
