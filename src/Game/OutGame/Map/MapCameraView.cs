namespace Ostra.OutGame.Map;

/// <summary>Moves the map's camera to where the player has scrolled.</summary>
public sealed class MapCameraView : SimpleViewBase
{
    MapScrollView _scrollView = null!;
    Camera _camera = null!;

    public override void Setup()
    {
        var reference = AppConstants.ReferenceResolution;
        _camera.Size *= reference.X / reference.Y * (Camera.Screen.Y / Camera.Screen.X);
        var origin = Place.LocalPosition;
        _scrollView.ScrollPositionY.Subscribe(y => Place.LocalPosition = origin with { Y = -y }).AddTo(this);
    }
}
