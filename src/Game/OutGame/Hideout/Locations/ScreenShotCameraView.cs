using Shared.ScreenShot;

namespace Ostra.OutGame.Hideout;

/// <summary>Takes pictures of the whole room, whatever the player sees of it.</summary>
public sealed class ScreenShotCameraView : Component
{
    const int Width = 960, Height = 693, PhotoScale = 2;

    Camera _camera = null!;

    /// <summary>Takes the picture for the list of hideouts, and saves it.</summary>
    public async Task PublishScreenShot(int locationId, CancellationToken cancellation)
    {
        var picture = await CreatePublisher().Publish(cancellation);
        ResourceLoader.OverrideHideoutLocationPicture(locationId, picture);
        await LocalTexture.Save(picture, ResourceLoader.GetHideoutLocationPicturePath(locationId), cancellation);
    }

    /// <summary>Takes a larger picture, for sharing.</summary>
    public Task<Texture> TakePhotoAsync(CancellationToken cancellation) => CreatePublisher(PhotoScale).Publish(cancellation);

    ScreenShotPublisher CreatePublisher(int scale = 1) => new(_camera, Width * scale, Height * scale);
}
