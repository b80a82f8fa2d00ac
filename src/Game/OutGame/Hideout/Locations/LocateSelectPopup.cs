using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>All hideouts of the player: to move into one, name it, or let others see it.</summary>
public sealed class LocateSelectPopup : BasePopup
{
    CommonButton _closeButton = null!, _helpButton = null!;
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
        _captionView.Value = CommonTexts.GetText("hideout_locate_select_caption",
            LocalizedText.Get("locate-select-popup-caption-view-default"));
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        _helpButton.WhenTapped(ShowHelp);
        Refresh(locations);
        _content.ShowInTurn(inARow: 2);
        Show();
    }

    /// <summary>Shows both pages, or nothing if one is missing.</summary>
    static void ShowHelp()
    {
        var help = CommonConstants.GetInt("hideout_locate_tutorial_id", 26);
        var rows = TutorialMasterAPI.GetPages(help);
        int[] phases = [CommonConstants.GetInt("hideout_locate_tutorial_phase1", 1),
            CommonConstants.GetInt("hideout_locate_tutorial_phase2", 2)];
        HelpPage[] pages = [.. from page in phases.Index()
            let row = rows.Find(row => row.Phase == page.Item) where row is not null
            select new HelpPage((TutorialType)help, TutorialContentType.Image, page.Index + 1, row.Title, row.Message, row.Path)];
        if (pages.Length == phases.Length) AppServices.PopupProvider.Provide<TutorialSlidePopup>().Setup(pages, PopupTexts.Close);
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
