using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>Takes a photo of the room as it is now, which the player can share.</summary>
public sealed class HideoutSharePopup : ClosePopup
{
    RawImage _screenShotView = null!;
    [States("Developed")]
    ClipPlayer _photo = null!;
    Node _loadingView = null!;
    Text _note = null!;
    CommonButton _shareButton = null!;
    Texture? _picture;

    public void Setup(ScreenShotCameraView camera)
    {
        _screenShotView.Node.Active = false;
        _note.Value = "";
        _shareButton.Setup(SoundCatalogue.Se.Collect);
        _shareButton.SetInteractable(false);
        _shareButton.WhenTapped(() => Node.Run(ShareAsync));
        // Drawing the large photo stops the game for a moment, so wait for the popup's animation.
        OnShowAnimeEnd.Take(1).Subscribe(_ => Node.Run(() => TakeAsync(camera))).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    async Task TakeAsync(ScreenShotCameraView camera)
    {
        _picture = await camera.TakePhotoAsync(Node.Life);
        _screenShotView.Texture = _picture;
        _screenShotView.Node.Active = true;
        _loadingView.Active = false;
        _photo.Play("Developed");
        _shareButton.SetInteractable(true);
    }

    async Task ShareAsync()
    {
        _shareButton.SetInteractable(false);
        try
        {
            _note.Value = LocalizedText.Get(await PictureExport.ShareAsync(_picture!)
                ? "hideout-share-popup-copied" : "hideout-share-popup-kept");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Exception(failure);
            _note.Value = LocalizedText.Get("hideout-share-popup-failed");
            _shareButton.SetInteractable(true);
        }
    }

    protected override void OnDestroy() => _picture?.Dispose();
}
