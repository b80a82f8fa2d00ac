using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Mission.View;

using Selection = SelectableScrollListView.SelectCellView<MissionItemDto, MissionItemListCellView>;

/// <summary>A mission: its progress, its reward, and the one button that helps at the moment.</summary>
public sealed class MissionItemListCellView : SelectableScrollListView.AnimationCellView<MissionItemDto, MissionItemListCellView>
{
    const float ReceivedAlpha = .5f;

    readonly Subject<Selection> _tapped = new();

    Text _titleText = null!, _scoreText = null!, _progressText = null!;
    Image _conditionImage = null!, _progressBar = null!;
    Node _scoreObject = null!, _newIcon = null!, _receivedObject = null!, _finishedBar = null!, _claimableFrame = null!;
    CommonButton _challengeButton = null!, _receiveButton = null!, _videoButton = null!, _skipVideoButton = null!;
    RewardItemThumbView _rewardThumbView = null!;

    public MissionItemDto? Mission => _data;
    public Vector3 RewardPosition => _rewardThumbView.Place.Position;

    public override Observable<Selection> OnSelect => _tapped;
    public override Observable<Selection> OnSelectDefendChattering => _tapped.ThrottleFirst(TimeSpan.FromSeconds(1));
    public override Observable<Selection> OnSelectOnce => _tapped.Take(1);

    protected override void OnCreate()
    {
        Bind(_challengeButton, SoundCatalogue.Se.Collect);
        Bind(_videoButton, SoundCatalogue.Se.Collect);
        Bind(_skipVideoButton, SoundCatalogue.Se.Collect);
        Bind(_receiveButton, SoundCatalogue.Se.Get);

        void Bind(CommonButton button, string sound) => button.WhenTapped(() => _tapped.OnNext(new(this, _data!)), sound);
    }

    public override void SetData(MissionItemDto? mission)
    {
        base.SetData(mission);
        if (mission is null) return;
        var isFinished = mission.CurrentCount >= mission.MaxCount;
        var isVideo = mission.RewardType == MissionRewardType.Video;
        var canSkip = VipPassStore.Instance.CanSkipAds;
        ShowTitle(mission);
        _rewardThumbView.Setup(mission.Thumbnail, mission.ItemDto.Amount);
        _newIcon.Active = mission.IsNew;

        _progressBar.Fill = mission.MaxCount < 1 ? 0 : (float)mission.CurrentCount / mission.MaxCount;
        _progressText.Value = $"{Math.Min(mission.CurrentCount, mission.MaxCount):N0}/{mission.MaxCount:N0}";
        _finishedBar.Active = isFinished;

        _claimableFrame.Active = _receiveButton.Node.Active = isFinished && !mission.IsReceived;
        _receivedObject.Active = isFinished && mission.IsReceived;
        _challengeButton.Node.Active = !isFinished && !isVideo;
        _challengeButton.SetInteractable(MissionRoutes.IsOpen(mission.DestScene));
        _videoButton.Node.Active = !isFinished && isVideo && !canSkip;
        _skipVideoButton.Node.Active = !isFinished && isVideo && canSkip;
    }

    /// <summary>Shows the title. For the main missions of mini-games this is the number to reach, with a picture for what is counted.</summary>
    void ShowTitle(MissionItemDto mission)
    {
        var isScore = mission.MiniGameType != MiniGameType.None;
        _titleText.Node.Active = !isScore;
        _scoreObject.Active = isScore;
        (isScore ? _scoreText : _titleText).Value = mission.Title;
        if (!isScore) return;
        _conditionImage.Sprite = ResourceLoader.LoadMiniGameScoreLabel(mission.MiniGameType);
        _conditionImage.SetNativeSize();
    }

    /// <summary>Does nothing, as each button is enabled separately.</summary>
    public override void SetEnabled(bool enabled) { }

    public override void SetAlpha(float alpha) => base.SetAlpha(_data is { IsReceived: true } ? alpha * ReceivedAlpha : alpha);
}
