/*
 * Runs the switch into and out of edit mode, and the ways in which the player can leave it.
 * ChangeModeAsync is the common path: it moves the panel, the footer, the designer and the camera
 * together while gestures are blocked. The save button leads through SaveAsync, which stores the
 * room, leaves edit mode and publishes a picture. The back button leads through Leave, which asks
 * first if changes would be lost. Setup connects the buttons to these paths.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>Which part of saving the room has failed: storing it, or the picture of it.</summary>
public enum CommitProcessType { CommitAction = 0, ViewTaskWait = 1 }

/// <summary>Switches edit mode on and off. In edit mode, a panel shows everything that the player can place.</summary>
public sealed class LayoutElementLayoutEditView : SimpleViewBase
{
    CommonButton _button = null!, _saveButton = null!, _backButton = null!, _allClearButton = null!;
    Node _notificationView = null!;
    [States("Show", "Hide")]
    ClipPlayer _layoutElementView = null!;
    [States("Show", "Hide")]
    ClipPlayer _viewModeUi = null!;
    HideoutCameraOperator _hideoutCameraOperator = null!;
    HideoutGestureHandler _gestures = null!;
    LayoutElementSelectUIView _selectUIView = null!;
    Designer _designer = null!;
    ScreenShotCameraView _screenShotCameraView = null!;

    static IHideoutStore Store => HideoutServices.Store;

    public override void Setup()
    {
        _layoutElementView.Node.Active = false;
        BadgeStore.Instance.Badges.Subscribe(badges =>
            _notificationView.Active = badges.GetValueOrDefault(NotificationType.HasUnrecognizedHideoutResource)).AddTo(this);
        _button.WhenTapped(() => Node.Run(() => ChangeModeAsync(true)));
        _saveButton.WhenTapped(() => Node.Run(SaveAsync));
        // Saving is possible only while the designer reports that the room can be saved, so
        // SaveAsync doesn't check this again.
        _designer.CanSave.Subscribe(_saveButton.SetInteractable).AddTo(this);
        _saveButton.Setup(SoundCatalogue.Se.Collect);
        _backButton.WhenTapped(Leave, SoundCatalogue.Se.Close);
        _allClearButton.WhenTapped(() =>
            Ask(LocalizedText.Get("layout-select-content-operator-view-all-clear-operate-popup-content"), _designer.ClearAll));
    }

    async Task ChangeModeAsync(bool isEditing)
    {
        // Gestures stay blocked until Free at the end, after both the panel's clip and the camera
        // have finished.
        _gestures.BlockMode = GestureBlockMode.All;
        if (isEditing) AudioMixerOperator.PlaySe(SoundCatalogue.Se.Pop);
        // The panel moves against the normal UI: on entering, the panel plays "Show" while the
        // footer and the view mode UI play "Hide"; on leaving, it is the reverse.
        var (inside, outside) = isEditing ? ("Show", "Hide") : ("Hide", "Show");
        if (isEditing)
        {
            _layoutElementView.Node.Active = true;
            // Refresh before Show, because the list builds its cells from the store's owned
            // elements.
            HideoutCoreStore.Instance.RefreshOwnedElements();
            _selectUIView.Show(isNew: true);
        }
        EventBus.Instance.Publish(new PlayFooterAnimationAction(outside));
        _viewModeUi.Play(outside);
        _designer.SetEditMode(isEditing);
        _hideoutCameraOperator.ChangeEditMode(isEditing);
        await _layoutElementView.PlayAsTask(inside, Node.Life);
        // The player may have switched the mode again meanwhile.
        _layoutElementView.Node.Active = _designer.IsEditMode;
        // The camera can stay locked for longer than the clip runs, so wait for it separately.
        await Wait.Until(() => !_hideoutCameraOperator.Locked, Node.Life);
        _gestures.Free();
    }

    /// <summary>
    /// Saves the room and takes its picture. Input is blocked until then, so that the picture shows the saved room, without the editor's cells.
    /// </summary>
    async Task SaveAsync()
    {
        // Let go of the element in hand first, so that the check for changes sees the state after
        // the release.
        _designer.LetGo();
        if (!Store.HasChanges.CurrentValue)
        {
            await ChangeModeAsync(false);
            return;
        }
        // The lambda below advances this captured variable, and the catch block reads it to tell
        // which part has failed.
        var step = CommitProcessType.CommitAction;
        try
        {
            await LoadingScreen.Instance.CoverAsync(async () =>
            {
                // If this throws, the steps after it are skipped: the room stays in edit mode, and
                // the step is still CommitAction.
                await HideoutServices.ActionCreator.SaveLayoutAsync(Node.Life);
                // From here on the room is saved, with or without its picture.
                step = CommitProcessType.ViewTaskWait;
                await ChangeModeAsync(false);
                await _screenShotCameraView.PublishScreenShot(Store.GetLocationStatus().HomeLocationId, Node.Life);
            });
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            Report(failure, step);
            await HideoutErrorHandler.ShowErrorAsync(failure, LocalizedText.Get("hideout-operate-error-title"),
                LocalizedText.Get(step == CommitProcessType.CommitAction
                    ? "hideout-commit-error-content" : "hideout-commit-error-screen-shot-content"));
        }
    }

    static void Report(Exception failure, CommitProcessType step)
    {
        const int longest = 2048;
        // The report must be a single line, so line breaks become spaces before the text is cut.
        var text = failure.ToString().ReplaceLineEndings(" ");
        // The Math.Min keeps the range valid for short texts: 300 characters are sent whole, 5000
        // are cut to 2048.
        var line = string.Create(CultureInfo.InvariantCulture, $"HideoutCommitFailedProcessType:{step} app version:{AppVersionCheck.Current} "
            + $"masterVersion:{VersionAPI.Get()?.GameVersion ?? 0} os_name:{RuntimeInformation.OSDescription} msg:{text[..Math.Min(text.Length, longest)]}");
        // Commas are replaced in the whole line, including the OS description and the message, so
        // the entry contains none.
        ActionLog.Send(ActionLogType.HideoutCommitError, line.Replace(',', ' '));
    }

    void Leave()
    {
        // An element in hand counts as unsaved work too, even if the store has no changes yet.
        if (!Store.HasChanges.CurrentValue && !_designer.HoldsElement)
        {
            Node.Run(() => ChangeModeAsync(false));
            return;
        }
        var question = CommonTexts.GetText("hideout_unsaved_warning",
            LocalizedText.Get("layout-select-content-operator-view-close-operate-popup-default-value"));
        Ask(question, () => Node.Run(DiscardAsync),
            LocalizedText.Get("layout-select-content-operator-view-close-operate-popup-button-yes"));
    }

    /// <summary>
    /// Reloads the designer before the mode changes, so the discarded layout is gone when the
    /// normal view returns.
    /// </summary>
    async Task DiscardAsync()
    {
        _designer.Reload();
        await ChangeModeAsync(false);
    }

    /// <summary>
    /// Hands the popup to the gesture handler, so that the room doesn't react to gestures while the
    /// question is open.
    /// </summary>
    void Ask(string question, Action agreed, string? yes = null) =>
        _gestures.BlockWhileOpen(Notices.Ask(PopupTexts.Confirm, question, agreed, yes));
}
