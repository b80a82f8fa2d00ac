using Ostra.Stores;

namespace Ostra.UI;

/// <summary>The picture between two scenes: the country that the player is in, a courier on the way, and tips.</summary>
public sealed class LoadingScreenView : Component
{
    [States("Show", "Hide")]
    ClipPlayer _screenAnimation = null!;
    [States("Show", "Hide")]
    ClipPlayer? _tipsAnimation;
    Text _tipsText = null!;
    List<Node> _characterObjects = [];
    Image _backGround = null!;
    Place _limitedEditionParent = null!;
    string[]? _tips;
    int _tip;

    public async Task Show(CancellationToken cancellation)
    {
        var store = LoadingScreenStore.Instance;
        store.Initialize();
        store.TipsPublished.Subscribe(tips => _tips = tips).AddTo(this);
        EventBus.Instance.Publish(new RequestLoadingTipsAction());
        // Before the first download, the template's own background stays.
        _backGround.Sprite = ResourceLoader.LoadCommonBackground(store.Country) ?? _backGround.Sprite;
        foreach (var courier in _characterObjects) courier.Active = false;
        _characterObjects[Dice.Shared.Range(0, _characterObjects.Count)].Active = true;
        Decorate(store.CurrentResourceSet?.LoadingPath);
        await _screenAnimation.PlayAsTask("Show", cancellation);
    }

    /// <summary>Adds the decoration of a limited edition.</summary>
    void Decorate(string? path)
    {
        if (path is null or AppConstants.UnsetText) return;
        if (ResourceLoader.LoadLoadingTemplate(path) is { } template) template.Create(_limitedEditionParent.Node).Index = 0;
    }

    public Task Hide(CancellationToken cancellation) => _screenAnimation.PlayAsTask("Hide", cancellation);

    /// <summary>Shows one tip after another until it is cancelled.</summary>
    public async Task PlayTips(CancellationToken cancellation)
    {
        try
        {
            while (_tips is { Length: > 0 } tips)
            {
                _tipsText.Value = tips[_tip++ % tips.Length];
                if (_tipsAnimation is null) return;
                await _tipsAnimation.PlayAsTask("Show", cancellation);
                await Wait.Seconds(CommonConstants.GetInt("loading_tips_interval"), cancellation);
                await _tipsAnimation.PlayAsTask("Hide", cancellation);
            }
        }
        catch (OperationCanceledException) { }
    }
}
