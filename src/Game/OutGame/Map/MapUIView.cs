using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;
using ZQ.Lumenfold;

namespace Ostra.OutGame.Map;

/// <summary>Says where the player is, and leads to training and mini-games.</summary>
public sealed class MapUIView : SimpleViewBase
{
    public const string ShowAnimationKey = "Show", HideAnimationKey = "Hide";
    const int TapGuard = 1000;

    [States(ShowAnimationKey, HideAnimationKey)]
    ClipPlayer _animation = null!;
    Text _mapNumberText = null!, _areaNameText = null!, _mapNameText = null!, _trainingStageNotiText = null!;
    CommonButton _trainingStageButton = null!, _miniGameButton = null!;
    Node _trainingStageNoti = null!, _miniGameNoti = null!, _miniGamePoint = null!;

    public override void Setup()
    {
        var map = MapStore.Instance;
        // What is told of the map comes first.
        map.ProgressUpdated.Take(1).DelayFrame(1).Subscribe(_ => _animation.Play(ShowAnimationKey)).AddTo(this);
        map.AreaTitle.Skip(1).Subscribe(title =>
        {
            if (title is not null) (_mapNumberText.Value, _areaNameText.Value, _mapNameText.Value) = ($"{title.AreaNumber}", title.AreaName, title.MapName);
        }).AddTo(this);
        map.NoticeWord.Subscribe(word =>
        {
            _trainingStageNoti.Active = word.Length > 0;
            _trainingStageNotiText.Value = word;
        }).AddTo(this);
        _trainingStageButton.Setup(SoundCatalogue.Se.Pop, TapGuard);
        _trainingStageButton.OnClickDefendChattering.Subscribe(_ => Go(SceneNames.OutGameTrainingStage, new TrainingStageSceneContext(SceneNames.OutGameMap, false))).AddTo(this);
        BindMiniGames();
    }

    void BindMiniGames()
    {
        var games = MiniGameMapIconStore.Instance;
        games.Initialize();
        _miniGamePoint.Active = MiniGameMapIconStore.IsIconPeriod;
        _miniGameNoti.Active = games.HasUnplayed;
        _miniGameButton.Setup(SoundCatalogue.Se.Pop, TapGuard);
        _miniGameButton.OnClickDefendChattering.Subscribe(_ =>
        {
            if (!games.AllInMaintenance) Go(SceneNames.OutGameMiniGameTop, new MiniGameTopSceneContext(SceneNames.OutGameMap));
            else AppServices.PopupProvider.Provide<CommonPopup>(PopupPaths.CommonPopup)
                .Setup(PopupTexts.Confirm, LocalizedText.Get("mini-game-failure-reason-popup-description-for-all-maintenance"), "OK");
        }).AddTo(this);
    }

    internal static void Go<T>(string sceneName, T context) where T : SceneContextBase
    {
        if (Doors.IsOpen(sceneName)) SceneNavigator.ChangeScene(sceneName, SceneConnectMode.Single, context, null, isFooterTransition: false);
    }
}
