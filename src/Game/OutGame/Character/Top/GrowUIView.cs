using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>A page that leads to everything by which couriers, or keepsakes, grow.</summary>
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
        _listButton.Setup(SoundCatalogue.Se.Collect);
        _listButton.OnClickDefendChattering.Subscribe(_ => RequestList()).AddTo(this);
        Lead(_growLevelButton, GoToLevels);
        Lead(_limitBreakButton, GoToLimitBreaks);
        _backButton.Setup(SoundCatalogue.Se.Close);
        _backButton.OnClickDefendChattering.Subscribe(_ => Close()).AddTo(this);
        CharacterTopStore.Instance.OnPageChanged.Where(page => page == Page).Subscribe(_ => Node.Run(Open)).AddTo(this);
        List.Subscribe(ShowList).AddTo(this);
    }

    protected void Lead(CommonButton button, Action go)
    {
        button.Setup(SoundCatalogue.Se.Collect);
        button.OnClickDefendChattering.Subscribe(_ => go()).AddTo(this);
    }

    void ShowList(IReadOnlyList<CharacterInventoryItemDto> items) =>
        AppServices.PopupProvider.Provide<InventoryListPopup>().SetupList(Kind, items);
}
