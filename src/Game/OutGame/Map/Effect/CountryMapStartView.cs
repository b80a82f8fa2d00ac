using Shared.Audio;

namespace Ostra.OutGame.Map.Effect;

/// <summary>Introduces a map in the regions that have no images of their map names, and show them as text.</summary>
public sealed class CountryMapStartView : Component
{
    [States("Show")]
    ClipPlayer _animation = null!;
    Image _areaImage = null!, _partBgImage = null!;
    Text _partText = null!;

    public void Setup(int resourceAreaId, string mapName, CountryType country)
    {
        _areaImage.Sprite = ResourceLoader.LoadCountryAreaImage(country, resourceAreaId);
        _partBgImage.Sprite = ResourceLoader.LoadCountryTextBase(country);
        _partText.Value = mapName;
    }

    public Task Show(CancellationToken token) => _animation.PlayAsTask("Show", token);
    public void PlaySE() => AudioMixerOperator.PlaySe(SoundCatalogue.Se.Map.MapKenName);
}
