using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>All hideouts of the player: to move into one, name it, or let others see it.</summary>
public sealed class LocateSelectPopup : BasePopup
{
    CommonButton _closeButton = null!, _helpButton = null!;
    Text _captionView = null!;
    Node _content = null!;
    Template _cellTemplate = null!;
    readonly List<LocateSelectInnerCellView> _tiles = [];
    readonly Subject<HideoutLocation> _onSelect = new(), _onPublish = new();
    readonly Subject<(HideoutLocation, string)> _onRename = new();

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;
    public Observable<HideoutLocation> OnSelectLocate => _onSelect;
    public Observable<HideoutLocation> OnPublishLocate => _onPublish;
    public Observable<(HideoutLocation Location, string Name)> OnRenameLocate => _onRename;

    public void Setup(IReadOnlyList<HideoutLocation> locations)
    {
        _captionView.Value = CommonTexts.GetText("hideout_locate_select_caption",
            LocalizedText.Get("locate-select-popup-caption-view-default"));
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        _helpButton.WhenTapped(ShowHelp);
        Refresh(locations);
        _content.ShowInTurn(rowsPerStep: 2);
        Show();
    }

    /// <summary>Shows both pages, or nothing if one is missing.</summary>
    static void ShowHelp()
    {
        var help = CommonConstants.GetInt("hideout_locate_tutorial_id", 26);
        var rows = TutorialMasterAPI.GetPages(help);
        int[] phases = [CommonConstants.GetInt("hideout_locate_tutorial_phase1", 1),
            CommonConstants.GetInt("hideout_locate_tutorial_phase2", 2)];
        List<HelpPage> pages = [];
        foreach (var phase in phases)
        {
            if (rows.Find(row => row.Phase == phase) is not { } page) return;
            pages.Add(new((TutorialType)help, TutorialContentType.Image, pages.Count + 1, page.Title, page.Message, page.Path));
        }
        AppServices.PopupProvider.Provide<TutorialSlidePopup>().Setup(pages, PopupTexts.Close);
    }

    /// <summary>Keeps the tiles: a tap on one may have ended the typing of a name in another, and has to count, too.</summary>
    public void Refresh(IReadOnlyList<HideoutLocation> locations)
    {
        while (_tiles.Count < locations.Count) _tiles.Add(CreateTile());
        foreach (var (tile, location) in _tiles.Zip(locations)) tile.SetData(location);
    }

    LocateSelectInnerCellView CreateTile()
    {
        var tile = _cellTemplate.Create<LocateSelectInnerCellView>(_content);
        tile.OnSelectLocate.Subscribe(_ => _onSelect.OnNext(tile.Location)).AddTo(tile);
        tile.OnPublishLocate.Subscribe(_ => _onPublish.OnNext(tile.Location)).AddTo(tile);
        tile.OnRenameLocate.Subscribe(name => _onRename.OnNext((tile.Location, name))).AddTo(tile);
        return tile;
    }
}
