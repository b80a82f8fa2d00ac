using Ostra.Stores;

namespace Ostra.MiniGames;

public sealed class MiniGameTopBannerListController : SelectableScrollListView.AnimationController<MiniGameEntry, MiniGameTopBannerCellView>
{
    /// <summary>A cell is as high as its banner.</summary>
    protected override float GetCellViewSize(int dataIndex) => ResourceLoader.LoadMiniGameBanner(_data[dataIndex].BannerName)?.Size.Y ?? 0;
}

/// <summary>The banner of a mini-game. The last one may only announce that more are coming.</summary>
public sealed class MiniGameTopBannerCellView : SelectableScrollListView.AnimationCellView<MiniGameEntry, MiniGameTopBannerCellView>
{
    Image _miniGameBanner = null!;
    Node _frame = null!, _frameNoShadow = null!;
    Noti _noti = null!;

    public override void SetData(MiniGameEntry? game)
    {
        base.SetData(game);
        if (game is null) return;
        _miniGameBanner.Sprite = ResourceLoader.LoadMiniGameBanner(game.BannerName);
        _frame.Active = IsGame;
        _frameNoShadow.Active = !IsGame;
        _noti.SetNoti(IsGame && !game.Played);
    }

    public override void SetEnabled(bool enabled) => base.SetEnabled(enabled && IsGame);

    bool IsGame => _data is { MiniGameId: > 0 };
}
