using Engine.Sdl;
using LocalBackend;
using Ostra;
using Ostra.Data;
using Ostra.Desktop;
using Ostra.Stores;
using Packer;

// Usage: Desktop [SCENE]     starts on the title screen or, for development, in any other scene
// Development builds have more:
//        Desktop render PATH FILE.png, Desktop check, Desktop fits LANGUAGE     look at templates without a window
//        Desktop ... --at '2027-3-20 12:00:00' sets the game's clock
//        Desktop hide VALUE     obfuscates a key for deployment.json
Files.DataFolder = DataFolder.Find();
#if DEBUG
if (Array.IndexOf(args, "--at") is >= 0 and var place && place + 1 < args.Length)
{
    var clock = new AdjustableClock();
    clock.Set(args[place + 1]);
    TimeUtility.Device = clock;
    args = [.. args[..place], .. args[(place + 2)..]];
}
if (args is ["render", .. var wanted]) return Render.Run(wanted);
if (args is ["check"]) return Render.Check();
if (args is ["fits", var language]) return Render.Fits(language);
if (args is ["hide", var value])
{
    Console.WriteLine(Shared.Utility.Deployment.Hide(value));
    return 0;
}
#endif
if (args is [['-', ..] option, ..])
{
    Console.WriteLine($"Fernquill {App.Version}. It takes no options. To keep the player's data elsewhere, set FERNQUILL_DATA=FOLDER.");
    return option is "--help" or "-h" or "--version" ? 0 : 2;
}

try
{
    using var alone = DataFolder.Take();
    Log.OpenFile(Files.Path("log.txt"));
    return Play(args.FirstOrDefault() ?? "OutGame_Title");
}
catch (Exception failure)
{
    return StartFailure.Tell(failure);
}

static int Play(string scene)
{
    SoundCache.Folder = Files.Path("cache/sound");
    SoundCache.Tidy();

    // Prepare everything that needs no window while the system opens ours. Don't await
    // anything here: the window must be created on the thread on which the program started.
    var packs = Task.Run(() => PackedContent.Ensure().Select(file => new Pack(file)).ToArray());
    var components = Task.Run(GameParts.RegisterComponents);
    var backend = new BackendHandler(() =>
    {
        packs.Wait();
        return GameParts.StartBackend();
    });
    GameParts.Connect(backend);
    try
    {
        using var host = new SdlHost("Fernquill");
        foreach (var pack in packs.GetAwaiter().GetResult()) Assets.AddSource(pack);
        if (Assets.Load<Sprite>("ui/app-icon") is { } icon) host.SetIcon(Texture.Of(icon, 128 / icon.Size.X));
        components.GetAwaiter().GetResult();
        // Labels are read when a scene is built, so the player's language has to be known before the first one.
        LocalizedText.Load();
        LocalizationStore.UseSystemLanguage();
        LocalizationStore.Instance.Initialize();
        if (!Scenes.Exists(scene))
        {
            Console.Error.WriteLine($"There is no scene \"{scene}\". Available scenes: {string.Join(' ', SceneNames.All.Where(Scenes.Exists))}");
            return 2;
        }
        Scenes.Load(scene);
        host.Run();
        return 0;
    }
    finally
    {
        backend.End();
    }
}
