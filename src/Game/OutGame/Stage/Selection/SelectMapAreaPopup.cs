using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;

namespace Ostra.OutGame.Stage;

/// <summary>Asks for the country to go to. Whoever opened it shows its maps then.</summary>
public sealed class SelectMapAreaPopup : BasePopup
{
    CommonButton _closeButton = null!, _stageClearPassButton = null!;
    AreaCellStageView[] _cells = [];

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(CountrySelectData data)
    {
        for (var i = 0; i < _cells.Length; i++)
        {
            _cells[i].Node.Active = i < data.Countries.Count;
            if (i < data.Countries.Count) _cells[i].Setup(data.Countries[i]);
        }
        _stageClearPassButton.Node.Active = data.StageClearPassOnSale;
        _stageClearPassButton.OnClickDefendChattering.Subscribe(_ => Doors.TellClosed()).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    public AreaCellStageView? FindCell(CountryType country) => Array.Find(_cells, cell => cell.Node.Active && cell.Country == country);
}

/// <summary>One country.</summary>
public sealed class AreaCellStageView : Component
{
    CommonButton _cellButton = null!;
    Image _backGroundImage = null!, _labelTextImage = null!;
    Node _newObject = null!, _lockObject = null!;
    Text _lockText = null!;

    public CountryType Country { get; private set; }

    public void Setup(CountryEntry entry)
    {
        Country = entry.Country;
        _backGroundImage.Sprite = ResourceLoader.LoadOutGameBanner($"SelectMap/bnr_select_map_{(int)entry.Country:D3}");
        _labelTextImage.Sprite = ResourceLoader.LoadSelectMapText((int)entry.Country);
        (_newObject.Active, _lockObject.Active, _lockText.Value) = (entry.IsNew, entry.IsLocked, entry.LockText);
        _cellButton.Setup(SoundCatalogue.Se.Pop, 1000);
        _cellButton.SetInteractable(!entry.IsLocked);
        _cellButton.OnClickDefendChattering.Subscribe(_ => EventBus.Instance.Publish(new ShowAreaSelectAction(entry.Country))).AddTo(this);
    }
}
