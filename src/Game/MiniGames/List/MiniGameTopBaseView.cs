using Ostra.Stores;
using Shared.Audio;

namespace Ostra.MiniGames;

public sealed class MiniGameTopBaseView : MiniGameMenuView
{
    CommonButton _backButton = null!;
    MiniGameTopBannerListController _miniGameController = null!;

    public override void Setup()
    {
        MiniGameMapIconStore.Instance.SelectListReady.Subscribe(games => _miniGameController.Open(games)).AddTo(this);
        _backButton.Setup(SoundCatalogue.Se.Close);
        _backButton.OnClickOnce.Subscribe(_ => SceneNavigator.GoBack())
            .AddTo(this);
        _miniGameController.OnSelectDefendChattering.Subscribe(cell =>
        {
            AudioMixerOperator.PlaySe(SoundCatalogue.Se.Select);
            OpenMiniGame(cell.Data);
        }).AddTo(this);
    }

    static void OpenMiniGame(MiniGameEntry game)
    {
        if (game.IsMaintenance)
            Notices.Tell(PopupTexts.Confirm, LocalizedText.Get("mini-game-failure-reason-popup-description-for-maintenance"));
        else SceneNavigator.ChangeScene(new MiniInGameTopSceneContext(game.MiniGameId));
    }
}
