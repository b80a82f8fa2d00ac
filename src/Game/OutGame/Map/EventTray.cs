namespace Ostra.OutGame.Map;

/// <summary>Keeps the keys of all that goes on in town out of the way until the player wants them. Its own mark tells of theirs.</summary>
public sealed class EventTray : Component
{
    CommonButton _openButton = null!, _closeButton = null!;
    Node _noti = null!;
    [States("Show", "Hide")]
    ClipPlayer _tray = null!;
    List<Node> _marks = [];
    List<TownCall> _calls = [];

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
        if (_tray.Node.Active) LetOneSpeakInEachRow();
    }

    /// <summary>More balloons beside each other can't be told apart.</summary>
    void LetOneSpeakInEachRow()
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

    /// <summary>It would be seen if the tray were open.</summary>
    bool IsOn(Node mark)
    {
        for (var node = mark; node is not null && node != _tray.Node; node = node.Parent)
            if (!node.Active) return false;
        return true;
    }
}
