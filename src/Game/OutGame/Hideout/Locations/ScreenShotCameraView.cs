using Shared.ScreenShot;

namespace Ostra.OutGame.Hideout;

/// <summary>Takes a picture of the whole room, whatever the player sees of it. The list of hideouts shows it.</summary>
public sealed class ScreenShotCameraView : Component
{
    const int Width = 960, Height = 693;

    Camera _camera = null!;

    public async Task PublishScreenShot(int locationId, CancellationToken cancellation)
    {
        var picture = await Capture.Camera(_camera, Width, Height, cancellation);
        ResourceLoader.OverrideHideoutLocationPicture(locationId, picture);
        await LocalTexture.Save(picture, ResourceLoader.GetHideoutLocationPicturePath(locationId), cancellation);
    }
}
