using Ostra.Stores;

namespace Ostra.UI;

/// <summary>One field of a stamp card: its reward, and whether it has been stamped.</summary>
public sealed class ProgressRewadThumbView : Component
{
    const string StampAnimationKey = "ShowStamp";

    Image _thumb = null!;
    Text _countText = null!, _numberText = null!;
    Node _stamp = null!, _stampEffect = null!, _stampBg = null!, _glitterEffect = null!, _nextFrame = null!, _definiteBadge = null!;
    [States(StampAnimationKey)]
    ClipPlayer _stampAnimetion = null!;

    public void Setup(GachaStampRewardDto place)
    {
        var guaranteed = place.ItemType == ItemType.ImmediateGachaDefinitePickup
            ? ResourceLoader.LoadGachaPickupGuaranteedThumbnail(place.GachaId) : null;
        _definiteBadge.Active = guaranteed is not null;
        _thumb.Sprite = guaranteed ?? place.ItemType switch
        {
            ItemType.Character => ResourceLoader.LoadCharacterThumb128(place.ItemId),
            ItemType.SupportCard => ResourceLoader.LoadSupportCardThumbSprite(place.ItemId),
            ItemType.CharacterLimitBreakPersonal => ResourceLoader.LoadOmamoriSprite(place.ItemId),
            ItemType.GachaTicket => ResourceLoader.LoadGenericItemSprite(place.ItemType, 0),
            _ => ResourceLoader.LoadItemThumbSprite(place.ItemType, 0),
        };
        var isDraw = GachaAPI.IsImmediateTicket((int)place.ItemType);
        _countText.Value = place.ItemType switch
        {
            ItemType.Character or ItemType.SupportCard when place.ItemValue <= 1 => "",
            ItemType.GachaTicket => "",
            _ => isDraw ? "" : $"x{place.ItemValue:N0}",
        };
        _numberText.Value = $"{place.Number}";
        _glitterEffect.Active = isDraw && place.ItemType != ItemType.ImmediateGachaDefiniteSelect;

        _nextFrame.Active = !place.IsLast && place.IsNext;
        if (place is { IsLast: true, IsNext: true })
            GachaTopStore.Instance.StampRewardTapped.Subscribe(_ => _nextFrame.Active = true).AddTo(this);
        _stampEffect.Active = false;
        _stamp.Active = _stampBg.Active = !place.IsStampedNow && place.IsStamped;
        if (place.IsStampedNow)
            _stampAnimetion.Play(StampAnimationKey, () => EventBus.Instance.Publish(new GachaStampRewardTappedAction()));
    }
}
