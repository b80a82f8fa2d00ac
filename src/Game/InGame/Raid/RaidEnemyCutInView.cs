using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>The cut-in of a raid boss before it strikes, with its voice and the name of its skill.</summary>
public sealed class RaidEnemyCutInView : StandCharacterScreenEffectView
{
    List<Image> _textImages = [];

    public override void Setup(int characterId, bool isEnemy)
    {
        foreach (var image in _textImages)
            PaintedName.Show(image, ResourceLoader.LoadCutInEnemyRaidSkillText(characterId), SkillMasterAPI.GetCharacterSkillName(characterId));
        base.Setup(characterId, isEnemy);
    }

    public override Task Show()
    {
        if (RaidEnemyModel.Instance.AttackVoice is { Length: > 0 } voice) BattleSound.Play(SoundCatalogue.Group.Voice.Root, RaidVoice.PathOf(voice));
        BattleSound.Play(SoundCatalogue.Group.Se.Enemy, SoundCatalogue.Se.PuzzleSkillStar3);
        return base.Show();
    }
}

/// <summary>The voices of raid bosses.</summary>
static class RaidVoice
{
    public static string PathOf(string file) => $"Audio/Voice/Raid/{BoardModel.Instance.Setup.Key.EventId:000}/{file}";
}
