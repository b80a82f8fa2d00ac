using Engine.Sdl;
using Ostra.Data;
using Ostra.Stores;
using Packer;
using Shared.UI;

namespace Ostra.Desktop;

/// <summary>
/// Tells the player in one sentence why there is no game: on a sign in the game's own window, or where there can be none in the system's
/// box, which doesn't know the letters of every language.
/// </summary>
static class StartFailure
{
    const string Name = "Fernquill";

    /// <returns>The program's exit code.</returns>
    public static int Tell(Exception failure)
    {
        Log.Exception(failure);
        var sentence = Sentence(failure);
        // A game that has broken off on its way has left who knows what behind.
        if (Scenes.Names.Count > 0 || !HangSign(sentence)) SystemMessage.Show(Name, sentence.Replace('’', '\''));
        return 1;
    }

    static string Sentence(Exception failure)
    {
        const string isOpen = "start-failure-is-open", folder = "start-failure-folder", other = "start-failure-other";
        try
        {
            if (!Tables.Has(LocalizedText.Table, isOpen)) PackedContent.Open();
            LocalizationStore.SpeakAsTheSystem();
            LocalizationStore.Instance.Initialize();
        }
        catch (Exception noTexts)
        {
            Log.Exception(noTexts);
            return failure.Message;
        }
        return failure is FolderInUseException ? LocalizedText.Get(isOpen)
            : failure is UnauthorizedAccessException || !Files.CanWrite() ? LocalizedText.Format(folder, Files.Data)
            : LocalizedText.Format(other, failure.Message);
    }

    /// <returns>False without a screen, or without what to draw.</returns>
    static bool HangSign(string sentence)
    {
        try
        {
            using var host = new SdlHost(Name);
            GameParts.RegisterComponents();
            var canvas = Node.Create("canvas").Add<Canvas>();
            canvas.Camera = Node.Create("eye").Add<Camera>();
            var town = Node.Create("town", canvas.Node).Add<Image>();
            town.Sprite = Assets.Load<Sprite>("screens/bg-title");
            town.TakeNativeSize();
            var sign = Assets.Load<Template>("Prefab/Popup/CommonPopup")!.Create(canvas.Node).Get<CommonPopup>()!;
            sign.Setup(Name, sentence, PopupTexts.Close);
            sign.OnClose.Subscribe(_ => App.Quit());
            canvas.Node.Add<KeyboardKeys>();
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
