/*
 * Displays one owned element as a tappable cell. Setup fills in everything that depends on the
 * element itself, and MarkCourier adds the details that only couriers and costumes have.
 * UpdateCount is separate because the remaining number changes while the cell exists; it reads
 * Owned, so Setup has to come first.
 */
namespace Ostra.OutGame.Hideout;

/// <summary>An item in the editor's lists, with how many of it can still be placed.</summary>
public sealed class LayoutElementSelectInnerCellView : Component
{
    CommonButton _input = null!;
    Image _thumb = null!, _base = null!, _frame = null!;
    /// <summary>One icon per kind of move, in the order of <see cref="HideoutActionType"/>.</summary>
    Image[] _kinds = [];
    Color _lockedColor;
    /// <summary>Shows icons for voices and costumes, which fade into each other if both apply.</summary>
    [States("Voice", "Costume", "Both")]
    ClipPlayer _additionalIcon = null!;
    Text _count = null!;
    Node _newIcon = null!, _layoutedView = null!;

    public OwnedLayoutElement Owned { get; private set; } = null!;
    public Observable<Unit> OnSelect => _input.OnClick;
    public Observable<Unit> OnSelectByLongTap => _input.OnTapLong;

    public void Setup(OwnedLayoutElement owned)
    {
        Owned = owned;
        var id = owned.OwnedResource.ResourceId;
        _thumb.Sprite = owned.Category switch
        {
            HideoutResourceCategory.Character => ResourceLoader.LoadCharacterThumb128(id),
            HideoutResourceCategory.AnotherCostume => ResourceLoader.LoadCostumeItemThumb(id),
            HideoutResourceCategory.Furniture => ResourceLoader.LoadFurnitureThumbSprite(id),
            _ => ResourceLoader.LoadHideoutBackgroundThumbSprite(id),
        };
        // Read once here, so the icon stays on this cell even when the item is marked as seen
        // afterwards.
        _newIcon.Active = !owned.OwnedResource.IsCognized;
        MarkCourier(owned.OwnedResource as OwnedCharacterResource);
    }

    /// <summary>
    /// Null stands for furniture and backdrops: all move icons and the additional icon are then
    /// hidden.
    /// </summary>
    void MarkCourier(OwnedCharacterResource? courier)
    {
        foreach (var (i, mark) in _kinds.Index())
        {
            // The icons are counted from 0 but the action types from 1, so icon 0 belongs to the
            // type with value 1.
            var type = (HideoutActionType)(i + 1);
            var move = courier?.Actions.FirstOrDefault(action => action.CharacterActionType == type);
            mark.Node.Active = move is not null;
            var canBeLocked = type is HideoutActionType.OnFurniture or HideoutActionType.OnGround;
            // Only a move that exists but isn't released gets this colour. The list creates a new
            // cell for each item, so no earlier colour has to be restored.
            if (canBeLocked && move is { IsReleased: false }) mark.Color = _lockedColor;
        }
        // Voices are compared with the wearer's id rather than the resource id, which for a
        // costume is the costume's own.
        var hasVoice = courier is not null
            && VoicePackAppeal.UnlockedHideoutVoices().Any(voice => voice.CharacterId == HideoutMoves.WearerOf(courier));
        var isCostume = courier?.Category == HideoutResourceCategory.AnotherCostume;
        // A costume without an unlocked voice gives (false, true), so "Costume"; with neither, the
        // icon is hidden and no clip is played.
        var extra = (hasVoice, isCostume) switch
        {
            (true, true) => "Both",
            (true, false) => "Voice",
            (false, true) => "Costume",
            _ => null,
        };
        _additionalIcon.Node.Active = extra is not null;
        if (extra is not null) _additionalIcon.Play(extra);
        // Furniture and backdrops keep the base and frame of the template.
        if (courier is null) return;
        var frame = ThumbFrames.Of(ItemType.Character, (int)courier.Status.Rarity);
        _base.Sprite = ResourceLoader.LoadThumbBaseSprite(frame);
        _frame.Sprite = ResourceLoader.LoadThumbFrameSprite(frame);
    }

    /// <summary>Marks items of which none are left to place. For furniture, also shows how many are left.</summary>
    public void UpdateCount()
    {
        // With 2 of 5 left, furniture shows "2/5" and isn't marked; at 0 it shows "0/5" and is
        // marked. Other categories get the mark but no visible number.
        var isFurniture = Owned.Category == HideoutResourceCategory.Furniture;
        _count.Node.Active = isFurniture;
        _count.Value = $"{Owned.RemainingCount}/{Owned.OwnedResource.LayoutLimitCount}";
        _layoutedView.Active = Owned.RemainingCount < 1;
    }
}
