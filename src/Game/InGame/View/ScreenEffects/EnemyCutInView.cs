using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>The cut-in of a boss before its skill.</summary>
public sealed class EnemyCutInView : SkillCutInView
{
    public override Task Show()
    {
        BattleSound.Play(SoundCatalogue.Group.Se.Enemy, SoundCatalogue.Se.PuzzleSkillStar3);
        return base.Show();
    }

    protected override Sprite? LoadCharacterSprite(int characterId) => ResourceLoader.LoadCutInSkillImage(characterId);
    protected override Sprite? LoadTextSprite(int characterId) => ResourceLoader.LoadCutInEnemySkillText(characterId);
    protected override string SkillNameOf(int characterId) => SkillMasterAPI.GetCharacterSkillName(characterId);
}
