using System.Reflection;
using Ostra.OutGame.Header;
using Ostra.OutGame.Hideout;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>The header is shown on nearly every screen. When a page that was opened from it is closed, the screen below must be as it was.</summary>
[Trait("Kind", "sweep")]
public sealed class HeaderPageTests : GameTest
{
    /// <summary>Opens each page that can lie on top of another screen.</summary>
    static readonly Dictionary<string, Action> Visits = new()
    {
        [SceneNames.OutGameUserProfile] = () => SceneNavigator.OpenDeepLink(SceneNames.OutGameUserProfile),
        [SceneNames.OutGameCharacterDetail] = () => SceneNavigator.OpenDeepLink(SceneNames.OutGameCharacterDetail, "2"),
        [SceneNames.OutGameSupportCardDetail] = () => SceneNavigator.OpenDeepLink(SceneNames.OutGameSupportCardDetail, "2"),
        [SceneNames.HideoutTravel] = () => HideoutVisit.GoAsync(
            new(AccountAPI.GetDisplayableUserId(), false, false, "Somebody", "", 1, 0, 0, 0, TimeUtility.Now)),
    };

    [Fact]
    public void A_page_opened_over_a_screen_leaves_its_state_unchanged()
    {
        EnterMap();
        SkipLessons();
        CharacterAPI.AddNew(2);
        SupportCardAPI.Grant(2);
        var faults = new List<string>();
        foreach (var scene in typeof(SceneNames).GetFields().Select(name => (string)name.GetRawConstantValue()!).Where(Scenes.Exists))
        {
            if (!Open(scene)) continue;
            foreach (var (visit, open) in Visits.Where(visit => visit.Key != scene))
            {
                var before = Chosen();
                open();
                WaitUntil($"{visit} is there", () => Scenes.IsLoaded(visit) && !LoadingScreen.Instance.IsShowing);
                Loop.RunFor(1.5f);
                for (var presses = 0; presses < 5 && Scenes.IsLoaded(visit); presses++) Press(Key.Escape);
                if (Scenes.IsLoaded(visit)) faults.Add($"{scene}: {visit} stays");
                // The page may change its own store.
                var changed = Chosen().Except(before).Where(now => !visit.EndsWith(now.Split("Store.")[0], StringComparison.Ordinal));
                faults.AddRange(changed.Select(now => $"{scene}, after {visit}: {now}"));
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <returns>Whether the screen has a menu and isn't covered.</returns>
    static bool Open(string scene)
    {
        Scenes.Load(scene);
        // Some lead elsewhere at once, and others begin with a story or a question. On a busy machine that takes many frames.
        var frame = 0;
        var rest = 0;
        WaitUntil("it has come to rest", () => frame++ > 1200 || (rest = IsSetUp() ? rest + 1 : 0) > 180);
        return Scenes.Active.Name == scene && !Scenes.IsLoaded(SceneNames.OutGameStory) && !LoadingScreen.Instance.IsShowing
            && !PopupProvider.Instance.HasPopup && Find<MenuView>() is not null;
    }

    /// <summary>Whether all scenes that have begun their setup have completed it.</summary>
    static bool IsSetUp()
    {
        const string begun = "start PublishSetupAsync ", done = "complete PublishSetupAsync ";
        var lines = Log.Recent().Select(line => line.Text).ToArray();
        return lines.Where(line => line.StartsWith(begun, StringComparison.Ordinal)).All(line => lines.Contains(done + line[begun.Length..]));
    }

    /// <summary>The state of all stores, as far as it is in writable properties: numbers, strings, enums and bools.</summary>
    static HashSet<string> Chosen() =>
    [
        .. from store in Assembly.Load("Stores").GetTypes()
           where !store.IsAbstract && !store.ContainsGenericParameters && store != typeof(LoadingScreenStore)
           let owner = Ancestors(store).FirstOrDefault(type => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Singleton<>))
           where owner is not null
           let one = owner.GetField("_instance", BindingFlags.Static | BindingFlags.NonPublic)!.GetValue(null)
           where one is not null
           from property in store.GetProperties()
           where property.SetMethod is { IsStatic: false }
           let type = property.PropertyType
           where type.IsPrimitive || type.IsEnum || type == typeof(string)
           select $"{store.Name}.{property.Name} is {property.GetValue(one)}",
    ];

    static IEnumerable<Type> Ancestors(Type type)
    {
        for (var next = type.BaseType; next is not null; next = next.BaseType) yield return next;
    }
}
