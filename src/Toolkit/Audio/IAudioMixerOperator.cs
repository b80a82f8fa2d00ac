namespace Shared.Audio;

/// <summary>
/// Plays music, effects and voices on the mixer's groups. Streams give one value when what was asked for has ended. Volumes
/// go from 0 to 1.
/// </summary>
public interface IAudioMixerOperator
{
    void LoadAudio(string path);
    void LoadAudioOnScene(string path, string sceneName);

    /// <summary>Gives the group that plays, or nothing if none does or the clip runs on it already.</summary>
    string Play(string requestGroup, string path, bool isLoop, bool bindOnScene);
    Observable<Unit> PlayOneShot(string requestGroup, string path, bool bindOnScene);
    void Stop(string group);
    void StopAllGroup();
    void ChangeVolume(string group, float changed);
    void ChangeMixerVolume(string group, float changed);
    float FetchVolume(string group);
    void ChangeMixerExposedParameter(string name, float value);
    Observable<Unit> Fade(string group, float time, float begin, float end);
    void CancelFade();
    Observable<Unit> CrossFade(string outGroup, string inGroup, float time, float outBegin, float outEnd, float inBegin, float inEnd);
    void CancelCrossFade();
}
