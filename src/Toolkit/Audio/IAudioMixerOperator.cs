namespace Shared.Audio;

/// <summary>Plays music, effects and voices on the mixer's groups. Each stream fires once, when the sound or fade has ended. Volumes go from 0 to 1.</summary>
public interface IAudioMixerOperator
{
    void LoadAudio(string path);
    void LoadAudioOnScene(string path, string sceneName);

    /// <summary>Returns the group that plays the clip, or an empty string if it can't be played, or is already playing there.</summary>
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
