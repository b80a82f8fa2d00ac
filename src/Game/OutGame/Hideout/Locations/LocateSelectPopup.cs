namespace Ostra.OutGame.Hideout;

/// <summary>All hideouts of the player: to move into one, name it, or let others see it.</summary>
public sealed class LocateSelectPopup : BasePopup
{
    CommonButton _closeButton = null!;
    Text _captionView = null!;
    Node _content = null!;
    Template _cellTemplate = null!;
    readonly Subject<HideoutLocation> _onSelect = new(), _onPublish = new();
    readonly Subject<(HideoutLocation, string)> _onRename = new();

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;
    public Observable<HideoutLocation> OnSelectLocate => _onSelect;
    public Observable<HideoutLocation> OnPublishLocate => _onPublish;
    public Observable<(HideoutLocation Location, string Name)> OnRenameLocate => _onRename;

    public void Setup(IReadOnlyList<HideoutLocation> locations)
    {
        _captionView.Value = CommonTexts.GetText("hideout_locate_select_caption", LocalizedText.Get("locate-select-popup-caption-view-default"));
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        Refresh(locations);
        Show();
    }

    public void Refresh(IReadOnlyList<HideoutLocation> locations)
    {
        foreach (var old in _content.Children.ToArray()) old.Destroy();
        foreach (var location in locations)
        {
            var tile = _cellTemplate.Create<LocateSelectInnerCellView>(_content);
            tile.SetData(location);
            tile.OnSelectLocate.Subscribe(_ => _onSelect.OnNext(location)).AddTo(tile);
            tile.OnPublishLocate.Subscribe(_ => _onPublish.OnNext(location)).AddTo(tile);
            tile.OnRenameLocate.Subscribe(name => _onRename.OnNext((location, name))).AddTo(tile);
        }
    }
}
