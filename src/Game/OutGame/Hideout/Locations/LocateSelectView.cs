using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>The sign with the room's name. It opens the list of the player's hideouts.</summary>
public sealed class LocateSelectView : SimpleViewBase
{
    CommonButton _button = null!;
    Text _nameView = null!;
    HideoutGestureHandler _gestures = null!;

    static HideoutCoreStore Store => HideoutCoreStore.Instance;
    static IHideoutActionCreator Creator => HideoutServices.ActionCreator;

    public override void Setup()
    {
        ShowName();
        _button.WhenTapped(OpenSelectPopup);
    }

    void ShowName() => _nameView.Value = Store.CurrentLocation?.Name ?? "";

    void OpenSelectPopup()
    {
        var popup = AppServices.PopupProvider.Provide<LocateSelectPopup>();
        popup.Setup(Store.SelectableLocations);
        popup.OnSelectLocate.Subscribe(OnSelectLocation).AddTo(popup);
        popup.OnRenameLocate.Subscribe(rename => OnRenameLocation(popup, rename.Location, rename.Name)).AddTo(popup);
        popup.OnPublishLocate.Subscribe(location => Node.Run(() => OnPublishLocationAsync(popup, location))).AddTo(popup);
        _gestures.BlockWhileOpen(popup);
    }

    static void OnSelectLocation(HideoutLocation location)
    {
        if (Store.GetLocationStatus().HomeLocationId == location.LocationId) return;
        if (!location.IsReleased)
        {
            Tell("locate-select-view-locate-select-popup-title",
                CommonTexts.GetText("hideout_common_location_unlock_text",
                    LocalizedText.Get("locate-select-view-locate-select-popup-lock-in-text-default")));
            return;
        }
        Creator.SetHomeLocation(location.LocationId);
        SceneNavigator.ChangeScene(new HideoutSceneContext());
    }

    void OnRenameLocation(LocateSelectPopup popup, HideoutLocation location, string name)
    {
        var check = Creator.ValidateLocationName(name);
        if (check == LocationNameValidation.Success) Creator.RenameLocation(location.LocationId, name);
        else Tell("locate-select-view-rename-popup-title", LocalizedText.Get(check switch
        {
            LocationNameValidation.Empty => "locate-select-view-rename-popup-validate-empty",
            LocationNameValidation.TooLong => "locate-select-view-rename-popup-validate-too-long",
            LocationNameValidation.InvalidWord => "locate-select-view-rename-popup-validate-invalid-word",
            _ => "locate-select-view-rename-popup-validate-default",
        }));
        popup.Refresh(Store.SelectableLocations);
        ShowName();
    }

    /// <summary>Publishes a hideout. This continues even if the player closes the list.</summary>
    async Task OnPublishLocationAsync(LocateSelectPopup popup, HideoutLocation location)
    {
        try
        {
            await LoadingScreen.Instance.CoverAsync(() => Creator.PublishLocationAsync(location.LocationId, Node.Life));
        }
        catch (HideoutLocationException failure)
        {
            ErrorPopupUtility.ShowGameException(failure);
        }
        if (popup.IsAlive()) popup.Refresh(Store.SelectableLocations);
    }

    static void Tell(string title, string text) => Notices.TellWithClose(LocalizedText.Get(title), text);
}
