namespace Ostra.UI;

/// <summary>A courier's picture that rests as its template says, unless somebody has placed this courier by hand.</summary>
public sealed class TunedPicture(Box picture)
{
    readonly PicturePose _rest = PicturePose.Of(picture);

    public void Place(PicturePose? tuned) => (tuned ?? _rest).Apply(picture);
}
