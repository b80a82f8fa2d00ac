namespace Ostra.OutGame.Gacha;

/// <summary>Loads the pictures for the steps of a step-up gacha, from the folder of its banner.</summary>
static class GachaStepPictures
{
    public static Sprite? Load(GachaBaseEntity gacha, GachaStepupDetailEntity step)
    {
        var folder = gacha.BannerImg[..Math.Max(0, gacha.BannerImg.LastIndexOf('/'))];
        return ResourceLoader.LoadSpriteInFolder(folder, $"{folder[(folder.LastIndexOf('/') + 1)..]}_step_{step.GachaStepupCount:D2}");
    }
}
