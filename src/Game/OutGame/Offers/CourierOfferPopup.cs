namespace Ostra.OutGame.Offers;

/// <summary>An offer with a courier, in the same pose as in the popup for an event's ad reward.</summary>
public abstract class CourierOfferPopup : OfferPopup
{
    protected override (PicturePose Pose, Vector3? Shadow)? FindPose(string courier)
    {
        if (ResourceLoader.LoadViewSetting<EventMovieRewardPopupViewSetting>(courier) is not { } tuned) return null;
        return (new(tuned.EventMovieRewardRealCharaPosition, tuned.EventMovieRewardRealCharaRotation, tuned.EventMovieRewardRealCharaScale),
            CommonViewSettings.Find()?.EventMovieRewardRealCharaShadowPositionDiff);
    }
}
