namespace Shared.Audio;

/// <summary>Is notified of requests that the operator can't fulfil.</summary>
public interface IAudioMixerOperatorView
{
    void ShowViewInvalidAccess(IAudioMixerOperatorView? view);
    void ShowViewInvalidGroup(string requestGroup);
    void ShowViewInvalidGroups(string[] requestGroups);
    void ShowViewInvalidPath(string requestPath);
    void ShowViewOverlappedFade(string group);
    void ShowViewOverlappedCrossFade(string outGroup, string inGroup);
}
