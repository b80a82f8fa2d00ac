/*
 * Shows one result in three steps, which belong in this order. Setup fills in the picture, effect
 * and stars and locks the button, SetIcon then plays what became of the item, and SetDetailButton
 * finally unlocks the button for a long tap.
 */
namespace Ostra.OutGame.Gacha;

/// <summary>A drawn item, and what became of it: it is new, it breaks a limit, or it is converted into coins.</summary>
public sealed class RewardThumbView : Component
{
    const string NewAnimationKey = "New_Loop", LimitAnimationKey = "Limit_Loop", ShowAnimationKey = "Show";

    Thumb _thumb = null!;
    [States(NewAnimationKey, LimitAnimationKey, ShowAnimationKey)]
    ClipPlayer _thumbAnime = null!;
    Node[] _rarityStars = [], _effectsRealities = [];
    Node _newIcon = null!, _limitBreak = null!;
    Text _limitBreakCount = null!, _convertItemCount = null!;
    Image _pieceIcon = null!;
    CommonButton _button = null!;

    public void Setup(GachaResultItem entry)
    {
        var type = (ItemType)entry.ItemType;
        _thumb.Setup(type, entry.ItemId, ThumbFrames.Of(type, entry.Rarity));
        // Rarity 3 takes the third effect, at index 2. A rarity below 1 falls back to index 1, the
        // second effect, and an index past the end shows none.
        if (_effectsRealities.ElementAtOrDefault(entry.Rarity >= 1 ? entry.Rarity - 1 : 1) is { } effect) effect.Active = true;
        // Other types get 0 stars, whatever their rarity.
        var stars = type is ItemType.Character or ItemType.SupportCard or ItemType.AnotherCostume or ItemType.Parts ? entry.Rarity : 0;
        for (var i = 0; i < _rarityStars.Length; i++) _rarityStars[i].Active = i < stars;
        _button.SetEnabled(false);
    }

    public void SetIcon(GachaResultItem entry)
    {
        _pieceIcon.Node.Active = (ItemType)entry.ItemType == ItemType.Character;
        if (_pieceIcon.Node.Active) _pieceIcon.Sprite = ResourceLoader.LoadPieceColourThumbnail(entry.PlayableCharacter?.PieceColor ?? 0);
        _thumbAnime.Stop();
        _thumbAnime.Node.Active = true;
        _newIcon.Active = entry.IsNew;
        // The order decides: a new item shows as new even if it is converted or has a limit break
        // count, and a converted one doesn't show its limit break.
        if (entry.IsNew) _thumbAnime.Play(NewAnimationKey);
        else if (!entry.IsConverted && entry.LimitBreakCount > 0)
        {
            _limitBreak.Active = true;
            _limitBreakCount.Value = $"+{entry.LimitBreakCount}";
            _thumbAnime.Play(LimitAnimationKey);
        }
        else
        {
            if (entry.IsConverted) _convertItemCount.Value = $"x{entry.RewardVal:N0}";
            _thumbAnime.Play(ShowAnimationKey);
        }
    }

    public void SetDetailButton(GachaResultItem entry)
    {
        _button.SetEnabled(true);
        // Taps on other types are ignored in the handler, though their button is enabled as well.
        _button.OnTapLong.Subscribe(_ =>
        {
            var type = (ItemType)entry.ItemType;
            var id = entry.ItemId;
            if (type is not (ItemType.Character or ItemType.SupportCard)) return;
            // During the tutorial, the player doesn't own the results yet.
            var isOwned = type == ItemType.Character ? CharacterAPI.Find(id) is not null : SupportCardAPI.Get(id) is not null;
            if (isOwned) ItemDetails.ShowOwned(type, id);
            else ItemDetails.Show(type, id, ThumbFrames.Of(type, entry.Rarity), _thumb);
        }).AddTo(this);
    }
}
