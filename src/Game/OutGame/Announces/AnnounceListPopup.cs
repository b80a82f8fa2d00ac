using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>
/// Lists the game's news and known issues. An item counts as read once it has been opened. When the player leaves a tab, all its items
/// count as read, except for news about prizes of scratch cards.
/// </summary>
public sealed class AnnounceListPopup : ClosePopup
{
    Toggle _newsToggle = null!, _bugsToggle = null!;
    Noti _newsNoti = null!, _bugsNoti = null!;
    AnnounceListController _controller = null!;
    Node _emptyText = null!;

    public void SetUp(IReadOnlyList<AnnounceDTO> announces)
    {
        _newsToggle.SetSilently(true);
        _bugsToggle.SetSilently(false);
        Bind(_newsToggle, AnnounceTab.News);
        Bind(_bugsToggle, AnnounceTab.Bugs);
        var store = AnnounceStore.Instance;
        store.ListUpdated.Subscribe(UpdateAnnounceList).AddTo(this);
        store.AnnounceSelected.Subscribe(AnnounceDetailPopup.Open).AddTo(this);
        store.UnreadNewsCount.Subscribe(_newsNoti.SetNoti).AddTo(this);
        store.UnreadBugCount.Subscribe(_bugsNoti.SetNoti).AddTo(this);
        _controller.OnSelectDefendChattering.Subscribe(cell =>
        {
            PlaySe(SoundCatalogue.Se.Select);
            EventBus.Instance.Publish(new SelectAnnounceAction(cell.Data));
        }).AddTo(this);
        UpdateAnnounceList(announces);
        Setup(useDefaultButtonSE: true);
    }

    void Bind(Toggle toggle, AnnounceTab tab) => toggle.Changed.Where(isOn => isOn).Subscribe(_ =>
    {
        PlaySe(SoundCatalogue.Se.Select);
        _controller.ForgetPosition();
        EventBus.Instance.Publish(new ChangeAnnounceTabAction(tab));
    }).AddTo(this);

    void UpdateAnnounceList(IReadOnlyList<AnnounceDTO> announces)
    {
        _emptyText.Active = announces.Count == 0;
        _controller.SetUp(announces);
    }
}
