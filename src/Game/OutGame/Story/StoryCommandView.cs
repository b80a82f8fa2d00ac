using Ostra.Stores;
using Shared.Audio;
using static Ostra.NumberText;

namespace Ostra.OutGame.Story;

public enum StoryShakeType { Text = 0, All = 1 }

/// <summary>Plays a story by running the commands of its steps.</summary>
public sealed class StoryCommandView : Component
{
    const string ShowKeyword = "Show", None = "0";

    CommonButton _nextButton = null!, _skipButton = null!, _prevButton = null!;
    StoryBaseView _baseView = null!;
    List<StoryMessageView> _messageViews = [];
    StoryBgView _bgView = null!;
    StoryCutInView _cutInView = null!;
    StoryVideoView _videoView = null!;
    StorySelectView _selectView = null!;
    Node _messageViewMiddleObject = null!, _messageViewCutInObject = null!, _messageViewFooterObject = null!;
    Node _characterViewMiddleObject = null!, _characterViewFooterObject = null!;
    readonly Subject<Unit> _videoFinished = new(), _storyFinished = new();
    StoryCharaView? _charaView;
    IReadOnlyList<StoryStepDTO> _steps = [];
    StoryPosition _layout;
    int _blocks;
    bool _isFinished, _isDownloaded;

    static AudioMixerOperator Audio => AudioMixerOperator.Instance;

    public Observable<Unit> OnTapNextButton => _nextButton.OnClick.WithoutDoubleClicks();
    public Observable<Unit> OnTapPreviousButton => _prevButton.OnClick;
    public Observable<Unit> OnVideoFinished => _videoFinished;
    public Observable<Unit> OnStoryFinished => _storyFinished;

    Node Messages => _layout == StoryPosition.Middle ? _messageViewMiddleObject : _messageViewFooterObject;
    Node Characters => _layout == StoryPosition.Middle ? _characterViewMiddleObject : _characterViewFooterObject;

    public void Setup()
    {
        foreach (var message in _messageViews) message.Setup();
        _bgView.Hide();
        _cutInView.Hide();
        _videoView.Setup();
        _selectView.Close();
        foreach (var part in new[] { _messageViewMiddleObject, _messageViewCutInObject, _messageViewFooterObject,
            _characterViewMiddleObject, _characterViewFooterObject }) part.Active = false;
        _nextButton.SetSeEnabled(false);
        // The first download runs during a story. There is no skip button until it is complete, as players would only have to wait for it.
        ShowSkipButton();
        RemoteBundleDownloadStore.Instance.Progress.Subscribe(_ => { }, end =>
        {
            _isDownloaded = end.IsSuccess;
            if (!_selectView.IsOpen) ShowSkipButton();
        }).AddTo(this);
        _skipButton.WhenTapped(Skip);
    }

    void ShowSkipButton() => _skipButton.Node.Active = _isDownloaded || TutorialStore.IsFirstDownloadDone;

    public void SetStoryType(StoryPosition layout)
    {
        _layout = layout;
        _charaView = Characters.Below<StoryCharaView>(inactive: true);
        _charaView?.Setup();
    }

    public void SetStoryDtos(string storyPath) => _steps = new StoryScriptLoader().Load(storyPath);

    public async Task ExecuteCommands(int stepId, CancellationToken token)
    {
        ShowSkipButton();
        Audio.Stop(SoundCatalogue.Group.Voice.Voice1);
        if (_steps.FirstOrDefault(step => step.StepId == stepId) is not { } step)
        {
            if (_steps.Count == 0 || stepId > _steps[^1].StepId) FinishStory();
            return;
        }
        if (step.Commands is [{ Command: StoryCommandType.Select }, ..])
        {
            // The story can't go on without an answer.
            _skipButton.Node.Active = false;
            _selectView.Offer(step.Commands);
            return;
        }
        foreach (var command in step.Commands)
        {
            try
            {
                await ExecuteCommand(command, token);
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                // One bad line doesn't end the story.
                Log.Error($"story step {stepId}, {command.Command}: {failure.Message}", Node);
            }
        }
    }

    async Task ExecuteCommand(StoryDetailDTO command, CancellationToken token)
    {
        switch (command.Command)
        {
            case StoryCommandType.Chara: await ExecuteCharaCommand(command, token); break;
            case StoryCommandType.Text:
                foreach (var message in _messageViews) message.ReceiveCommandText(command.Param1, command.Param2, isEnemy: command.Param3 != None);
                break;
            case StoryCommandType.Bgm:
                Audio.Play(SoundCatalogue.Group.Bgm.Root, SoundCatalogue.Bgm.Root + command.Param1, isLoop: true, bindOnScene: false);
                break;
            case StoryCommandType.Se: AudioMixerOperator.PlaySe(SoundCatalogue.Se.Root + command.Param1); break;
            case StoryCommandType.Voice:
                Audio.PlayOneShot(SoundCatalogue.Group.Voice.Voice1, "Audio/Voice/Story/" + command.Param1, bindOnScene: false);
                break;
            case StoryCommandType.Bg when command.Param1 == ShowKeyword: _bgView.Show(command.Param2); break;
            case StoryCommandType.Bg: _bgView.Hide(); break;
            case StoryCommandType.Wait: Block(Real(command.Param1)); break;
            case StoryCommandType.CutIn: ShowCutIn(command); break;
            case StoryCommandType.Video: Node.Run(() => PlayVideo(command)); break;
            case StoryCommandType.Shake: Shake(command); break;
            case StoryCommandType.End: FinishStory(); break;
        }
    }

