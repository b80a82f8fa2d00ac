namespace Ostra.OutGame.Passes;

/// <summary>An offer to buy the premium track.</summary>
public sealed record PassOffer(string Price, Action Buy, bool TakesGems = false);

/// <param name="Claim">Collects the reward.</param>
public sealed record PassSlot(ThumbnailDto Thumbnail, int Amount, PassRewardState State, Func<Task> Claim, PassOffer Offer)
{
    /// <summary>Whether there is no reward. A step can have one on only one of the tracks.</summary>
    public bool IsEmpty => Thumbnail.ItemType == default;
}

/// <summary>A step of a pass, whichever pass it is: what everybody gets, and what the premium track adds.</summary>
/// <param name="Label">A level, or the name of a district.</param>
/// <param name="IsPassed">Whether the player is beyond this step.</param>
public sealed record PassRow(string Label, bool IsReached, bool IsPassed, bool IsLast, PassSlot Free, PassSlot Premium);

public sealed class GamePassRewardListController : ScrollableListView.AnimationController<PassRow, GamePassRewardListCellView>
{
    protected override float CellViewSize => 116;

    /// <summary>Updates the list, and keeps the scroll position.</summary>
    public void SetUp(IEnumerable<PassRow> rows)
    {
        var isNew = _data.Count == 0;
        var position = _scroller.Position;
        Open(rows, isNew);
        _scroller.Position = Math.Min(position, _scroller.ScrollSize);
    }

    /// <summary>Scrolls to the first step with a reward to collect, or else to the player's current step.</summary>
    public void JumpToCurrent()
    {
        var waiting = _data.FindIndex(row => row.Free.State == PassRewardState.Receivable
            || row.Premium.State == PassRewardState.Receivable);
        _scroller.JumpTo(waiting >= 0 ? waiting : Math.Max(0, _data.FindIndex(row => !row.IsPassed) - 1));
    }
}

public sealed class GamePassRewardListCellView : ScrollableListView.AnimationCellView<PassRow>
{
    GamePassRewardThumbView _normalThumb = null!, _premiumThumb = null!;
    Text _levelText = null!, _nameText = null!;
    Node _levelObj = null!, _nameObj = null!, _currentLevelCompleteObj = null!, _nextLevelCompleteObj = null!, _dotsDownObj = null!;
    Node _levelReachedObj = null!;

    public override void SetData(PassRow? row)
    {
        base.SetData(row);
        if (row is null) return;
        _normalThumb.Setup(row.Free);
        _premiumThumb.Setup(row.Premium);
        // If the label contains a number, only that is shown, in a badge. This includes districts that are named by number.
        var number = string.Concat(row.Label.SkipWhile(letter => !char.IsAsciiDigit(letter)).TakeWhile(char.IsAsciiDigit));
        _levelObj.Active = number.Length > 0;
        _nameObj.Active = number.Length == 0;
        _levelText.Value = number;
        _nameText.Value = row.Label;
        _levelReachedObj.Active = row.IsReached;
        _currentLevelCompleteObj.Active = row.IsReached;
        _nextLevelCompleteObj.Active = row.IsPassed && !row.IsLast;
        _dotsDownObj.Active = !row.IsLast;
    }
}

/// <summary>One reward. A tap collects it, a long tap tells more.</summary>
public sealed class GamePassRewardThumbView : Component
{
    Thumb _thumb = null!;
    Text _valueText = null!;
    Image _pieceColor = null!;
    RarityView _rarityView = null!;
    CommonButton _button = null!;
    Node _lockObj = null!, _availableObj = null!, _receivedObj = null!;
    PassSlot? _slot;

    protected override void OnCreate()
    {
        _button.OnClickDefendChattering.Where(_ => _slot is { State: PassRewardState.Receivable }).Subscribe(_ => Node.Run(_slot!.Claim))
            .AddTo(this);
        _button.OnTapLong.Where(_ => _slot is not null).Subscribe(_ => ShowDetail(_slot!)).AddTo(this);
    }

    public void Setup(PassSlot slot)
    {
        _slot = slot;
        Node.Active = !slot.IsEmpty;
        if (slot.IsEmpty) return;
        var item = slot.Thumbnail;
        var state = slot.State;
        _thumb.Setup(item.ItemType, item.ItemId, FrameOf(item));
        _valueText.Value = $"x{slot.Amount:N0}";
        _valueText.Node.Active = slot.Amount > 1;
        _pieceColor.Node.Active = item.ItemType == ItemType.Character;
        if (_pieceColor.Node.Active) _pieceColor.Sprite = ResourceLoader.LoadPieceColourThumbnail((int)(item.RarityInfo?.PieceColor ?? 0));
        var hasStars = item.ItemType is ItemType.Character or ItemType.SupportCard;
        _rarityView.SetRarity(hasStars ? item.RarityInfo?.Rarity ?? 0 : 0);
        _lockObj.Active = state == PassRewardState.Lock;
        _availableObj.Active = state == PassRewardState.Receivable;
        _receivedObj.Active = state == PassRewardState.Received;
    }

    static ThumbFrame FrameOf(ThumbnailDto item) => ThumbFrames.Of(item.ItemType, item.BackgroundRarity);

    void ShowDetail(PassSlot slot)
    {
        var item = slot.Thumbnail;
        var popups = AppServices.PopupProvider;
        switch (item.ItemType)
        {
            case var _ when slot.State != PassRewardState.Lock: ItemDetails.Show(item.ItemType, item.ItemId, FrameOf(item), _thumb); break;
            case ItemType.Character: popups.Provide<CharacterDetailPopup>().OfferPremium(slot.Offer).Setup(item.ItemId); break;
            case ItemType.SupportCard: popups.Provide<SupportCardDetailPopup>().OfferPremium(slot.Offer).Setup(item.ItemId); break;
            default:
                PremiumRewardPopup popup = slot.Offer.TakesGems ? popups.Provide<EventPassItemDetailPopup>() : popups.Provide<UserLevelPassItemDetailPopup>();
                popup.Setup(item.ItemType, item.ItemId, FrameOf(item), slot.Offer);
                break;
        }
    }
}
