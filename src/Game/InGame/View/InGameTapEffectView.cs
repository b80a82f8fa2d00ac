namespace Ostra.InGame.View;

/// <summary>Makes taps glitter on the result screens and the offer of more moves. On the board, that would hide the pieces.</summary>
public sealed class InGameTapEffectView : SimpleViewBase
{
    const string Path = "Prefab/Tap/TapEffectView";

    TapEffectView? _tapEffectView;
    bool _isCameraAligned;

    public override void Setup()
    {
        _tapEffectView = Locator.Instance.Resolve<ITapEffectHost>()?.GetOrCreateView<TapEffectView>(Path);
        _tapEffectView?.Setup();
        SetActiveTapEffect(false);
    }

    public void SetActiveTapEffect(bool active)
    {
        if (active && !_isCameraAligned) AlignCamera();
        _tapEffectView?.SetTapEffectActive(active);
    }

    void AlignCamera()
    {
        if (Camera.Main is not { } main || TapEffectHost.Instance.Camera is not { } overlay) return;
        var place = main.Place.Position;
        var over = overlay.Place.Position;
        overlay.Place.Position = new(place.X, place.Y, over.Z);
        _isCameraAligned = true;
    }
}
