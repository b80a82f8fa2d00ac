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
        _newIcon.Active = !owned.OwnedResource.IsCognized;
        MarkCourier(owned.OwnedResource as OwnedCharacterResource);
    }

    void MarkCourier(OwnedCharacterResource? courier)
    {
        foreach (var (i, mark) in _kinds.Index())
        {
            var moves = courier?.Actions.Where(action => action.CharacterActionType == (HideoutActionType)(i + 1)).ToArray() ?? [];
            mark.Node.Active = moves.Length > 0;
            if (moves.Length > 0 && (HideoutActionType)(i + 1) is HideoutActionType.OnFurniture or HideoutActionType.OnGround
                && !moves[0].IsReleased) mark.Color = _lockedColor;
        }
        var hasVoice = courier is not null
            && VoicePackAppeal.UnlockedHideoutVoices().Any(voice => voice.CharacterId == HideoutMoves.WearerOf(courier));
        var isCostume = courier?.Category == HideoutResourceCategory.AnotherCostume;
        _additionalIcon.Node.Active = hasVoice || isCostume;
        if (hasVoice || isCostume) _additionalIcon.Play(hasVoice && isCostume ? "Both" : isCostume ? "Costume" : "Voice");
        if (courier is null) return;
        var frame = ThumbFrames.Of(ItemType.Character, (int)courier.Status.Rarity);
        _base.Sprite = ResourceLoader.LoadThumbBaseSprite(frame);
        _frame.Sprite = ResourceLoader.LoadThumbFrameSprite(frame);
    }

    /// <summary>Marks items of which none are left to place. For furniture, also shows how many are left.</summary>
    public void UpdateCount()
    {
        var isFurniture = Owned.Category == HideoutResourceCategory.Furniture;
        _count.Node.Active = isFurniture;
        _count.Value = $"{Owned.RemainingCount}/{Owned.OwnedResource.LayoutLimitCount}";
        _layoutedView.Active = Owned.RemainingCount < 1;
    }
}
