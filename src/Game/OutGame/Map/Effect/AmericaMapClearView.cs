namespace Ostra.OutGame.Map.Effect;

/// <summary>
/// Celebrates a cleared map or lap (all maps of a region) in the regions Long Coast (`CountryType.America`) and
/// Warm Isles (`CountryType.Hawaii`), and a cleared area in Long Coast. Each region has its own instance.
/// </summary>
public sealed class AmericaMapClearView : ClearCelebration
{
    Image[] _areaImages = [], _areaTextShadowImages = [], _partBgImages = [], _countryTextImages = [], _clearTextImages = [];
    Text[] _partText = [];
    Image _flagImage = null!;

    public void Setup(CountryType country, int resourceAreaId, string mapName)
    {
        foreach (var image in _countryTextImages)
            PaintedName.Show(image, ResourceLoader.LoadCountryClearFirstImage(country), MapMasterAPI.GetCountryTitle(country));
        Show(_clearTextImages, ResourceLoader.LoadCountryClearSecondImage(country));
        Show(_areaImages, ResourceLoader.LoadCountryAreaImage(country, resourceAreaId));
        Show(_partBgImages, ResourceLoader.LoadCountryTextBase(country));
        Show(_areaTextShadowImages, ResourceLoader.LoadCountryClearTextShadow(country));
        foreach (var text in _partText) text.Value = mapName;
        _flagImage.Sprite = ResourceLoader.LoadCountryFlag(country);

        static void Show(Image[] images, Sprite? sprite)
        {
            foreach (var image in images) image.Sprite = sprite;
        }
    }

    public Task Clear(CancellationToken token, bool isWait) => Celebrate("PartShow", "PartHide", isWait, token);
    public Task AreaClear(CancellationToken token, bool isWait) => Celebrate("AreaShow", "AreaHide", isWait, token);
    public Task CountryClear(CancellationToken token) => Celebrate("CountryShow", "CountryHide", true, token);
}
