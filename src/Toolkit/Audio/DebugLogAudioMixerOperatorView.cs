namespace Shared.Audio;

/// <summary>Writes failed requests to the log.</summary>
public sealed class DebugLogAudioMixerOperatorView : IAudioMixerOperatorView
{
    public void ShowViewInvalidAccess(IAudioMixerOperatorView? view) =>
        Log.Error($"invalid access, not initialized. view is null?-> {view is null}");
    public void ShowViewInvalidGroup(string requestGroup) => Log.Error($"invalid access, unregister group. requestGroup-> {requestGroup}");

    public void ShowViewInvalidGroups(string[] requestGroups) =>
        Log.Error($"invalid access, unregister group. requestGroups-> {string.Concat(requestGroups.Select(group => group + ","))}");

    public void ShowViewInvalidPath(string requestPath) => Log.Error($"invalid path -> {requestPath}");
    public void ShowViewOverlappedFade(string group) => Log.Warning($"fade request overlap group -> {group}");

    public void ShowViewOverlappedCrossFade(string outGroup, string inGroup) =>
        Log.Error($"invalid access, overlap group. outGroup-> {outGroup} , inGroup-> {inGroup}");
}
