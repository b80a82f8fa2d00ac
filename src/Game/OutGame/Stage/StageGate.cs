using Ostra.Stores;
using Ostra.UI;
using ZQ.Lumenfold;

namespace Ostra.OutGame.Stage;

/// <summary>What is asked before a ride: whether the game is open, and whether its data is the newest.</summary>
public static class StageGate
{
    /// <summary>The player has been told if it isn't.</summary>
    /// <param name="failed">What the texts begin with when the question can't be answered.</param>
    /// <param name="outdated">What they begin with when there is newer data.</param>
    public static async Task<bool> IsOpenAsync(string failed, string outdated)
    {
        // A poor connection makes the checks take seconds.
        await LoadingScreen.Instance.ShowAsync(LoadingScreenKind.Indicator, CancellationToken.None);
        try
        {
            if (await TallisHelper.ValidateInterruptionAsync(CancellationToken.None)) return false;
            if (!await MasterDataUpdater.HasNewMasterVersionAsync(CancellationToken.None)) return true;
            Tell(outdated);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            Tell(failed);
        }
        finally
        {
            await LoadingScreen.Instance.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator);
        }
        return false;
    }

    static void Tell(string problem) => ErrorPopupUtility.ShowGoToTitlePopup(LocalizedText.Get(problem + "-title"), LocalizedText.Get(problem + "-description"), Scenes.Active.Name);
}
