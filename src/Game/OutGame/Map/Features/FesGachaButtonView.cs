using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>The button for the festival's recruiting, shown while that is open.</summary>
public sealed class FesGachaButtonView : Component
{
    CommonButton _fesGachaButton = null!;
    Image _icon = null!;
    Noti _fesGachaNoti = null!;

    public void Setup()
    {
        FesGachaStore.Instance.ButtonState.Subscribe(Show).AddTo(this);
        _fesGachaButton.Node.Active = false;
        _fesGachaNoti.SetNoti(false);
        _fesGachaButton.WhenTapped(() => SceneNavigator.ChangeScene(new FesGachaTopSceneContext()));
    }

    void Show(FesGachaButtonStateDto state)
    {
        Node.Active = _fesGachaButton.Node.Active = state.HasFesGacha;
        if (!state.HasFesGacha) return;
        _fesGachaNoti.SetNoti(state.CanPlayFree);
        _icon.Sprite = ResourceLoader.LoadFesGachaButton(state.FesGachaId);
    }
}
