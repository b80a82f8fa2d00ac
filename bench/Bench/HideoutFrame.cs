/*
 * Fills a hideout with furniture and couriers and measures its frames while nothing but the room's
 * own activity goes on. The room is entered once, filled by writing records straight into the
 * store, and entered again so that it is built from those records. Fill depends on the game having
 * been started, as it reads the master data and the current location.
 */
using Ostra;
using Ostra.Desktop;
using Ostra.OutGame.Hideout;
using Ostra.Stores;

namespace Bench;

/// <summary>
/// A hideout so full that nobody can cross it: 200 pieces of furniture and 12 couriers, all of them moving, at 640 x 1136 on one core.
/// </summary>
public sealed class HideoutFrame : ICase
{
    const int Pieces = 200, Couriers = 12;

    public string Name => "hideout, 200 pieces and 12 couriers";
    public double Budget => 4;

    public Task<double> MeasureAsync()
    {
        using var game = new HeadlessGame(Directory.CreateTempSubdirectory("bench-hideout-").FullName);
        Log.ToConsole = false;
        HeadlessGame.SkipFirstSteps();
        HeadlessGame.SkipLessons(TutorialType.EditHideOut, TutorialType.HideoutLocate);
        Enter();
        Fill();
        Enter();
        var placed = HideoutServices.Store.PlacedElements;
        // Pieces that were not placed would make the frames cheaper and the result too good, so a
        // wrong count stops the case.
        if (placed[HideoutResourceCategory.Furniture].Count != Pieces || placed[HideoutResourceCategory.Character].Count != Couriers)
            throw new InvalidOperationException("the room isn't full");
        return PlayedScreen.MeasureAsync(Name, _ => { });
    }

    static void Enter()
    {
        // On the second entry the old room's handler still exists and may already be unblocked.
        // Waiting for a different one makes sure that the new room is meant.
        var before = HeadlessGame.Find<HideoutGestureHandler>();
        SceneNavigator.ChangeScene(new HideoutSceneContext());
        HeadlessGame.WaitUntil("the room is open",
            () => HeadlessGame.Find<HideoutGestureHandler>() is { BlockMode: GestureBlockMode.None } now && now != before);
        Loop.RunFor(1);
    }

    /// <summary>Fills the room in even rows from wall to wall, with the kinds of furniture in turn.</summary>
    static void Fill()
    {
        const int inRow = 20;
        var home = HideoutLocateApi.GetCurrentLocateId();
        var kinds = DataContainers.Instance.Hideout.LayoutableFurnitureList!.ConvertAll(row => row.FurnitureUniqId);
        // Grants 200 of each kind, which is enough however few kinds there are.
        HideoutAPI.GrantFurnitureMany(kinds.Select(kind => (kind, Pieces)));
        RecordStore.Instance.SaveKeyedList(
        [
            .. Enumerable.Range(0, Pieces).Select(i =>
            {
                var kind = kinds[i % kinds.Count];
                // Twenty columns from wall to wall and ten rows from 0 to .9 of the depth. Piece
                // 47 is in column 7 of row 2, so it goes to 7 / 19 = .37 across and 40 / 200 = .2
                // back. The integer division in i / inRow * inRow drops the column and must come
                // before the cast.
                var at = CellAt(i % inRow / (inRow - 1f), i / inRow * inRow / (float)Pieces);
                return new PlayerHideoutLayoutedFurnitureInLocationRecord
                {
                    Id = i + 1, ResourceId = kind, LayoutId = $"2_{kind}_{i}", AnchorIndexX = at.X, AnchorIndexY = at.Y, DivisionId = home,
                };
            }),
        ], home);

        foreach (var courier in Enumerable.Range(1, Couriers))
        {
            // Some couriers may be owned from the start, and these are not added a second time.
            if (!CharacterAPI.IsOwned(courier)) CharacterAPI.AddNew(courier);
            HideoutAPI.GrantHideoutCharacter(courier);
        }
        RecordStore.Instance.SaveKeyedList(
        [
            .. Enumerable.Range(1, Couriers).Select(courier =>
            {
                // Four couriers to a row, at 0, .25, .5 and .75 across, in three rows at 0, .25
                // and .5 back. Courier 6 stands at .5 across and .25 back.
                var at = CellAt(courier % 4 / 4f, (courier - 1) / 4 / 4f);
                return new PlayerHideoutLayoutedCharacterInLocationRecord
                {
                    Id = courier, ResourceId = courier, LayoutId = $"1_{courier}", AnchorIndexX = at.X, AnchorIndexY = at.Y,
                    PoseState = "Smile", DivisionId = home,
                };
            }),
        ], home);
    }

    /// <param name="across">The position between the left wall (0) and the right one (1).</param>
    /// <param name="back">The position between the front (0) and the back wall (1).</param>
    static CellIndex CellAt(float across, float back)
    {
        // Goes through world coordinates, from which WorldToCell finds the cell. The added half
        // aims at the middle of a row instead of its border, and KeepInView has the last word on
        // the cell, so two inputs may end up in the same one.
        var x = float.Lerp(GridCoordinates.Left, GridCoordinates.Right, across);
        var row = (int)(back * GridCoordinates.YSize);
        return GridCoordinates.KeepInView(GridCoordinates.WorldToCell(new(x, row + .5f)), (4, 4));
    }
}
