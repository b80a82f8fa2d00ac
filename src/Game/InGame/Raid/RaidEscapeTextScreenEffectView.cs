using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>Shown when the player has given up a raid. There are no rewards, and one way out.</summary>
public sealed class RaidEscapeTextScreenEffectView : RaidLostScreenEffectView
{
    protected override string Sound => SoundCatalogue.Se.ResultFailed;

    public void Setup() => SetupWayBack();
}

/// <summary>The base of the screens after a lost raid. The boss has the last word; then the player can leave.</summary>
public abstract class RaidLostScreenEffectView : ScreenEffectView
{
    CanvasGroup _wrapperCanvasGroup = null!;
    CommonTextButton _backButton = null!;

    protected abstract string Sound { get; }

    protected void SetupWayBack()
    {
        _backButton.Setup("", SoundCatalogue.Se.Collect);
        _backButton.OnClickOnce.Subscribe(_ => Publish(new RaidReturnToTopAction())).AddTo(this);
    }

    public override async Task Show()
    {
        _wrapperCanvasGroup.Blocks = false;
        try
        {
            BattleSound.StopMusic();
            BattleSound.Play(SoundCatalogue.Group.Se.InGameCommon, Sound);
            await base.Show();
            if (RaidInGameModel.Instance.StageRow?.RaidBossFailVoiceFileName is { Length: > 1 } voice)
                BattleSound.Play(SoundCatalogue.Group.Voice.Root, RaidVoice.PathOf(voice));
            await BeforeLeavingAsync();
        }
        finally
        {
            _wrapperCanvasGroup.Blocks = true;
        }
    }

    protected virtual Task BeforeLeavingAsync() => Task.CompletedTask;
}