    async Task ExecuteCharaCommand(StoryDetailDTO command, CancellationToken token)
    {
        _messageViewCutInObject.Active = false;
        Messages.Active = Characters.Active = true;
        if (_charaView is null) return;
        var position = StoryScriptLoader.ParseEnum(command.Param2, StoryCharaPosition.Center);
        switch (StoryScriptLoader.ParseEnum(command.Param1, StoryCharaCommandType.Hide))
        {
            case StoryCharaCommandType.Show when StoryScriptLoader.ParseEnum(command.Param3, StoryCharaType.StoryChara) == StoryCharaType.StoryChara:
                var id = Int(command.Param4);
                SetSpeaker(StoryCharacterMasterAPI.Find(id)?.Name ?? "");
                await _charaView.ShowFigureAsync(position, id, token);
                break;
            case StoryCharaCommandType.Show:
                var picture = command.Param4.Contains('_') ? command.Param4 : ResourceLoader.GetCharacterKey(Int(command.Param4));
                SetSpeaker(CharacterMasterAPI.GetCharacterCategory(CharacterMasterAPI.ParseCharacterAssetName(picture).CharacterId));
                await _charaView.ShowSpriteAsync(position, picture, command.Param5 == None ? "" : command.Param5, token);
                break;
            case StoryCharaCommandType.Hide: await _charaView.HideAsync(position, token); break;
            case StoryCharaCommandType.Animation: _charaView.ChangeHead(position, command.Param3); break;
            case StoryCharaCommandType.Active: _charaView.SetCharaActive(position, command.Param3 is "TRUE" or "true"); break;
        }
    }

    void SetSpeaker(string name)
    {
        foreach (var message in _messageViews) message.SetCurrentName(name);
    }

    void ShowCutIn(StoryDetailDTO command)
    {
        Messages.Active = Characters.Active = false;
        _messageViewCutInObject.Active = true;
        if (command.Param1 == ShowKeyword) _cutInView.Show(command.Param2);
        else _cutInView.Hide();
    }

    async Task PlayVideo(StoryDetailDTO command)
    {
        await _videoView.PlayAsync(command.Param1, StoryScriptLoader.ParseEnum(command.Param2, StoryVideoEndType.Hide), Node.Life);
        // A tap may have led to another step while the video was playing.
        if (StoryStore.Instance.CommandIndex.CurrentValue == command.StepId) _videoFinished.OnNext(Unit.Default);
    }

    void Shake(StoryDetailDTO command)
    {
        var duration = Real(command.Param2);
        var strength = Real(command.Param3);
        var vibrato = (int)Real(command.Param4);
        var delay = Real(command.Param5);
        Block(delay + duration);
        Later.Call(delay, () =>
        {
            if (StoryScriptLoader.ParseEnum(command.Param1, StoryShakeType.Text) == StoryShakeType.All)
                _baseView.ReceiveCommandShake(duration, strength, vibrato);
            else foreach (var message in _messageViews) message.ReceiveCommandShake(duration, strength, vibrato);
        }, Node);
    }

    /// <summary>Ignores taps for this time. If several blocks overlap, the last to end counts.</summary>
    void Block(float seconds)
    {
        _blocks++;
        _nextButton.SetInteractable(false);
        Later.Call(seconds, () => _nextButton.SetInteractable(--_blocks == 0), Node);
    }

    /// <summary>Skips to the next question, or to the end.</summary>
    void Skip()
    {
        var ahead = _steps.Where(step => step.StepId > StoryStore.Instance.CommandIndex.CurrentValue)
            .FirstOrDefault(step => step.Commands[0].Command is StoryCommandType.Select or StoryCommandType.End);
        if (ahead?.Commands[0].Command == StoryCommandType.Select)
            Node.Run(() => EventBus.Instance.PublishAsync(new JumpToCommandAction(ahead.StepId), Node.Life));
        else FinishStory();
    }

    void FinishStory()
    {
        if (_isFinished) return;
        _isFinished = true;
        Audio.Stop(SoundCatalogue.Group.Voice.Voice1);
        // Players who skip to the end also hear the music that plays there.
        var music = _steps.LastOrDefault()?.Commands.LastOrDefault(command => command.Command == StoryCommandType.Bgm);
        if (music is not null)
            Audio.Play(SoundCatalogue.Group.Bgm.Root, SoundCatalogue.Bgm.Root + music.Param1, isLoop: true, bindOnScene: false);
        SceneNavigator.RemoveSceneIfLoaded(SceneNames.OutGameStory);
        _storyFinished.OnNext(Unit.Default);
    }
}
