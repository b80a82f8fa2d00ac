namespace Ostra.OutGame.Map;

/// <summary>The parts of a button that leads to a special page. Each page has a button template of its own.</summary>
public sealed class SpecialPageTransitionButtonSetting : Component
{
    CommonButton _button = null!;
    Text _countdownNumText = null!, _countdownDayTimeText = null!;
    Node _countdownTextParentObj = null!, _newNotiObj = null!, _notiObj = null!;

    public CommonButton Button => _button;
    public Text CountdownNumText => _countdownNumText;
    public Text CountdownDayTimeText => _countdownDayTimeText;
    public Node CountdownTextParentObj => _countdownTextParentObj;
    public Node NewNotiObj => _newNotiObj;
    public Node NotiObj => _notiObj;
}
