namespace Ostra.OutGame.Map;

/// <summary>A drawer with the buttons of everything that goes on in town. Its badge is on while any badge inside is.</summary>
public sealed class EventTray : Component
{
    CommonButton _openButton = null!, _closeButton = null!;
    Node _noti = null!;
    [States("Show", "Hide")]
    ClipPlayer _tray = null!;
    List<Node> _marks = [];
    List<EventBadge> _calls = [];

    protected override void OnCreate()
    {
        _tray.Node.Active = false;
        _openButton.OnClick.Subscribe(_ =>
        {
            _tray.Node.Active = true;
            _tray.Play("Show");
        }).AddTo(this);
        _closeButton.OnClick.Subscribe(_ => _tray.Play("Hide", () => _tray.Node.Active = false)).AddTo(this);
    }

    protected override void OnUpdate()
    {
        var isAnyOn = false;
        foreach (var mark in _marks) isAnyOn |= IsOn(mark);
        _noti.Active = isAnyOn;
        if (_tray.Node.Active) ShowOneBalloonPerRow();
    }

    /// <summary>Shows one balloon per row and only dots for the others, as balloons side by side can't be told apart.</summary>
    void ShowOneBalloonPerRow()
    {
        var row = float.NaN;
        foreach (var call in _calls)
        {
            if (!IsOn(call.Node)) continue;
            var height = call.Place.Position.Y;
            call.IsSmall = MathF.Abs(height - row) < 1;
            row = height;
        }
    }

    /// <summary>Whether the node would be visible if the drawer were open.</summary>
    bool IsOn(Node mark)
    {
        for (var node = mark; node is not null && node != _tray.Node; node = node.Parent)
            if (!node.Active) return false;
        return true;
    }
}
