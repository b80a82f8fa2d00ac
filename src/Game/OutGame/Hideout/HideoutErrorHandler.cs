namespace Ostra.OutGame.Hideout;

/// <summary>Tells the player what went wrong in a hideout, in the failure's own words if it has any.</summary>
public static class HideoutErrorHandler
{
    /// <summary>Shows a failure. Unless it has a message of its own, the popup leads back to the title.</summary>
    public static void ShowError(Exception failure, string title, string description)
    {
        if (failure is IGameException known) ErrorPopupUtility.ShowGameException(known);
        else ErrorPopupUtility.ShowGoToTitlePopup(title, description);
    }

    /// <summary>Shows a failure, and waits until the player has closed the popup.</summary>
    public static Task ShowErrorAsync(Exception failure, string title, string description) =>
        failure is IGameException known ? ErrorPopupUtility.ShowGameExceptionAsync(known)
        : ErrorPopupUtility.ShowPopupAsync(title, description, PopupTexts.Ok);
}
