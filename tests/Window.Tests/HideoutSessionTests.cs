/*
 * Plays the hideout through the real window: places and saves a sofa, takes a photo, visits
 * another room, likes it and returns home. The game runs on another thread of this process, so its
 * state is read inside game.Ask, while the mouse is driven from the test's thread. Each click is
 * followed by a wait for its effect or by a click that waits for its own target. The generic Click
 * finds a component and waits until it rests; the other overload clicks at once.
 */
using System.Numerics;
using Ostra;
using Ostra.OutGame.Hideout;
using Ostra.OutGame.Title;
using Ostra.Stores;
using Ostra.UI;
using SDL;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Window.Tests;

/// <summary>Plays in the player's own hideout and in another one.</summary>
public sealed class HideoutSessionTests
{
    const int Sofa = 1;

    [Fact]
    public void The_player_furnishes_a_room_visits_somebody_likes_their_hideout_and_comes_home()
    {
        // Declared before the game, so it is disposed after it, and the folder is deleted once the
        // game no longer uses it.
        using var data = new DataFolder();
        using var game = new GameThread(data.Path);
        game.WaitUntil("the title waits for a tap", () => game.Ask(() => Find<BootViewSetting>() is { TapBlocker.Active: false }));
        // Goes straight to the hideout on the game's own thread, without playing up to it. The
        // returned true has no meaning; Ask just needs a result.
        game.Ask(() =>
        {
            SkipFirstSteps();
            SkipLessons(TutorialType.EditHideOut, TutorialType.HideoutLocate, TutorialType.SocialHideOut);
            Scenes.Load(SceneNames.Hideout);
            return true;
        });
        game.WaitUntil("the room is open", () => game.Ask(() => IsFree));

        Click<CommonTextButton>(game, "furnish");
        game.WaitUntil("the lists are open", () => game.Ask(() => Find<HideoutGestureHandler>() is { IsEditMode: true, BlockMode: GestureBlockMode.None }));
        Click<Toggle>(game, "_furnitureTabLabel");
        // Clicks the sofa's cell again on each round until the sofa is selected, as a click on a
        // list that is still settling may miss.
        game.WaitUntil("the sofa is in hand", () => game.Ask(() => Find<HideoutGestureHandler>()!.Selected?.ResourceId == Sofa),
            () => Click(game, () => Find<LayoutElementSelectUIView>()!.Node.All<LayoutElementSelectInnerCellView>()
                .First(cell => cell.Owned.OwnedResource.ResourceId == Sofa)));
        // Reads the position and the anchor in one question, so both belong to the same frame. The
        // anchor later shows whether the drag has reached another cell.
        var (from, cell) = game.Ask(() => (MiddleOf(Find<HideoutGestureHandler>()!.Selected!), Find<HideoutGestureHandler>()!.Selected!.AnchorIndex));
        game.Player.Drag(from.X, from.Y, from.X + 120, from.Y + 60);
        game.WaitUntil("the sofa has moved", () => game.Ask(() => Find<HideoutGestureHandler>()!.Selected!.AnchorIndex != cell));
        game.Player.Picture("hideout-furnish").Dispose();
        Click<CommonButton>(game, "_determineButton");
        Click<CommonTextButton>(game, "_saveButton");
        game.WaitUntil("the room is saved", () => game.Ask(() => IsFree && !Find<HideoutGestureHandler>()!.IsEditMode));
        game.Player.Picture("hideout").Dispose();
        TakePhoto(game, data.Path);

        game.WaitUntil("the photo is put away", () => game.Ask(() => IsFree && !PopupProvider.Instance.HasPopup));
        Click<CommonButton>(game, "_visitButton");
        Click<Toggle>(game, "_trendTabLabel");
        Click<SocialVisitTargetSelectCellView>(game);
        // IsFree alone would also hold in the player's own room. The travel scene's instance tells
        // the two apart, and its absence further down means home.
        game.WaitUntil("the other room is open", () => game.Ask(() => HideoutTravelSceneStarter.Instance is not null && IsFree));
        Click<CommonButton>(game, "_likeRequestButton");
        // The button can no longer be pressed once the like has gone through, which serves as the
        // sign of success.
        game.WaitUntil("the like has arrived", () => game.Ask(() => IsFree && !Find<CommonButton>("_likeRequestButton")!.GetInteractable()));
        game.Player.Picture("hideout-visit").Dispose();
        Click<CommonButton>(game, "_backButton");
        game.WaitUntil("the player is home", () => game.Ask(() => HideoutTravelSceneStarter.Instance is null && IsFree));
        // Checks the store after the visit: exactly one piece of furniture, the sofa, is still
        // placed.
        Assert.Single(game.Ask(() => HideoutServices.Store.PlacedElements[HideoutResourceCategory.Furniture]));
        Assert.Equal(0, game.Close());
    }

