using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>One team hands over to the next.</summary>
public sealed class RaidChangeTeamView : ScreenEffectView
{
    public override Task Show()
    {
        BattleSound.Play("SE", SoundCatalogue.Se.RaidTeamChange);
        return base.Show();
    }
}
