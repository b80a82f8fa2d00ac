using Ostra.InGame.View;
using Ostra.OutGame.Map;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Event.Idle;

/// <summary>Announces the boost time when the rider's wheelie has ended. Plays its music, and shows the seconds that are left.</summary>
public sealed class IdleEventBoostTimeView : SimpleViewBase
{
    IdleEventBoostTimeScreenView _idleEventBoostTimeScreenView = null!;
    IdleEventCharacterRootView _idleEventCharacterRootView = null!;
    [States("Show")]
    ClipPlayer _boostTimeCountAnimation = null!;
    Text _boostTimeCount = null!;
    readonly Subject<Unit> _onShowButtonBoostAnime = new();
    bool _isPending, _hasMusic;

    static IdleEventModel Ride => IdleEventModel.Instance;

    /// <summary>Emits when the wheelie begins that leads into the boost time.</summary>
    public Observable<Unit> OnShowButtonBoostAnime => _onShowButtonBoostAnime;

    public override void Setup()
    {
        if (!Ride.IsOpen) return;
        _boostTimeCountAnimation.Node.Active = false;
        Ride.CharacterState.Subscribe(state => Follow(state.State)).AddTo(this);
        Ride.BoostTimeRemaining.Subscribe(seconds => _boostTimeCount.Value = $"{seconds}").AddTo(this);
        _idleEventCharacterRootView.OnSetMainCharacter.Subscribe(bike =>
        {
            bike.EventHandler.PublishWillieStartStream.Where(_ => _isPending).Subscribe(_ => _onShowButtonBoostAnime.OnNext(Unit.Default))
                .AddTo(bike);
            bike.EventHandler.PublishWillieEndStream.Where(_ => _isPending).Subscribe(_ => Node.Run(StartAsync)).AddTo(bike);
        }).AddTo(this);
    }

    void Follow(IdleCharacterState state)
    {
        switch (state)
        {
            case IdleCharacterState.StartBoostTimeEffect: _isPending = true; break;
            case IdleCharacterState.BoostTime:
                _boostTimeCountAnimation.Node.Active = true;
                _boostTimeCountAnimation.Play("Show");
                PlayBoostMusic();
                break;
            // Any other state ends the boost time, even before it has quite begun.
            default:
                _isPending = _boostTimeCountAnimation.Node.Active = false;
                if (_hasMusic) StoryPlayer.PlayMusic(SoundCatalogue.Bgm.Root + Ride.EventMaster!.TopBgm);
                _hasMusic = false;
                break;
        }
    }

    async Task StartAsync()
    {
        _isPending = false;
        PlayBoostMusic();
        try
        {
            await _idleEventBoostTimeScreenView.ShowAsync();
        }
        finally
        {
            // The player was promised the boost, so start it even if the announcement fails.
            if (this.IsAlive()) EventBus.Instance.Publish(new IdleBoostTimeStartAction());
        }
    }

    void PlayBoostMusic()
    {
        _hasMusic = true;
        StoryPlayer.PlayMusic(SoundCatalogue.Bgm.IdleBoostTime);
    }
}

/// <summary>Announces the boost time across the whole screen.</summary>
public sealed class IdleEventBoostTimeScreenView : ScreenEffectView
{
    public Task ShowAsync()
    {
        AudioMixerOperator.Instance.Play(SoundCatalogue.Group.Se.Root, SoundCatalogue.Se.RaidTeamChange, isLoop: false, bindOnScene: false);
        return Show();
    }
}
