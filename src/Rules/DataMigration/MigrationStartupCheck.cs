namespace Ostra;

/// <summary>Ends the game on a device whose account has moved to another one.</summary>
public static class MigrationStartupCheck
{
    /// <param name="showPopup">Shows title, text and button, and ends when the button is pressed.</param>
    public static async Task RunAsync(Func<string, string, string, Task> showPopup)
    {
        if (await DataMigrationService.ValidateSelfMigrationCountAsync()) return;
        await showPopup(ErrorPopupTexts.MigrationFinishedTitle, ErrorPopupTexts.MigrationFinishedDescription, ErrorPopupTexts.OkLabel);
        App.Quit();
    }
}
