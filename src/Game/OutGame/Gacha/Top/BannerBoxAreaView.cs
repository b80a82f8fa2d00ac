using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>All gachas side by side. The one in the middle is the one that the screen shows.</summary>
public sealed class BannerBoxAreaView : SimpleViewBase
{
    BannerSlideBoxController _bannerSlideBoxController = null!;
    readonly GachaBannerBox _box = new();

    public override void Setup()
    {
        GachaTopStore.Instance.GachaListChanged.Take(1).Subscribe(gachas =>
        {
            Node.Active = gachas.Count > 1;
            _bannerSlideBoxController.Init(_box);
            _box.SetGachas(gachas);
            _box.CurrentIndex.Skip(1).Subscribe(index => EventBus.Instance.Publish(new SelectGachaAction(_box.DisplayItems[index].Index)))
                .AddTo(this);
        }).AddTo(this);
        GachaTopStore.Instance.InitialGachaSelected.Subscribe(_box.Focus).AddTo(this);
    }
}
