using Ostra.InGame.GimmickModel;

namespace Ostra.InGame.View.Gimmick;

/// <summary>The ids of warps are their colours; <see cref="Gray"/> belongs to the rails.</summary>
public enum WarpColor { None, LightBlue, Pink, Yellow, Purple, Red, Orange, Green, Blue, Gray }

/// <summary>An entrance or exit, in the colour that it shares with its partner.</summary>
public sealed class WarpGimmickView : GimmickView
{
    static readonly Vector3 InLineScale = new(.3f, .3f, .3f), OutLineScale = new(-.3f, -.3f, .3f);

    Picture _warpFg = null!, _warpLightBg = null!, _warpLightFg = null!, _warpAllLight = null!, _warpRingLight = null!;
    Node _particleLineArea = null!;

    public override void Setup(IGimmickModel gimmick)
    {
        base.Setup(gimmick);
        var warp = (WarpGimmickModel)gimmick;
        SetView(warp.WarpType, warp.WarpId);
    }

    public void SetView(WarpType kind, int id)
    {
        PlaySpawn();
        if (!Enum.IsDefined((WarpColor)id)) return;
        var color = ((WarpColor)id).ToString().ToLowerInvariant();
        _warpFg.Sprite = ResourceLoader.LoadWarpForegroundSprite(color);
        _warpLightBg.Sprite = _warpLightFg.Sprite = ResourceLoader.LoadWarpLightSprite(color);
        _warpAllLight.Sprite = ResourceLoader.LoadWarpAllSprite(color);
        _warpRingLight.Sprite = ResourceLoader.LoadWarpSprite(color);
        // The lines of an exit run the other way.
        if (ResourceLoader.LoadWarpLineTemplate(color)?.Create(_particleLineArea) is { } lines)
            lines.Place.LocalScale = kind == WarpType.In ? InLineScale : OutLineScale;
    }
}
