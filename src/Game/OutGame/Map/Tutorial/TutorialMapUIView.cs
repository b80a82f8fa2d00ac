using Ostra.Stores;

namespace Ostra.OutGame.Map.Tutorial;

/// <summary>The sign that says where the player is.</summary>
public sealed class TutorialMapUIView : SimpleViewBase
{
    public const string ShowAnimationKey = "Show";

    [States(ShowAnimationKey)]
    ClipPlayer _animation = null!;
    Text _mapNumberText = null!, _areaNameText = null!, _mapNameText = null!;

    public override void Setup()
    {
        _animation.Play1Frame(ShowAnimationKey);
        MapStore.Instance.ProgressUpdated.Take(1).Subscribe(_ => LoadingScreen.WhenGone(this, () => _animation.Play(ShowAnimationKey)))
            .AddTo(this);
        MapStore.Instance.AreaTitle.Subscribe(title =>
        {
            if (title is not null)
            {
                _mapNumberText.Value = $"{title.AreaNumber}";
                _areaNameText.Value = title.AreaName;
                _mapNameText.Value = title.MapName;
            }
        }).AddTo(this);
    }
}
