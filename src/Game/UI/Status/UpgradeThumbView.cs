using Shared.Audio;

namespace Ostra.UI;

/// <summary>The courier or keepsake that is being upgraded, in a frame that celebrates each step.</summary>
public abstract class UpgradeThumbView : Component
{
    /// <summary>Seconds until the fanfare, which comes with the level-up text. Before it, the gauge can be heard.</summary>
    const float FanfareDelaySeconds = .3f;
    const string LevelUp = "Show_01", SkillUp = "Show_02", LimitBreak = "Show_03";

    [States(LevelUp, SkillUp, LimitBreak)]
    ClipPlayer _statusAnimation = null!;
    Text _limitBreakValueText = null!;

    public Task PlayLevelUp() => Celebrate(LevelUp, SoundCatalogue.Se.LevelUp, FanfareDelaySeconds);
    public Task PlaySkillUp() => Celebrate(SkillUp, SoundCatalogue.Se.LevelUp);

    public Task PlayLimitBreak(int gain)
    {
        _limitBreakValueText.Value = $"+{gain}";
        return Celebrate(LimitBreak, SoundCatalogue.Se.Limitup);
    }

    protected virtual void Cheer(bool isCheering) { }

    async Task Celebrate(string state, string sound, float soundAfter = 0)
    {
        Cheer(true);
        Later.Call(soundAfter, () => AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.LevelUp, sound, false), Node);
        _statusAnimation.Stop();
        await _statusAnimation.PlayAsTask(state, Node.Life);
        // The animation may have been started again meanwhile.
        if (_statusAnimation.IsPlaying(state)) return;
        _statusAnimation.Stop();
        Cheer(false);
    }
}
