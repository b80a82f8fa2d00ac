using Shared.Audio;

namespace Ostra.OutGame.Map.Effect;

/// <summary>Introduces a map in the regions that have images of their map names: first a picture of the area, then the names.</summary>
public sealed class MapStartView : Component
{
    [States("Show")]
    ClipPlayer _animation = null!;
    Image _areaImage = null!, _areaNameImage = null!, _mapNameImage = null!;

    public void Setup(int resourceAreaId, int mapNumber, string areaName, string mapName)
    {
        _areaImage.Sprite = ResourceLoader.LoadStageMapAreaImage(resourceAreaId);
        PaintedName.Show(_areaNameImage, ResourceLoader.LoadAreaStartImage(resourceAreaId), areaName);
        PaintedName.Show(_mapNameImage, ResourceLoader.LoadStageStartNameImage(mapNumber), mapName);
    }

    public Task Show(CancellationToken token) => _animation.PlayAsTask("Show", token);
    public void PlaySE() => AudioMixerOperator.PlaySe(SoundCatalogue.Se.Map.MapKenName);
}
