namespace Ostra.Debugging;

/// <summary>The debug panel: lists the pages for the current scenes, and shows the open one. The game goes on behind it.</summary>
public sealed class DebugPanel : Component
{
    const string Title = "Developers";

    /// <summary>The open page. It is static, so that it opens again with the panel.</summary>
    static OstraDebugOptions? _page;

    CommonButton _backButton = null!, _closeButton = null!;
    Text _title = null!, _log = null!;
    Node _mark = null!;
    DebugPanelList _list = null!;
    string _newest = "", _shown = "";

    protected override void OnCreate()
    {
        _backButton.OnClick.Subscribe(_ => Show(null)).AddTo(this);
        _closeButton.OnClick.Subscribe(_ => OstraDebugger.Instance.Close()).AddTo(this);
        _list.Pressed.Subscribe(button => Node.Run(button.Press)).AddTo(this);
        Scenes.Loaded.Merge(Scenes.Unloaded).Subscribe(_ => Show(_page)).AddTo(this);
        Log.Written += Note;
    }

    protected override void OnStart() => Show(_page);
    protected override void OnDestroy() => Log.Written -= Note;

    void Note(LogLine line) => _newest = line.Text;

    protected override void OnUpdate()
    {
        if (_shown == _newest) return;
        _shown = _newest;
        // The beginning is enough here; the log has the whole text.
        _log.Value = _shown.Trim().Split('\n')[0].Replace('<', '(').Replace('>', ')');
    }

    /// <param name="page">Null for the list of all pages.</param>
    void Show(OstraDebugOptions? page)
    {
        OstraDebugOptions[] offered = [.. DebugPages.In(Scenes.Names)];
        _page = page is not null && offered.Contains(page) ? page : null;
        _backButton.Node.Active = _page is not null;
        _mark.Active = _page is null;
        _title.Value = _page is null ? Title : DebugPages.NameOf(_page);
        _list.Setup(_page is null ? Index(offered) : DebugPages.EntriesOf(_page));
    }

    /// <summary>Returns the list of pages. Those without entries are only named.</summary>
    List<DebugEntry> Index(OstraDebugOptions[] offered)
    {
        var pages = offered.ToLookup(page => DebugPages.EntriesOf(page).Count > 0);
        return
        [
            .. pages[true].Select(page => new DebugButton(DebugPages.NameOf(page), () =>
            {
                Show(page);
                return Task.CompletedTask;
            })),
            new DebugNote("Without entries yet: " + string.Join(", ", pages[false].Select(DebugPages.NameOf))),
        ];
    }
}
