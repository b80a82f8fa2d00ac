namespace Ostra.UI;

/// <summary>The courier that another player shows. A tap leads to that player's profile.</summary>
public sealed class FriendIconThumbView : Thumb
{
    CommonButton _detailButton = null!;
    string _userId = "";

    protected override void OnCreate()
    {
        _detailButton.OnClickDefendChattering.Merge(_detailButton.OnTapLong).Subscribe(_ => OpenProfile(_userId)).AddTo(this);
    }

    public void SetupCharacterThumbnail(ThumbnailKey icon, string userId)
    {
        _userId = userId;
        SetupProfileCharacter(icon.CharacterId, icon.SkinId, ThumbFrames.Of(ItemType.Character, icon.Rarity));
    }

    public void SetIconDetailActive(bool isActive) => _detailButton.SetEnabled(isActive);

    /// <summary>Opens the profile over the current scene.</summary>
    public static void OpenProfile(string userId) => SceneNavigator.OpenDeepLink(SceneNames.OutGameUserProfile, userId);
}
