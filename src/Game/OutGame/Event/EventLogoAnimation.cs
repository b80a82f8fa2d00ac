using Shared.Audio;

namespace Ostra.OutGame.Event;

/// <summary>An event's title drops in, and its couriers call it out. It is over when the last of them has finished.</summary>
public sealed class EventLogoAnimation : Component
{
    const int MostVoices = 6;

    [States("Show")]
    ClipPlayer _simpleAnimation = null!;
    Image[] _logoImages = [];
    Image _background = null!;
    readonly List<Task> _voices = [];
    (string Path, int Count, int EventId) _calls;

    /// <summary>What it hangs in front of. Without one the screen only gets darker.</summary>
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
        _calls = (path, Math.Min(MostVoices, count ?? 0), eventId);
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

    /// <summary>The clip calls it when the title has landed.</summary>
    public void PlayTitleCalls()
    {
        for (var i = 1; i <= _calls.Count; i++) _voices.Add(CallAsync($"VOICE_{i}", string.Format(_calls.Path, _calls.EventId, i)));
    }

    /// <summary>A voice that can't be played keeps nobody waiting.</summary>
    async Task CallAsync(string group, string path)
    {
        try
        {
            await AudioMixerOperator.Instance.PlayOneShot(group, path, true).FirstOrDefaultAsync(cancellationToken: Node.Life);
        }
        catch (Exception silent) when (silent is not OperationCanceledException)
        {
            Log.Warning($"{path} is not heard: {silent.Message}");
        }
    }
}
