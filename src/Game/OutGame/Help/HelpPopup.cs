using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>The help: a list of topics, the texts of a topic, and a single text. It can also open with one text alone.</summary>
public sealed class HelpPopup : BasePopup
{
    enum HelpPopupMode { Top = 0, Detail = 1, Description = 2 }

    CommonTextButton _closeButton = null!;
    Button _backButton = null!;
    HelpListTopController _helpListTopController = null!;
    HelpListDetailController _helpListDetailController = null!;
    HelpListDescriptionController _helpListDescriptionController = null!;
    HelpPopupMode _mode;

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup()
    {
        var store = Prepare();
        _backButton.Clicked.WithSe(SoundCatalogue.Se.Select).Subscribe(_ => GoBack()).AddTo(this);
        store.OnTopList.Subscribe(topics =>
        {
            ShowPage(HelpPopupMode.Top);
            _helpListTopController.Open(topics);
        }).AddTo(this);
        store.OnDetailList.Subscribe(entries =>
        {
            ShowPage(HelpPopupMode.Detail);
            _helpListDetailController.Open(entries);
        }).AddTo(this);
        store.OnSelectedEntry.Subscribe(entry =>
        {
            ShowPage(HelpPopupMode.Description);
            _helpListDescriptionController.Setup(entry);
        }).AddTo(this);
        EventBus.Instance.Publish(new RequestHelpTopAction());
        Show();
    }

    /// <summary>Opens a single text, without a way back to the lists.</summary>
    public void Setup(int categoryId, int helpId)
    {
        var store = Prepare();
        store.OnOpenedEntry.WhereNotNull().Subscribe(entry =>
        {
            ShowPage(HelpPopupMode.Description);
            _backButton.Node.Active = false;
            _helpListDescriptionController.Setup(entry);
        }).AddTo(this);
        EventBus.Instance.Publish(new OpenHelpEntryAction(categoryId, helpId));
        Show();
    }

    HelpStore Prepare()
    {
        _closeButton.SetSeEnabled(false);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        return HelpStore.Instance;
    }

    void GoBack()
    {
        if (_mode == HelpPopupMode.Description) ShowPage(HelpPopupMode.Detail);
        else if (_mode == HelpPopupMode.Detail) EventBus.Instance.Publish(new RequestHelpTopAction());
    }

    void ShowPage(HelpPopupMode mode)
    {
        _mode = mode;
        _backButton.Node.Active = mode != HelpPopupMode.Top;
        _helpListTopController.Node.Active = mode == HelpPopupMode.Top;
        _helpListDetailController.Node.Active = mode == HelpPopupMode.Detail;
        _helpListDescriptionController.Node.Active = mode == HelpPopupMode.Description;
    }
}
