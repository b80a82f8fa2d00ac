/*
 * Moves the camera towards the bike and turns the bike's touch events into a sponge, a rubbing
 * sound and a hint. Setup subscribes to the bike, and the subscriptions end with it. Pressing
 * shows the sponge and hides the hint; releasing does the reverse and starts the wait for the hint
 * again. Completing the wash puts both away and stops the sound.
 */
using Shared.Audio;

namespace Ostra.OutGame.Event.Idle;

/// <summary>Shows the wash close up, with a sponge that follows the finger. If the player does nothing for three seconds, a hand shows how to wash.</summary>
public sealed class IdleEventBikeWashRootView : Component
{
    const float HintDelaySeconds = 3;

    Camera _worldCamera = null!;
    Vector3 _bikeWashWorldCameraPositionOffset;
    float _bikeWashWorldCameraSizeOffset;
    Node _tutorialHandRoot = null!;
    [States("LeftAndRight")]
    ClipPlayer _hand = null!;
    Node? _sponge;
    IDisposable? _hint;

    public void Setup(SDBikeCharacterView bike)
    {
        var camera = _worldCamera;
        // The offsets are added to the camera's present position and size, so a second Setup would
        // move it further.
        camera.Node.Move(camera.Place.LocalPosition + _bikeWashWorldCameraPositionOffset, 1);
        Tween.Value(camera.Size, camera.Size + _bikeWashWorldCameraSizeOffset, 1, size => camera.Size = size).Of(Node);
        _sponge = ResourceLoader.LoadIdleWashSpongeTemplate()?.Create(Node);
        HoldSponge(false);
        Hint();

        var audio = AudioMixerOperator.Instance;
        // Identifies the rubbing sound that is playing, or is empty when there is none. The
        // handlers below share it.
        var rubbing = "";
        bike.OnPointerDownEvent.Subscribe(_ =>
        {
            HoldSponge(true);
            HideHint();
        }).AddTo(bike);
        bike.OnBeginDragEvent.Subscribe(_ => rubbing = audio.Play(SoundCatalogue.Group.Se.Root, SoundCatalogue.Se.IdleBikeWashSwipe,
            isLoop: true, bindOnScene: false)).AddTo(bike);
        bike.OnEndDragEvent.Merge(bike.OnCompleteBikeWash).Subscribe(_ => StopRubbing()).AddTo(bike);
        // The player can leave the event while still rubbing.
        Disposable.Create(StopRubbing).AddTo(bike);
        bike.OnPointerUpEvent.Subscribe(_ =>
        {
            HoldSponge(false);
            Hint();
        }).AddTo(bike);
        bike.OnCompleteBikeWash.Subscribe(_ =>
        {
            HoldSponge(false);
            HideHint();
        }).AddTo(bike);

        void StopRubbing()
        {
            // Only once, as another sound may use the group by then.
            if (rubbing != "") audio.Stop(rubbing);
            rubbing = "";
        }
    }

    void HoldSponge(bool isHeld)
    {
        if (_sponge is null) return;
        // Activate first, because FollowFinger skips a hidden sponge. Calling it here puts the
        // sponge under the finger at once, not where it was last held.
        _sponge.Active = isHeld;
        FollowFinger();
    }

    protected override void OnLateUpdate() => FollowFinger();

    void FollowFinger()
    {
        if (_sponge is { Active: true }) _sponge.Place.Position = _worldCamera.ToWorld(Input.Position) with { Z = 0 };
    }

    void Hint()
    {
        // Cancels the earlier wait, so that only one is pending and the three seconds count from
        // the latest release.
        HideHint();
        _hint = Later.Call(HintDelaySeconds, () =>
        {
            _tutorialHandRoot.Active = true;
            _hand.Play("LeftAndRight");
        }, Node);
    }

    void HideHint()
    {
        _hint?.Dispose();
        _tutorialHandRoot.Active = false;
    }
}
