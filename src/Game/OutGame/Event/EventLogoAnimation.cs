using Shared.Audio;

namespace Ostra.OutGame.Event;

/// <summary>Shows an event's logo, while its couriers call out the title. It ends when the last of them has finished.</summary>
public sealed class EventLogoAnimation : Component
{
    const int MaxVoices = 6;

    [States("Show")]
    ClipPlayer _simpleAnimation = null!;
    Image[] _logoImages = [];
    Image _background = null!;
    readonly List<Task> _voices = [];
    (string Path, int Count, int EventId) _calls;

    /// <summary>Sets the picture behind the logo. Without one, the screen is only darkened.</summary>
    public void SetBackground(string path)
    {
        _background.Sprite = ResourceLoader.LoadOutGameBackground(path);
        _background.Node.Active = _background.Sprite is not null;
    }

    public async Task PlayAsync(EventKind kind, int eventId, CancellationToken token = default)
    {
        var (logo, path, count) = kind switch
        {
            EventKind.Raid =>
                (ResourceLoader.LoadRaidLogo(eventId), SoundCatalogue.Voice.RaidTitleCall,
                    RaidMasterAPI.GetRaidBase(eventId)?.TitleCallFileCount),
            EventKind.Marathon =>
                (ResourceLoader.LoadMarathonLogo(eventId), SoundCatalogue.Voice.MarathonEvent,
                    MarathonMasterAPI.GetMarathonEntity(eventId)?.TitleCallCharaCount),
            _ => (ResourceLoader.LoadIdleEventLogo(eventId), SoundCatalogue.Voice.IdleEventTitleCall,
                IdleEventAPI.GetEvent(eventId)?.TitleCallFileCount),
        };
        foreach (var image in _logoImages) image.Sprite = logo;
        _calls = (path, Math.Min(MaxVoices, count ?? 0), eventId);
        _voices.Clear();
        Node.Active = true;
        try
        {
            await _simpleAnimation.PlayAsTask("Show", token);
            await Task.WhenAll(_voices).WaitAsync(token);
        }
        finally
        {
            if (this.IsAlive()) Node.Active = false;
        }
    }

    /// <summary>Called by the clip when the logo has dropped into place.</summary>
    public void PlayTitleCalls()
    {
        for (var i = 1; i <= _calls.Count; i++) _voices.Add(CallAsync($"VOICE_{i}", string.Format(_calls.Path, _calls.EventId, i)));
    }

    /// <summary>Plays a voice. A failure is logged, and doesn't hold up the animation.</summary>
    async Task CallAsync(string group, string path)
    {
        try
        {
            await AudioMixerOperator.Instance.PlayOneShot(group, path, true).FirstOrDefaultAsync(cancellationToken: Node.Life);
        }
        catch (Exception silent) when (silent is not OperationCanceledException)
        {
            Log.Warning($"{path} can't be played: {silent.Message}");
        }
    }
}
