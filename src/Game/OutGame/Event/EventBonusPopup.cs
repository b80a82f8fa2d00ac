namespace Ostra.OutGame.Event;

/// <summary>Lists the couriers who earn more in an event, with buttons to recruit them and to put them into a team.</summary>
public class EventBonusPopup : ClosePopup
{
    const int ColumnCount = 3;

    Text _descriptionText = null!;
    EventBonusCellListController _controller = null!;
    CommonTextButton _goToGachaButton = null!, _goToTeamEditButton = null!;
    bool _isLeaving;

    /// <param name="title">What the bonus applies to; can be empty.</param>
    /// <param name="edit">Opens the teams; null for an event in which the whole crew takes part.</param>
    public void Setup(IReadOnlyList<EventBonusCharacterDto> couriers, string description, string title, Action recruit, Action? edit)
    {
        _descriptionText.Value = description;
        _controller.Open([.. couriers.Select(ThumbOf).Chunk(ColumnCount).Select(row => new EventBonusListDto(row))]);
        _goToTeamEditButton.Node.Active = edit is not null;
        BindLink(_goToGachaButton, recruit);
        if (edit is not null) BindLink(_goToTeamEditButton, edit);
        Setup(useDefaultButtonSE: true);

        EventBonusThumbDto ThumbOf(EventBonusCharacterDto courier) => new(
            RewardLookup.BuildDisplayRecord(ItemType.Character, courier.UniqId), title, EventBonusCalculator.ToPercent(courier),
            courier.IsOwned, courier.IsOwned ? CharacterAPI.GetDetail(courier.UniqId) : null);
    }

    void BindLink(CommonTextButton button, Action leave) => button.WhenTapped(() =>
    {
        _isLeaving = true;
        leave();
    }, canAnswer: () => !_isLeaving);
}

public sealed class MarathonEventEventBonusPopup : EventBonusPopup;

public sealed class EventBonusCellListController : ScrollableListView.AnimationController<EventBonusListDto, EventBonusCellView>
{
    float _cellSize = 200;

    protected override float CellViewSize => _cellSize;
}

/// <summary>A row of three couriers.</summary>
public sealed class EventBonusCellView : ScrollableListView.AnimationCellView<EventBonusListDto>
{
    List<EventBonusThumbView> _thumbViews = [];

    public override void SetData(EventBonusListDto? row)
    {
        base.SetData(row);
        if (row is null) return;
        _thumbViews.Fill(row.Items, (view, item) => view.Setup(item));
    }
}

/// <summary>A courier with its bonus. Couriers that the player doesn't own are faded; for the others, a long tap shows more.</summary>
public sealed class EventBonusThumbView : Component
{
    const float FadedAlpha = .42f;

    Thumb _thumb = null!;
    Image _pieceColor = null!, _tape = null!;
    Text _level = null!, _limitBreakCount = null!, _scoreBonusTitleText = null!, _scoreBonusText = null!;
    RarityView _rarityView = null!;
    CommonButton _button = null!;
    Node _levelTag = null!, _titlePlate = null!;
    CanvasGroup _stamp = null!;
    /// <summary>The backgrounds for bonuses from 30 %, from 20 %, and below.</summary>
    Sprite[] _ownedTapes = [];
    Sprite _missingTape = null!;
    int _percentFontSize = 17;
    EventBonusThumbDto? _courier;

    protected override void OnCreate() =>
        _button.OnTapLong.Where(_ => _courier is { IsOwned: true })
            .Subscribe(_ => ItemDetails.ShowOwned(ItemType.Character, _courier!.Thumbnail.ItemId)).AddTo(this);

    public void Setup(EventBonusThumbDto courier)
    {
        _courier = courier;
        var thumbnail = courier.Thumbnail;
        var status = courier.CharacterStatus;
        _thumb.Setup(thumbnail.ItemType, thumbnail.ItemId, ThumbFrames.Of(thumbnail.ItemType, thumbnail.BackgroundRarity));
        _pieceColor.Sprite = ResourceLoader.LoadPieceColourThumbnail((int)(thumbnail.RarityInfo?.PieceColor ?? 0));
        _rarityView.SetRarity(thumbnail.RarityInfo?.Rarity ?? 0);
        _levelTag.Active = courier.IsOwned;
        _limitBreakCount.Node.Active = status?.LimitBreakCount > 0;
        _level.Value = TextFormat.Level(status?.Level ?? 0);
        _limitBreakCount.Value = $"+{status?.LimitBreakCount}";
        _titlePlate.Active = courier.BonusTitle != "";
        _scoreBonusTitleText.Value = courier.BonusTitle;
        _scoreBonusText.Value = TextFormat.Percent($"+{courier.BonusPercent}")
            .Replace("%", $"<size={_percentFontSize}>%</size>");
        _tape.Sprite = courier.IsOwned ? _ownedTapes[Math.Clamp(3 - (int)courier.BonusPercent / 10, 0, _ownedTapes.Length - 1)]
            : _missingTape;
        _button.SetEnabled(courier.IsOwned);
        _stamp.Alpha = courier.IsOwned ? 1 : FadedAlpha;
    }
}
