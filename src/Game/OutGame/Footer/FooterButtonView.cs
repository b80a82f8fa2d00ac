using Shared.Audio;

namespace Ostra.OutGame.Footer;

/// <summary>A tab of the footer. After a tap, it ignores further ones until <see cref="Setup"/> is called again.</summary>
public sealed class FooterButtonView : Component
{
    readonly Subject<string> _onTap = new();

    string _sceneName = "";
    string[] _activeSceneNames = [];
    Node _normalBase = null!, _btnNormalBase = null!, _activeBase = null!, _btnActiveBase = null!, _newIcon = null!;
    CommonButton _button = null!;
    IDisposable? _tapSubscription;

    public CommonButton Button => _button;
    public Observable<string> OnClickOnceEvent => _onTap;

    /// <summary>Highlights the tab if the scene is its own or one that is reached through it.</summary>
    public void Setup(string sceneName)
    {
        var isLit = sceneName == _sceneName || _activeSceneNames.Contains(sceneName);
        _normalBase.Active = _btnNormalBase.Active = !isLit;
        _activeBase.Active = _btnActiveBase.Active = isLit;
        _button.Setup(SoundCatalogue.Se.Collect);
        _tapSubscription?.Dispose();
        _tapSubscription = _button.OnClickOnce.Subscribe(_ => _onTap.OnNext(_sceneName)).AddTo(this);
    }

    public bool IsEqualToSceneName(string sceneName) => _sceneName.Length > 0 && _sceneName == sceneName;
    public void SetNewIconActive(bool isNew) => _newIcon.Active = isNew;
}
