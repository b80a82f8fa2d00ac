namespace Ostra.InGame.View;

/// <summary>The cut-in of an awakened courier, who fills the whole screen.</summary>
public sealed class SkillFullScreenCutInView : SkillCutInView
{
    protected override Sprite? LoadCharacterSprite(int characterId) => ResourceLoader.LoadCutInLookSkillImageLarge(characterId);
    protected override CutInViewSetting? LoadViewSetting(int characterId) => null;
}
