/*
 * Fills the images for a cleared map or area, then picks the pair of clips that Celebrate plays
 * for each kind of success. Setup has to come first, as the clips only animate what it has set.
 */
namespace Ostra.OutGame.Map.Effect;

/// <summary>Celebrates a cleared map, area or lap (all maps of a region) in the regions Old Harbour and Second Lap.</summary>
public sealed class MapClearView : ClearCelebration
{
    Image[] _areaImage = [], _areaNameImage = [], _mapNameImage = [];

    public void Setup(int resourceAreaId, int mapNumber, string areaName, string mapName)
    {
        foreach (var image in _areaImage) image.Sprite = ResourceLoader.LoadStageMapAreaImage(resourceAreaId);
        foreach (var image in _areaNameImage) PaintedName.Show(image, ResourceLoader.LoadAreaClearImage(resourceAreaId), areaName);
        // Without a positive map number, the map name images keep what they had.
        if (mapNumber > 0)
            foreach (var image in _mapNameImage) PaintedName.Show(image, ResourceLoader.LoadStageClearNameImage(mapNumber), mapName);
    }

    public Task Clear(CancellationToken token, bool isWait) => Celebrate("ClearShow", "ClearHide", isWait, token);
    public Task HokkaidoClear(CancellationToken token, bool isWait) => Celebrate("HokkaidoClearShow", "HokkaidoClearHide", isWait, token);

    public async Task AreaClear(CancellationToken token, bool isWait)
    {
        // The map's clip plays first without its hide clip or a tap, and the area's celebration
        // follows directly.
        await _animation.PlayAsTask("ClearShow", token);
        await Celebrate("AreaClearShow", "AreaClearHide", isWait, token);
    }

    public Task CountryClear(CancellationToken token, CountryType country) => country == CountryType.Re
        ? Celebrate("ZenkokuReClearShow", "ZenkokuReClearHide", true, token) : Celebrate("ZenkokuClearShow", "ZenkokuClearHide", true, token);
}
