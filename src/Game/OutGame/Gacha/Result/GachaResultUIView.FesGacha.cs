using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>This part handles draws at a festival.</summary>
partial class GachaResultUIView
{
    void FollowFesGacha()
    {
        var store = FesGachaStore.Instance;
        store.PlayConfirm.Subscribe(GachaPopups.AskBeforePlay).AddTo(this);
        store.GaugeProgress.Subscribe(shown => GachaPopups.ShowRewardGauge(shown.Progress, shown.Confirm)).AddTo(this);
        store.OutOfTerm.Subscribe(_ => GachaPopups.TellOutOfTerm("fes-gacha-out-term-popup", () =>
            SceneNavigator.ChangeScene(new MapSceneContext()))).AddTo(this);
        store.ResultReady.Take(1).Subscribe(_ => ShowDraw()).AddTo(this);
    }
}
