using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>The couriers who can awaken, and the chosen one as it is now.</summary>
public sealed class CharacterAwakeningTopBaseView : SimpleViewBase
{
    CommonButton _backButton = null!, _yesButton = null!, _helpButton = null!, _helpButtonWhenCharacterListEmpty = null!;
    CharacterAwakeningTopStatusView _statusView = null!;
    InventoryListView _inventoryListView = null!;
    Node _normalUIRoot = null!, _emptyUIRoot = null!;
    Text _emptyText = null!;

    /// <summary>The courier to open if none is selected because the filters hide them all.</summary>
    int _smallestUniqId;

    public void Setup(int selectUniqId)
    {
        var store = CharacterAwakeningStore.Instance;
        var bus = EventBus.Instance;
        _backButton.Setup(SoundCatalogue.Se.Close);
        _backButton.OnClickOnce.Subscribe(_ => SceneNavigator.GoBack(new CharacterTopSceneContext())).AddTo(this);
        _yesButton.Setup(SoundCatalogue.Se.Collect);
        _yesButton.OnClickOnce.Subscribe(_ =>
        {
            var selected = _inventoryListView.SelectedUniqId;
            SceneNavigator.ChangeScene(new CharacterAwakeningDetailSceneContext(selected > 0 ? selected : _smallestUniqId));
        }).AddTo(this);
        foreach (var help in (ReadOnlySpan<CommonButton>)[_helpButton, _helpButtonWhenCharacterListEmpty])
            help.WhenTapped(() => bus.Publish(new ShowHelpPagesAction(TutorialType.CharaAwakening)));

        _inventoryListView.SetupForAwakening();
        _inventoryListView.Selected.Subscribe(item =>
        {
            SceneNavigator.RememberChoice(item.Thumbnail.ItemId);
            bus.Publish(new SelectAwakeningCharacterAction(item.Thumbnail.ItemId));
        }).AddTo(this);
        store.OnShowStatus.Subscribe(shown => _statusView.Show(shown.UniqId, shown.Status)).AddTo(this);
        store.OnInventoryList.Subscribe(couriers =>
        {
            _normalUIRoot.Active = couriers.Count > 0;
            _emptyUIRoot.Active = couriers.Count == 0;
            if (CharacterAwakeningStore.IsEverybodyAwake) _emptyText.Value = LocalizedText.Get("character-awakening-top-base-view-everybody-awake");
            _yesButton.SetInteractable(couriers.Count > 0);
            _smallestUniqId = couriers.Min(courier => (int?)courier.Thumbnail.ItemId) ?? 0;
            _inventoryListView.Show(couriers);
            _inventoryListView.Select(selectUniqId);
        }).AddTo(this);
        bus.Publish(new LoadAwakeningCharacterListAction());
    }
}
