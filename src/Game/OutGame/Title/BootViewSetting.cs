namespace Ostra.OutGame.Title;

/// <summary>The settings of one variant of the title screen, made in its template.</summary>
public sealed class BootViewSetting : Component
{
    string _name = "", _bgmName = "", _seTapToStartName = "", _seLogoEffectName = "", _titleCallVoicePath = "";
    Text _appVer = null!, _userId = null!;
    CommonButton _start = null!, _titleMenuButton = null!, _twitter = null!;
    [States("Show", "Wait")]
    ClipPlayer _openingAnimation = null!;
    Node _tapBlocker = null!;
    TitleAnimationEventTrigger _titleAnimationEventTrigger = null!;
    float _animationSkipNormalizedTime = .853125f;
    int _titleCallVoiceCount;
    Image? _backGroundBlack, _backGroundColor;
    Node? _invitation;

    public Text AppVer => _appVer;
    public Text UserId => _userId;
    public CommonButton Start => _start;
    public ClipPlayer OpeningAnimation => _openingAnimation;
    public CommonButton TitleMenuButton => _titleMenuButton;
    public CommonButton Twitter => _twitter;

    /// <summary>Swallows taps until the opening has come to its end.</summary>
    public Node TapBlocker => _tapBlocker;
    public TitleAnimationEventTrigger TitleAnimationEventTrigger => _titleAnimationEventTrigger;

    /// <summary>The position to which a tap skips the opening animation.</summary>
    public float AnimationSkipNormalizedTime => _animationSkipNormalizedTime;
    public string BgmName => _bgmName;
    public string SeTapToStartName => _seTapToStartName;
    public string SeLogoEffectName => _seLogoEffectName;

    /// <summary>The path of the voices that say the title. {0} stands for the number of the voice in two digits.</summary>
    public string TitleCallVoicePath => _titleCallVoicePath;
    public int TitleCallVoiceCount => _titleCallVoiceCount;
    public Image? BackGroundBlack => _backGroundBlack;
    public Image? BackGroundColor => _backGroundColor;

    /// <summary>Shows "Tap to start", as long as a tap does something.</summary>
    public void ShowInvitation(bool isShown)
    {
        if (_invitation is not null) _invitation.Active = isShown;
    }

    public override string ToString() => _name;
}
