/*
 * Holds what the upgrade pages for couriers and keepsakes share. Setup binds the buttons to the
 * abstract methods, opens the page when the store announces it, and shows the inventory when its
 * list arrives. Subclasses supply the kind, the streams and the destinations.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>A page that leads to all upgrades for couriers, or for keepsakes.</summary>
public abstract class GrowUIView : SimpleViewBase
{
    CommonButton _listButton = null!, _growLevelButton = null!, _limitBreakButton = null!, _backButton = null!;
    protected CharacterTopAnimationView _animeView = null!;

    protected abstract ItemType Kind { get; }
    protected abstract CharacterTopPage Page { get; }
    protected abstract Observable<IReadOnlyList<CharacterInventoryItemDto>> List { get; }
    protected abstract Task Open();
    protected abstract void Close();
    protected abstract void RequestList();
    protected abstract void GoToLevels();
    protected abstract void GoToLimitBreaks();

    public override void Setup()
    {
        // The tap only requests the list. The popup opens later, when List emits and ShowList
        // runs.
        _listButton.WhenTapped(RequestList, SoundCatalogue.Se.Collect);
        BindLink(_growLevelButton, GoToLevels);
        BindLink(_limitBreakButton, GoToLimitBreaks);
        _backButton.WhenTapped(Close, SoundCatalogue.Se.Close);
        // The store announces every page on one stream, so each view reacts only to its own.
        CharacterTopStore.Instance.OnPageChanged.Where(page => page == Page).Subscribe(_ => Node.Run(Open)).AddTo(this);
        List.Subscribe(ShowList).AddTo(this);
    }

    protected void BindLink(CommonButton button, Action go)
    {
        button.WhenTapped(go, SoundCatalogue.Se.Collect);
    }

    void ShowList(IReadOnlyList<CharacterInventoryItemDto> items) =>
        AppServices.PopupProvider.Provide<InventoryListPopup>().SetupList(Kind, items);
}
