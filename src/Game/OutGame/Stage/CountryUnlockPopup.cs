using Ostra.Stores;

namespace Ostra.OutGame.Stage;

/// <summary>Tells the player that a new region is open. This happens once, however the popup is closed.</summary>
public sealed class CountryUnlockPopup : ChoicePopup
{
    Text _descriptionText = null!;
    Image _bannerImage = null!, _textSelectImage = null!;

    protected override void OnCreate() => TakesEnter = true;

    public void Setup(CountryType country)
    {
        // Show the recommended power, as some regions are too hard for players who have just unlocked them.
        var road = StageKind.Of(StageType.Normal).FindRow(new(StageType.Normal, MapMasterAPI.GetFirstStageIdOfCountry(country)));
        _descriptionText.Value = CommonTexts.Format("country_unlock_popup_description", MapMasterAPI.GetCountryTitle(country),
            $"{road?.RecommendPower:#,0}");
        _bannerImage.Sprite = ResourceLoader.LoadOutGameBanner($"SelectMap/bnr_select_map_{(int)country:D3}");
        PaintedName.Show(_textSelectImage, ResourceLoader.LoadSelectMapText((int)country), MapMasterAPI.GetCountryTitle(country));
        OnClose.Take(1).Subscribe(_ => EventBus.Instance.Publish(new MarkNewMapNoticeShownAction(country))).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }
}
