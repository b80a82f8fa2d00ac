using Engine.Sdl;
using Ostra.Data;
using Ostra.Stores;
using Packer;
using Shared.UI;

namespace Ostra.Desktop;

/// <summary>
/// Tells the player in one sentence why the game can't start: in its own window or, if that
/// fails, in a message box of the system, which can't show the letters of every language.
/// </summary>
static class StartFailure
{
    const string Name = "Fernquill";

    /// <returns>The program's exit code.</returns>
    public static int Tell(Exception failure)
    {
        var hasNoWindow = failure is HostException;
        if (hasNoWindow) Log.Error(failure.Message);
        else Log.Exception(failure);
        var sentence = Sentence(failure);
        // If scenes have been loaded, the failed game is in an unknown state, and can't show anything reliably.
        if (hasNoWindow || Scenes.Names.Count > 0 || !ShowInWindow(sentence)) SystemMessageBox.Show(Name, sentence.Replace('’', '\''));
        return 1;
    }

    static string Sentence(Exception failure)
    {
        const string isOpenKey = "start-failure-is-open", folderKey = "start-failure-folder", otherKey = "start-failure-other";
        try
        {
            if (!TextTables.Has(LocalizedText.Table, isOpenKey)) PackedContent.Open();
            LocalizationStore.UseSystemLanguage();
            LocalizationStore.Instance.Initialize();
        }
        catch (Exception noTexts)
        {
            Log.Exception(noTexts);
            return $"Some of the game's files are missing. Unpack the whole folder, and start {Name} there. ({failure.Message})";
        }
        if (failure is FolderInUseException) return LocalizedText.Get(isOpenKey);
        if (failure is UnauthorizedAccessException || !Files.CanWrite()) return LocalizedText.Format(folderKey, Files.DataFolder);
        // The name of a missing library is in the innermost exception, followed by advice for developers and a list of folders.
        var cause = failure.GetBaseException();
        var reason = cause is DllNotFoundException ? cause.Message.Split(". ")[0] : cause.Message;
        return LocalizedText.Format(otherKey, reason);
    }

    /// <returns>False if there is no screen, or no content to show.</returns>
    static bool ShowInWindow(string sentence)
    {
        try
        {
            using var host = new SdlHost(Name);
            GameParts.RegisterComponents();
            var canvas = Node.Create("canvas").Add<Canvas>();
            canvas.Camera = Node.Create("eye").Add<Camera>();
            var town = Node.Create("town", canvas.Node).Add<Image>();
            town.Sprite = Assets.Load<Sprite>("screens/bg-title");
            town.SetNativeSize();
            var sign = Assets.Load<Template>("Prefab/Popup/CommonPopup")!.Create(canvas.Node).Get<CommonPopup>()!;
            sign.Setup(Name, sentence, PopupTexts.Close);
            sign.OnClose.Subscribe(_ => App.Quit());
            canvas.Node.Add<KeyboardNavigation>();
            host.Run();
            return true;
        }
        catch (Exception noWindow)
        {
            Log.Exception(noWindow);
            return false;
        }
    }
}
