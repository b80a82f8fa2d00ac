namespace Ostra.UI;

/// <summary>A courier's picture. It stays where its template puts it, unless there is a position adjusted by hand for this courier.</summary>
public sealed class TunedPicture(Box picture)
{
    readonly PicturePose _defaultPose = PicturePose.Of(picture);

    public void Place(PicturePose? tuned) => (tuned ?? _defaultPose).Apply(picture);
}