    /// <param name="home">Replaces the home folder, so that the photo isn't saved among the pictures of the developer who runs the test.</param>
    static void TakePhoto(GameThread game, string home)
    {
        const string variable = "HOME";
        var before = Environment.GetEnvironmentVariable(variable);
        // The variable belongs to the whole process, and the game shares this process, so it sees
        // the new value. That is also why the old one is put back even when a check fails.
        Environment.SetEnvironmentVariable(variable, home);
        try
        {
            Click<CommonButton>(game, "_photo");
            game.WaitUntil("the photo is taken", () => game.Ask(() => Find<CommonButton>("_shareButton")?.GetInteractable() ?? false));
            Click<CommonButton>(game, "_shareButton");
            game.WaitUntil("it can be pasted", () => game.Ask(() => SDL3.SDL_HasClipboardData("image/png")));
            // The data folder is new, so exactly one photo may turn up, in whichever subfolder it
            // was saved.
            Assert.Single(Directory.GetFiles(home, "Fernquill*.png", SearchOption.AllDirectories));
            game.Player.Picture("hideout-photo").Dispose();
            Click<CommonButton>(game, "_closeButton");
        }
        finally
        {
            Environment.SetEnvironmentVariable(variable, before);
        }
    }

    /// <summary>
    /// True when the room takes gestures and no loading screen shows. It reads live game state, so
    /// call it inside game.Ask.
    /// </summary>
    static bool IsFree => Find<HideoutGestureHandler>() is { BlockMode: GestureBlockMode.None } && !LoadingScreen.Instance.IsShowing;

    /// <summary>Clicks a component as soon as it is visible and no longer moves.</summary>
    static void Click<T>(GameThread game, string? name = null) where T : Component
    {
        Vector2? last = null;
        game.WaitUntil($"{typeof(T).Name} {name} holds still", () =>
        {
            // Gives null while loading or while the component is missing, which also starts the
            // comparison afresh.
            var now = game.Ask(() => !LoadingScreen.Instance.IsShowing && Find<T>(name) is { } target ? MiddleOf(target) : (Vector2?)null);
            (var before, last) = (last, now);
            // Two polls in a row must give the same place. For the places A, B, B the first has
            // nothing to compare with, the second differs, and the third matches.
            return now is not null && now == before;
        });
        Click(game, () => Find<T>(name)!);
    }

    static void Click(GameThread game, Func<Component> target)
    {
        // Looks up the target and its position anew, on the game's thread, just before the click.
        var at = game.Ask(() => MiddleOf(target()));
        game.Player.Click(at.X, at.Y);
    }

    /// <summary>
    /// A layout element stands in the room, so the centre of its sprite is converted by the camera.
    /// Other components have a box that gives its place on screen directly.
    /// </summary>
    static Vector2 MiddleOf(Component target) =>
        target is LayoutElementView element ? Camera.Main!.ToScreen(element.GetSpriteAABB().Center) : target.Box.MiddleOnScreen;
}
