namespace Ostra.UI;

/// <summary>
/// The courier that another player shows, in lists where a tap chooses the player. A long tap leads to that player's profile.
/// </summary>
public sealed class OtherUserIconThumbView : Thumb
{
    CommonButton _input = null!;
    readonly Subject<Unit> _onOpenProfile = new();
    string _userId = "";

    public Observable<Unit> OnTap => _input.OnClick;
    public Observable<Unit> OnOpenProfile => _onOpenProfile;

    protected override void OnCreate()
    {
        _input.OnTapLong.Subscribe(_ =>
        {
            FriendIconThumbView.OpenProfile(_userId);
            _onOpenProfile.OnNext(Unit.Default);
        }).AddTo(this);
    }

    public void Setup(ThumbnailKey icon, string userId)
    {
        _userId = userId;
        SetupProfileCharacter(icon.CharacterId, icon.SkinId, ThumbFrames.Of(ItemType.Character, icon.Rarity));
    }
}
