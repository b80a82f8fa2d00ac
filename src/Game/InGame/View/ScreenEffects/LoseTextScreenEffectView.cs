using Ostra.Stores;
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>The stage is lost: try again, or go back to where it was chosen.</summary>
public sealed class LoseTextScreenEffectView : ScreenEffectView
{
    CommonTextButton _goMapButton = null!, _retryButton = null!;
    Text _staminaText = null!;
    CanvasGroup _wrapperCanvasGroup = null!;

    public void Setup()
    {
        var setup = BoardModel.Instance.Setup;
        _goMapButton.Node.Active = !BoardModel.Instance.IsFirstTutorialPlay;
        _goMapButton.Setup("", SoundCatalogue.Se.Close);
        _goMapButton.OnClickOnce.Subscribe(_ => Node.Run(GoToMapAsync)).AddTo(this);

        var stamina = StaminaStore.Instance;
        stamina.Initialize();
        stamina.Stamina.Subscribe(count => _staminaText.Value = ShortCount(count)).AddTo(this);
        var retry = new StageRetry(this, setup, "lose-text-screen-effect-view-");
        _retryButton.Setup(LocalizedText.Format("lose-text-screen-effect-view-continue-description", retry.StaminaCost),
            SoundCatalogue.Se.Collect);
        retry.Bind(_retryButton);
    }

    static string ShortCount(int count)
    {
        var most = CommonConstants.GetInt("stamina_view_max_count");
        return most > 0 && count > most ? $"{most}+" : count.ToString();
    }

    public override async Task Show()
    {
        _wrapperCanvasGroup.Blocks = false;
        BattleSound.StopMusic();
        BattleSound.Play(SoundCatalogue.Group.Se.InGameCommon, SoundCatalogue.Se.ResultFailed);
        await base.Show();
        EnableButtonsLater(_wrapperCanvasGroup);
    }

    async Task GoToMapAsync()
    {
        _wrapperCanvasGroup.Blocks = false;
        await _animation.PlayAsTask("Hide", Node.Life);
        Publish(new ResultClosedMessage());
    }
}
