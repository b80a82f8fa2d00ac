using System.Reflection;
using Ostra.OutGame.Header;
using Ostra.OutGame.UserProfile.View;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using Shared.Utility;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>The header lies over nearly every screen. Whoever opens something from it goes on afterwards where they were.</summary>
public sealed class HeaderVisitTests : GameTest
{
    [Fact]
    public void The_profile_leaves_the_screen_below_it_as_it_was()
    {
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        foreach (var lesson in Enum.GetValues<TutorialType>().Where(lesson => lesson != TutorialType.None)) TutorialAPI.SetCompleted(lesson, true);
        var faults = new List<string>();
        foreach (var scene in typeof(SceneNames).GetFields().Select(name => (string)name.GetRawConstantValue()!).Where(Scenes.Exists))
        {
            if (!Open(scene)) continue;
            var before = Chosen();
            SceneNavigator.OpenDeepLink(SceneNames.OutGameUserProfile, scene, "");
            WaitUntil("the profile is there", () => Find<UserProfileMainView>() is not null && !LoadingScreen.Instance.IsShowing);
            Loop.RunFor(1.5f);
            Tap(Find<UserProfileMainView>()!.Node.All<CommonButton>().First(key => key.Node.Name == "_backButton"));
            WaitUntil("it is closed", () => !Scenes.IsLoaded(SceneNames.OutGameUserProfile));
            faults.AddRange(Chosen().Except(before).Select(now => $"{scene}: {now}"));
        }
        Assert.Empty(faults);
    }

    /// <returns>Whether it has a menu, and nothing else lies over it.</returns>
    static bool Open(string scene)
    {
        Scenes.Load(scene);
        // Some lead elsewhere at once, and others begin with a story or a question.
        for (var wait = 0; wait < 30; wait++)
        {
            Loop.RunFor(.1f);
            Thread.Sleep(1);
        }
        return Scenes.Active.Name == scene && !LoadingScreen.Instance.IsShowing && !PopupProvider.Instance.HasPopup && !Scenes.IsLoaded(SceneNames.OutGameStory) && Find<MenuView>() is not null;
    }

    /// <summary>What the stores remember for the screen: numbers, words and switches that only they change.</summary>
    static HashSet<string> Chosen() =>
    [
        .. from store in Assembly.Load("Stores").GetTypes()
           where !store.IsAbstract && !store.ContainsGenericParameters
           let owner = Ancestors(store).FirstOrDefault(type => type.IsGenericType && (type.GetGenericTypeDefinition() == typeof(LazySingleton<>) || type.GetGenericTypeDefinition() == typeof(Singleton<>)))
           where owner is not null
           let one = owner.GetField("_instance", BindingFlags.Static | BindingFlags.NonPublic)!.GetValue(null)
           where one is not null
           from property in store.GetProperties()
           where property.SetMethod is { IsStatic: false } && (property.PropertyType.IsPrimitive || property.PropertyType.IsEnum || property.PropertyType == typeof(string))
           select $"{store.Name}.{property.Name} is {property.GetValue(one)}",
    ];

    static IEnumerable<Type> Ancestors(Type type)
    {
        for (var next = type.BaseType; next is not null; next = next.BaseType) yield return next;
    }
}
