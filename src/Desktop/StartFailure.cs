using Engine.Sdl;
using Ostra.Data;
using Ostra.Stores;
using Packer;

namespace Ostra.Desktop;

/// <summary>Tells the player in one sentence why there is no game, with the system's own box: ours may not even have a window.</summary>
static class StartFailure
{
    /// <returns>The program's exit code.</returns>
    public static int Tell(Exception failure)
    {
        Log.Exception(failure);
        SystemMessage.Show("Fernquill", Sentence(failure));
        return 1;
    }

    static string Sentence(Exception failure)
    {
        const string isOpen = "start-failure-is-open", folder = "start-failure-folder", other = "start-failure-other";
        try
        {
            if (!Tables.Has(LocalizedText.Table, isOpen)) PackedContent.Open();
            LocalizationStore.Instance.Initialize();
        }
        catch (Exception noTexts)
        {
            Log.Exception(noTexts);
            return failure.Message;
        }
        return failure is FolderInUseException ? LocalizedText.Get(isOpen)
            : !Files.CanWrite() ? string.Format(LocalizedText.Get(folder), Files.Data)
            : string.Format(LocalizedText.Get(other), failure.Message);
    }
}
