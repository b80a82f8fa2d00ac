using System.Numerics;
using System.Reflection;

namespace Ostra;

/// <summary>Position, rotation and scale of one courier on one kind of screen: of the portrait, the small figure, or both.</summary>
public abstract class CourierViewSetting : BaseViewSetting
{
    IEnumerable<PropertyInfo> Values => GetType().GetProperties().Where(value => value.PropertyType == typeof(Vector3));

    public override bool IsDefault() =>
        Values.All(value => AreSame((Vector3)value.GetValue(this)!, value.Name.EndsWith("Scale", StringComparison.Ordinal) ? Vector3.One : default));

    /// <summary>Copies the current position, rotation and scale of a picture into the first three vectors of this setting.</summary>
    public void Capture(Box picture)
    {
        var place = picture.Node.Place;
        foreach (var (value, now) in Values.Zip([new(picture.Anchored, 0), place.LocalAngles, place.LocalScale])) value.SetValue(this, now);
    }
}

/// <summary>For screens with details of a courier.</summary>
public abstract class CourierDetailSetting : CourierViewSetting
{
    public Vector3 CharaDetailRealCharaPosition { get; set; }
    public Vector3 CharaDetailRealCharaRotation { get; set; }
    public Vector3 CharaDetailRealCharaScale { get; set; } = Vector3.One;
    public Vector3 CharaDetailSdCharaPosition { get; set; }
    public Vector3 CharaDetailSdCharaRotation { get; set; }
    public Vector3 CharaDetailSdCharaScale { get; set; } = Vector3.One;
}

/// <summary>For the courier's own page, and the screen before its awakening.</summary>
public sealed class CharaDetailViewSetting : CourierDetailSetting;

/// <summary>For the popup with details of a courier.</summary>
public sealed class CharaDetailPopupViewSetting : CourierDetailSetting;

/// <summary>For the screens where a courier is upgraded.</summary>
public sealed class CharaUpgradeViewSetting : CourierViewSetting
{
    public Vector3 CharaUpgradeSdCharaPosition { get; set; }
    public Vector3 CharaUpgradeSdCharaRotation { get; set; }
    public Vector3 CharaUpgradeSdCharaScale { get; set; } = Vector3.One;
}

/// <summary>For stories.</summary>
public sealed class StoryViewSetting : CourierViewSetting
{
    public Vector3 StoryRealCharaPosition { get; set; }
    public Vector3 StoryRealCharaRotation { get; set; }
    public Vector3 StoryRealCharaScale { get; set; } = Vector3.One;
}

/// <summary>For the popup that offers more event points for watching an ad, and for some popups that advertise packs.</summary>
public sealed class EventMovieRewardPopupViewSetting : CourierViewSetting
{
    public Vector3 EventMovieRewardRealCharaPosition { get; set; }
    public Vector3 EventMovieRewardRealCharaRotation { get; set; }
    public Vector3 EventMovieRewardRealCharaScale { get; set; } = Vector3.One;
}

/// <summary>For most popups that advertise offers.</summary>
public sealed class ShopAppealPopupViewSetting : CourierViewSetting
{
    public Vector3 ShopAppealRealCharaPosition { get; set; }
    public Vector3 ShopAppealRealCharaRotation { get; set; }
    public Vector3 ShopAppealRealCharaScale { get; set; } = Vector3.One;
}

/// <summary>For the close-up of a courier, for example after a draw or an awakening.</summary>
public sealed class GachaResultViewSetting : CourierViewSetting
{
    public Vector3 GachaResultRealCharaPosition { get; set; }
    public Vector3 GachaResultRealCharaRotation { get; set; }
    public Vector3 GachaResultRealCharaScale { get; set; } = Vector3.One;
    public Vector3 GachaResultSdCharaPosition { get; set; }
    public Vector3 GachaResultSdCharaRotation { get; set; }
    public Vector3 GachaResultSdCharaScale { get; set; } = Vector3.One;
}

/// <summary>For the portrait and the small figure on the profile.</summary>
public sealed class UserProfileCharacterViewSetting : CourierViewSetting
{
    public Vector3 UserProfileRealCharaPosition { get; set; }
    public Vector3 UserProfileRealCharaRotation { get; set; }
    public Vector3 UserProfileRealCharaScale { get; set; } = Vector3.One;
    public Vector3 UserProfileSdCharaPosition { get; set; }
    public Vector3 UserProfileSdCharaRotation { get; set; }
    public Vector3 UserProfileSdCharaScale { get; set; } = Vector3.One;
}

/// <summary>For the boss on the top screen of a raid event.</summary>
public sealed class RaidEventTopViewSetting : CourierViewSetting
{
    public Vector3 RaidEventTopCharaPosition { get; set; }
    public Vector3 RaidEventTopCharaRotation { get; set; }
    public Vector3 RaidEventTopCharaScale { get; set; } = Vector3.One;
}
