using Ostra.Stores;

namespace Ostra.OutGame.Event.Idle;

/// <summary>The scrolling background: sky, hills, town, lamps and road. Distant layers move more slowly.</summary>
public sealed class IdleEventBackGroundView : Component
{
    List<IdleEventBackGroundLayerView> _layers = [];

    public void Setup()
    {
        var ride = IdleEventModel.Instance;
        var pace = IdleEventConstants.GetFloat("back_ground_speed_offset", 1);
        foreach (var (index, layer) in _layers.Index())
            layer.Setup(ResourceLoader.LoadIdleBackgroundSprite(ride.EventId, ride.CourseType, index + 1), ride.Speed, pace);
    }
}

/// <summary>A layer of the background. It repeats without a visible end.</summary>
public sealed class IdleEventBackGroundLayerView : Component
{
    /// <summary>How far neighbouring pictures overlap. Without this, a seam would run across the road at some window sizes.</summary>
    const float Overlap = .02f;

    /// <summary>Copies of the same picture, side by side.</summary>
    List<Picture> _pictures = [];
    float _speedOffset;
    ReadOnlyReactiveProperty<float>? _speed;
    float _width, _distance, _speedFactor;

    /// <param name="pace">A speed factor for all layers.</param>
    public void Setup(Sprite? sprite, ReadOnlyReactiveProperty<float> speed, float pace)
    {
        Node.Active = sprite is not null;
        if (sprite is null) return;
        _speed = speed;
        _speedFactor = pace * _speedOffset;
        _width = sprite.BodySize.X / sprite.PixelsPerUnit - Overlap;
        foreach (var (index, picture) in _pictures.Index())
        {
            picture.Sprite = sprite;
            picture.Place.LocalPosition = picture.Place.LocalPosition with { X = index * _width };
        }
    }

    protected override void OnUpdate()
    {
        if (_speed is null || _speedFactor == 0) return;
        _distance = (_distance + _speed.CurrentValue * _speedFactor * Time.Delta) % _width;
        Place.LocalPosition = Place.LocalPosition with { X = -_distance };
    }
}
