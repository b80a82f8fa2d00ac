using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>
/// Upgrades a courier or keepsake. The player chooses which one on the first page, and how far on the second. The back button returns to the first page.
/// </summary>
public abstract class UpgradeMainView : SimpleViewBase
{
    CommonButton _backButton = null!, _yesButton = null!;
    Text _yesButtonLabel = null!;
    Node _selectTargetListObject = null!, _selectMaterialListObject = null!, _shortageMaterial = null!, _shortageOstraCoin = null!;
    InventoryListView _inventoryListView = null!;
    bool _isMaterialSelect;
    int _firstSelectUniqId;
    string _prevSceneName = "";

    protected abstract ItemType Kind { get; }

    /// <summary>The text key of the upgrade button.</summary>
    protected abstract string UpgradeLabel { get; }
    protected int SelectedUniqId => _inventoryListView.SelectedUniqId;

    /// <summary>The courier to return to on the awakening screen: the one that the player came for, even if another was upgraded last.</summary>
    protected virtual int CharacterToAwaken => _firstSelectUniqId;

    protected virtual void OnSelected(CharacterInventoryItemDto item)
    {
        if (Kind == ItemType.Character) EventBus.Instance.Publish(new ChangeSelectCharacterAction(item.Thumbnail.ItemId));
        else EventBus.Instance.Publish(new ChangeSelectSupportCardAction(item.Thumbnail));
    }

    protected abstract void StartMaterialSelect();
    protected abstract void RequestConfirm();

    /// <summary>Called on the return to the first page, to discard what was planned.</summary>
    protected virtual void OnReturnToList() => RequestList();

    public void Setup(int firstSelectUniqId, string prevSceneName)
    {
        _firstSelectUniqId = firstSelectUniqId;
        _prevSceneName = prevSceneName;
        _backButton.Setup(SoundCatalogue.Se.Close);
        _yesButton.Setup(SoundCatalogue.Se.Collect);
        _backButton.WhenTapped(GoBack);
        _yesButton.WhenTapped(GoOn);
        _inventoryListView.Setup(Kind);
        _inventoryListView.Selected.Subscribe(item =>
        {
            if (!_isMaterialSelect) _yesButton.SetInteractable(true);
            SceneNavigator.RememberChoice(item.Thumbnail.ItemId);
            OnSelected(item);
        }).AddTo(this);
        (Kind == ItemType.Character ? CharacterStore.Instance.OnGotoCharacterInventoryList : SupportCardListStore.Instance.CardList)
            .Subscribe(ShowList).AddTo(this);
        Bind();
        ShowPage(isMaterialSelect: false);
        RequestList();
    }

    /// <summary>Subscribes to the streams of the screen's store.</summary>
    protected abstract void Bind();

    void RequestList()
    {
        if (Kind == ItemType.Character) EventBus.Instance.Publish(new GotoCharacterInventoryListAction());
        else EventBus.Instance.Publish(new RefreshSupportCardListAction());
    }

    void ShowList(IReadOnlyList<CharacterInventoryItemDto> items)
    {
        _inventoryListView.Show(items);
        _inventoryListView.Select(SelectedUniqId > 0 ? SelectedUniqId : _firstSelectUniqId);
    }

    void GoOn()
    {
        if (_isMaterialSelect) RequestConfirm();
        else if (SelectedUniqId > 0)
        {
            ShowPage(isMaterialSelect: true);
            StartMaterialSelect();
        }
    }

    void GoBack()
    {
        if (_isMaterialSelect) ReturnToList();
        else Leave();
    }

    void ReturnToList()
    {
        ShowPage(isMaterialSelect: false);
        OnReturnToList();
    }

    /// <summary>Returns to the list after an upgrade, and reloads it.</summary>
    protected void Complete()
    {
        ReturnToList();
        RequestList();
    }

    void ShowPage(bool isMaterialSelect)
    {
        _isMaterialSelect = isMaterialSelect;
        _selectTargetListObject.Active = !isMaterialSelect;
        _selectMaterialListObject.Active = isMaterialSelect;
        _yesButtonLabel.Value = LocalizedText.Get(isMaterialSelect ? UpgradeLabel : "const-button-select");
        ShowState(hasItems: true, hasCoins: true, canGoOn: isMaterialSelect || SelectedUniqId > 0);
    }

    /// <summary>If both items and coins are missing, only the items are mentioned.</summary>
    protected void ShowState(bool hasItems, bool hasCoins, bool canGoOn)
    {
        _shortageMaterial.Active = !hasItems;
        _shortageOstraCoin.Active = hasItems && !hasCoins;
        _yesButton.SetInteractable(canGoOn);
    }

    void Leave()
    {
        _backButton.SetInteractable(false);
        if (_prevSceneName == SceneNames.OutGameCharacterAwakeningDetail)
            SceneNavigator.GoBack(new CharacterAwakeningDetailSceneContext(CharacterToAwaken));
        else SceneNavigator.GoBack(new CharacterTopSceneContext());
    }

    /// <summary>Makes the button show the conditions for the selected courier's awakening.</summary>
    protected void BindAwakening(CommonButton button)
    {
        button.WhenTapped(() => EventBus.Instance.Publish(new ShowAwakeningConditionAction(SelectedUniqId)));
        CharacterAwakeningStore.Instance.OnShowConditions.Subscribe(shown => AppServices.PopupProvider
            .Provide<CharacterAwakeningConditionPopup>().Setup(shown.UniqId, shown.Conditions)).AddTo(this);
    }
}
