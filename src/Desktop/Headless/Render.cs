using System.Globalization;
using System.Numerics;
using Ostra.Data;
using Ostra.UI;
using Packer;
using ZQ.Lumenfold;

namespace Ostra.Desktop;

/// <summary>
/// Renders and checks templates and scenes without a window, as "dotnet run --project src/Desktop -- ..." with:
/// <code>
/// render Prefab/Popup/CommonPopup out/popup.png [seconds] [--on screens/bg-map] [--size 1280] [--in fr]
/// render Scene/OutGame_Title out/title.png 2
/// render Prefab/Popup/ out/popups [seconds]    all templates in a folder, nine per image
/// check      lists errors in templates, missing translations and text that is hard to read
/// fits fr    lists text that is too long for its place in a language
/// </code>
/// A template plays its clip "Show" and keeps its sample texts. Its lists show three rows.
/// </summary>
static class Render
{
    public static int Run(string[] args)
    {
        var options = new Dictionary<string, string>();
        var words = new List<string>();
        for (var i = 0; i < args.Length; i++)
        {
            // The word after an option is its value.
            if (IsOption(args[i])) options.Add(args[i], args.ElementAtOrDefault(i + 1) ?? "");
            else if (i == 0 || !IsOption(args[i - 1])) words.Add(args[i]);
        }
        if (words is not [var path, var file, ..])
        {
            Console.Error.WriteLine("render PATH FILE.png [seconds] [--on PICTURE] [--size WIDTH] [--in LANGUAGE]");
            return 2;
        }
        var seconds = words.Count > 2 ? float.Parse(words[2], CultureInfo.InvariantCulture) : 1;
        if (options.GetValueOrDefault("--in") is { } code) TextTables.Language = LanguageOf(code);
        if (path.EndsWith('/')) return ShowAll(path, file, seconds);
        // A scene needs the whole game. The player's data is kept for the next run; runs at the same time need a folder each.
        if (!DataFolder.IsSpecified) Files.DataFolder = Path.Combine(PackedContent.Folder, "..", "render");
        var isScene = path.StartsWith("Scene/", StringComparison.Ordinal);
        using var alone = isScene ? DataFolder.Take() : null;
        using var game = isScene ? new HeadlessGame(Files.DataFolder, TimeUtility.Device as AdjustableClock) : null;
        if (isScene) Enter(path["Scene/".Length..]);
        else
        {
            Open();
            Show(path, options.GetValueOrDefault("--on"));
        }
        Loop.RunFor(seconds);
        var width = options.TryGetValue("--size", out var size) ? int.Parse(size, CultureInfo.InvariantCulture) : 640;
        Display.Save(file, width);
        return Log.Recent().Any(line => line.Kind == LogKind.Error) ? 1 : 0;

        static bool IsOption(string word) => word.StartsWith("--", StringComparison.Ordinal);
    }

    static void Enter(string scene)
    {
        HeadlessGame.SkipFirstSteps();
        // Tutorials would cover the screen.
        HeadlessGame.SkipLessons();
        Load();
        // The tutorials of the puzzle board are in the master data, which is loaded only when the game starts.
        var unread = IngameTutorialMasterAPI.GetTutorialEntities().Where(lesson => !IngameTutorialAPI.IsRead(lesson.TutorialId)).ToArray();
        foreach (var lesson in unread) IngameTutorialAPI.MarkRead(lesson.TutorialId);
        if (unread.Length > 0 && Scenes.Active.Name == SceneNames.InGame) Load();

        void Load()
        {
            Scenes.Load(scene);
            Loop.Step(0);
            var starts = scene != SceneNames.OutGameTitle && Scenes.Active.Roots.Any(root => root.Below<ISceneLifecycle>() is not null);
            if (starts)
                HeadlessGame.WaitUntil("the scene can be seen",
                    () => OstraApplicationStarter.Runner.IsInitialized && !LoadingScreen.Instance.IsShowing);
        }
    }

    static int ShowAll(string folder, string file, float seconds)
    {
        const int ScreensPerRow = 3;
        Open();
        var canvas = OpenCanvas();
        foreach (var (sheet, paths) in Template.AllPaths.Where(path => path.StartsWith(folder, StringComparison.Ordinal)).Order()
            .Chunk(ScreensPerRow * ScreensPerRow).Index())
        {
            foreach (var old in canvas.Children.ToArray()) old.Destroy();
            foreach (var (i, path) in paths.Index())
            {
                var screen = Node.Create(path, canvas);
                var box = screen.MakeBox();
                screen.Add<ClipBox>();
                box.Size = Camera.Screen;
                screen.Place.LocalScale = new(1f / ScreensPerRow);
                box.Anchored = Camera.Screen / ScreensPerRow * new Vector2(i % ScreensPerRow - 1, 1 - i / ScreensPerRow);
                Create(path, screen);
            }
            Loop.RunFor(seconds);
            Display.Save($"{file}-{sheet + 1}.png", 960);
            Console.WriteLine($"{file}-{sheet + 1}.png: {string.Join(", ", paths.Select(path => path[folder.Length..]))}");
        }
        return 0;
    }

    /// <summary>Checks all templates, and reports errors, missing translations and text that is hard to read.</summary>
    public static int Check()
    {
        Open();
        var paths = Template.AllPaths;
        var faults = paths.SelectMany(path => Assets.Load<Template>(path)?.Faults ?? []).Distinct().Count();
        var missing = 0;
        foreach (var language in Enum.GetValues<Language>())
            foreach (var key in TextTables.MissingKeys(LocalizedText.Table, language))
            {
                Console.WriteLine($"{language.Code()}.tsv lacks \"{key}\"");
                missing++;
            }
        var illegible = 0;
        foreach (var path in paths)
            foreach (var line in Assets.Load<Template>(path)?.FindIllegible() ?? [])
            {
                Console.WriteLine($"{path}: {line}");
                illegible++;
            }
        Console.WriteLine($"{paths.Count} templates, {faults} faults, {missing} texts not translated, {illegible} hard to read");
        return faults + missing + illegible == 0 ? 0 : 1;
    }

    /// <summary>Lists text that is too long for its place in a language.</summary>
    public static int Fits(string code)
    {
        TextTables.Language = LanguageOf(code);
        Open();
        foreach (var path in Template.AllPaths)
            foreach (var misfit in Assets.Load<Template>(path)?.FindMisfits() ?? []) Console.WriteLine($"{path} {misfit}");
        return 0;
    }

    static Language LanguageOf(string code) => Enum.GetValues<Language>().First(language => language.Code() == code);

    static void Open()
    {
        PackedContent.Open();
        GameParts.RegisterComponents();
    }

    static Node OpenCanvas()
    {
        var eye = Node.Create("eye").Add<Camera>();
        eye.Clear = Styles.Color("TEAL");
        var canvas = Node.Create("canvas").Add<Canvas>();
        canvas.Camera = eye;
        return canvas.Node;
    }

    static void Show(string path, string? ground)
    {
        var canvas = OpenCanvas();
        if (ground is not null)
        {
            var picture = Node.Create("ground", canvas).Add<Image>();
            picture.Sprite = Assets.Load<Sprite>(ground);
            picture.SetNativeSize();
        }
        Create(path, canvas);
    }

    static void Create(string path, Node canvas)
    {
        if (Assets.Load<Template>(path) is not { } template) return;
        var node = template.Create(template.IsInWorld ? null : canvas);
        foreach (var list in node.All<Component>().OfType<IListSource>()) SampleRows.Fill(list);
        if (node.Get<ClipPlayer>() is { } player && player["Show"] is not null) player.Play("Show");
    }
}
