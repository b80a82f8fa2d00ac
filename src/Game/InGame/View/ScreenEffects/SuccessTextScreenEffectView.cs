namespace Ostra.InGame.View;

/// <summary>The road is done, and one of the party says so.</summary>
public sealed class SuccessTextScreenEffectView : StandCharacterScreenEffectView
{
    protected override Sprite? LoadCharacterSprite(int characterId) => ResourceLoader.LoadCutInLookSkillImage(characterId);
    protected override void ApplyViewSetting(CutInViewSetting setting) => setting.SuccessPerson.Apply(_charaImages);
}
