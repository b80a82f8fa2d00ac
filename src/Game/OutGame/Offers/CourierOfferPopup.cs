namespace Ostra.OutGame.Offers;

/// <summary>A poster about the courier on it, who stands there as on that for an event's film.</summary>
public abstract class CourierOfferPopup : OfferPopup
{
    protected override (PicturePose Pose, Vector3? Shadow)? FindPose(string courier) =>
        ResourceLoader.LoadViewSetting<EventMovieRewardPopupViewSetting>(courier) is { } tuned
            ? (new(tuned.EventMovieRewardRealCharaPosition, tuned.EventMovieRewardRealCharaRotation, tuned.EventMovieRewardRealCharaScale),
                CommonViewSettings.Find()?.EventMovieRewardRealCharaShadowPositionDiff) : null;
}
