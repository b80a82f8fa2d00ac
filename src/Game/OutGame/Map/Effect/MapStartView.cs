using Shared.Audio;

namespace Ostra.OutGame.Map.Effect;

/// <summary>A map of Old Harbour begins: a picture of the area, then the painted names.</summary>
public sealed class MapStartView : Component
{
    [States("Show")]
    ClipPlayer _animation = null!;
    Image _areaImage = null!, _areaNameImage = null!, _mapNameImage = null!;

    public void Setup(int resourceAreaId, int mapNumber)
    {
        _areaImage.Sprite = ResourceLoader.LoadStageMapAreaImage(resourceAreaId);
        _areaNameImage.Sprite = ResourceLoader.LoadAreaStartImage(resourceAreaId);
        _mapNameImage.Sprite = ResourceLoader.LoadStageStartNameImage(mapNumber);
    }

    public Task Show(CancellationToken token) => _animation.PlayAsTask("Show", token);
    public void PlaySE() => AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.Root, SoundCatalogue.Se.Map.MapKenName, false);
}
