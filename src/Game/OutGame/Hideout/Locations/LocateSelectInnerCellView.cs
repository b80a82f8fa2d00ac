using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>One of the player's hideouts on the list.</summary>
public sealed class LocateSelectInnerCellView : Component
{
    CommonButton _thumbnailButton = null!, _publishInput = null!;
    RawImage _thumbnail = null!;
    Image _backdrop = null!;
    Node _lockView = null!, _published = null!, _selectedView = null!;
    TextField _nameInput = null!;

    public HideoutLocation Location { get; private set; } = null!;
    public Observable<Unit> OnSelectLocate => _thumbnailButton.OnClickDefendChattering;
    public Observable<Unit> OnPublishLocate => _publishInput.OnClickDefendChattering;

    /// <summary>Emits a new name that the player has entered.</summary>
    public Observable<string> OnRenameLocate => _nameInput.Ended.Where(name => name != Location.Name);

    public void SetData(HideoutLocation location)
    {
        Location = location;
        _lockView.Active = !location.IsReleased;
        _published.Active = location.IsPublished;
        _publishInput.Node.Active = location is { IsReleased: true, IsPublished: false };
        _selectedView.Active = HideoutCoreStore.Instance.CurrentLocation?.LocationId == location.LocationId;
        _nameInput.Interactable = location.IsReleased;
        _nameInput.Text = location.Name;
        _backdrop.Sprite = ResourceLoader.LoadHideoutBackgroundSprite(HideoutLocateApi.GetBackgroundId(location.LocationId));
        _thumbnail.Node.Active = false;
        if (location.IsReleased) Node.Run(LoadThumbnailAsync);
    }

    /// <summary>Loads the picture of the room. If none has been taken yet, only the backdrop is shown.</summary>
    async Task LoadThumbnailAsync()
    {
        if (await ResourceLoader.LoadHideoutLocationPictureAsync(Location.LocationId, Node.Life) is not { } picture) return;
        _thumbnail.Texture = picture;
        _thumbnail.Node.Active = true;
    }
}
