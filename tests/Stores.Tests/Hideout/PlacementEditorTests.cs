/*
 * Tests the editor with which a player picks, drags and puts down items, along with cell marks and
 * grid arithmetic. The class is itself the IElementViews given to the editor, so when an item is
 * picked or a layout applied, the editor calls Create and gets an Element. Tests then compare what
 * the editor holds in hand with what the store counts as placed. A picked item has to pass through
 * Determine before it belongs to the room.
 */
using System.Numerics;

namespace Ostra.Tests.Hideout;

public sealed class PlacementEditorTests : HideoutTest, IElementViews
{
    const int Sofa = 1, Fern = 21;
    readonly PlacementEditor _editor;
    /// <summary>
    /// Create throws for this id. It stays zero, which no item here uses, until a test sets it.
    /// </summary>
    int _missing;

    public PlacementEditorTests() => _editor = new(this);

    /// <summary>Sofas have a seat for two; the first courier has a scene with the second.</summary>
    public IEditedElement Create(LayoutElementIdentify identify, PoseRecord? pose)
    {
        var id = identify.OwnedLayoutElement.OwnedResource.ResourceId;
        if (id == _missing) throw new FileNotFoundException("no such template");
        var isSofa = id == Sofa && identify.Category == LayoutElementCategory.Furniture;
        // The sizes matter for the expected anchors, since an item is centred on the picked cell
        // by half its size in whole cells.
        CellIndex size = isSofa ? (4, 2) : id == Fern ? (1, 1) : (2, 2);
        var element = new Element(identify.Category, id, identify.LayoutId, size) { PoseState = pose?.Pose ?? "" };
        if (identify.Category == LayoutElementCategory.Chara && id == 1) element.Conditionals = [element.Scene("council", (2, (2, 0)))];
        if (!isSofa) return element;
        // The seat covers the whole sofa. It is registered as soon as the sofa is created, so a
        // courier restored after it finds the group; Element.Discard removes it.
        var seat = new CellGroup(identify.LayoutId + "_1", (4, 2));
        (element.IncludeGroups, element.Conditionals) = ([seat], [new OnFurnitureActionTrigger(seat, "", "Sit")]);
        HideoutServices.ActionCreator.AddCellGroups(element.IncludeGroups);
        return element;
    }

    static OwnedLayoutElement Owned(HideoutResourceCategory category, int id) =>
        Store.OwnedElements[category].Single(owned => owned.OwnedResource.ResourceId == id);

    /// <summary>
    /// Picks at cell (20, 14) and requires that nothing was rejected. The cast holds because Create
    /// makes the elements.
    /// </summary>
    Element Pick(HideoutResourceCategory category, int id)
    {
        Assert.Equal(StagingRejectReason.None, _editor.Pick(Owned(category, id), (20, 14)));
        return (Element)_editor.Selected.CurrentValue!;
    }

    static CellGroup Floor => Store.FindCellGroup(LayoutModel.GroundGroupId)!;

    [Fact]
    public void An_item_belongs_to_the_room_only_once_it_is_put_down()
    {
        Open();
        var sofa = Pick(HideoutResourceCategory.Furniture, Sofa);
        // The sofa is 4 by 2, so its anchor is (20 - 2, 14 - 1) = (18, 13). While it is in hand,
        // nothing is placed and nothing counts as changed.
        Assert.Equal((new CellIndex(18, 13), 0, false),
            (sofa.AnchorIndex, Store.PlacedElements[HideoutResourceCategory.Furniture].Count, Store.HasChanges.CurrentValue));
        Assert.Equal(HideoutActionType.Non, _editor.Determine());
        Assert.Single(Store.PlacedElements[HideoutResourceCategory.Furniture]);

        var fern = Pick(HideoutResourceCategory.Furniture, Fern);
        Assert.Same(fern, Pick(HideoutResourceCategory.Furniture, Fern));   // it is in hand already
        // The sofa covers x 18 to 21 and y 13 to 14, so (19, 13) is taken. Determine then returns
        // null, which differs from Non, the answer for an item put down without an action.
        _editor.Drag(Floor, (19, 13));
        Assert.Equal((false, null), (_editor.CanDetermine(), _editor.Determine()));
        Assert.Equal(CellViewState.CanNotLayout, CellMarks.Of(fern)["0", (19, 13)]);
        _editor.LetGo();   // can't stay on the sofa
        // The fern had not been put down before, so letting go discards it and both ferns are
        // available again.
        Assert.Equal((true, 2), (fern.IsDiscarded, Owned(HideoutResourceCategory.Furniture, Fern).RemainingCount));

        _editor.Select(sofa);
        _editor.Drag(Floor, (0, 0));   // out of sight
        Assert.Equal(new CellIndex(10, 0), sofa.AnchorIndex);
        _editor.LetGo();
        // The sofa had a place before, so letting go leaves it at the new one: its old cell is
        // free and the new one is taken.
        Assert.Equal([CellViewState.Default, CellViewState.Layouted],
            new[] { new CellIndex(18, 13), new(10, 0) }.Select(cell => CellMarks.Of(null)["0", cell]));
    }

    [Fact]
    public void A_saved_room_is_restored_and_a_courier_moves_with_the_seat()
    {
        Hire(2);
        Open();
        var sofa = Pick(HideoutResourceCategory.Furniture, Sofa);
        _editor.Determine();
        var tamsin = Pick(HideoutResourceCategory.Character, 1);
        _editor.Drag(sofa.IncludeGroups[0], (0, 0));
        Assert.Equal(CellViewState.CanOnFurnitureAnimation, CellMarks.Of(tamsin)[sofa.IncludeGroups[0].Id, (1, 1)]);
        Assert.Equal(HideoutActionType.OnFurniture, _editor.Determine());
        Loop.Run(Hideout.SaveLayoutAsync(default));

        // Applying the layout discards the elements on show and creates new ones, so the variables
        // above hold dead elements from here on.
        _editor.ApplyLayout(Store.SavedLayout.CurrentValue!);
        Assert.Equal((true, true), (tamsin.IsDiscarded, sofa.IsDiscarded));
        // The sofa comes before the courier, because its seat must exist before she can sit on it.
        // Three characters are compared, which leaves out the Guid.
        Assert.Equal(["2_1", "1_1"], _editor.Elements.Select(element => element.LayoutId[..3]));
        Assert.Equal(sofa.LayoutId + "_1", _editor.Elements[1].OnGroupId);

        _editor.Select(_editor.Elements[0]);
        Assert.Single(Store.PlacedElements[HideoutResourceCategory.Character]);   // carried along
        _editor.PutAway();
        Assert.Empty(_editor.Elements);
        Assert.All(Store.PlacedElements.Values, Assert.Empty);
        // Putting the sofa away returned the courier on its seat as well.
        Assert.Equal(1, Owned(HideoutResourceCategory.Character, 1).RemainingCount);
    }

    [Fact]
    public void The_floor_marks_where_a_courier_would_start_a_scene()
    {
        Hire(2);
        Open();
        Pick(HideoutResourceCategory.Character, 1);
        _editor.Determine();   // at (19, 13), so her partner belongs at (21, 13)
        var oskar = Pick(HideoutResourceCategory.Character, 2);
        _editor.Drag(Floor, (25, 20));
        // The partner's cells are (21, 13) to (22, 14), so (22, 14) marks the scene while Oskar is
        // still at (25, 20).
        Assert.Equal((CellViewState.CanSetAnimation, CellViewState.Layouted, CellViewState.CanLayout), Marks());
        _editor.Drag(Floor, (21, 13));
        // With Oskar in place, the first courier's own cell changes to ready, and the cell he left
        // is free again.
        Assert.Equal((CellViewState.CanSetAnimation, CellViewState.SetAnimationReady, CellViewState.Default), Marks());
        Assert.Equal(HideoutActionType.Set, _editor.Determine());
        Assert.Equal(CellViewState.SetAnimationReady, CellMarks.Of(null)["0", (21, 13)]);

        (CellViewState, CellViewState, CellViewState) Marks()
        {
            var marks = CellMarks.Of(oskar);
            return (marks["0", (22, 14)], marks["0", (19, 13)], marks["0", (25, 20)]);
        }
    }

    [Fact]
    public void An_item_whose_template_is_missing_leaves_the_room_unchanged()
    {
        Open();
        _missing = Fern;
        var failure = Assert.Throws<HideoutResourceException>(() => _editor.Pick(Owned(HideoutResourceCategory.Furniture, Fern), (20, 14)));
        // After the number, the code goes on like the layout id of the fern: category 2, then id
        // 21.
        Assert.StartsWith("11301_2_21_", failure.Code, StringComparison.Ordinal);
        Assert.Equal((FollowUpAction.Through, 0, null), (failure.FollowUp, _editor.Elements.Count, _editor.Selected.CurrentValue));
    }

    [Fact]
    public void Every_cell_is_found_by_its_corner_and_by_its_middle()
    {
        // The odd fractions put the origin off the grid, so rounding errors at a cell's corner
        // would show as a neighbouring cell.
        var seat = new Vector2(3.3f, 1.25f);
        for (var x = 0; x < GridCoordinates.XSize; x++)
            for (var y = 0; y < GridCoordinates.YSize; y++)
                foreach (var origin in new[] { default, seat })
                {
                    CellIndex cell = (x, y);
                    Assert.Equal(cell, GridCoordinates.WorldToCell(GridCoordinates.CellCorner(cell, origin), origin));
                    Assert.Equal(cell, GridCoordinates.WorldToCell(GridCoordinates.CellToWorld(cell, origin), origin));
                }
        // The visible part is slanted: in row 0 a single cell may stand at x 10 to 38, in row 28
        // at x 1 to 29. Rows are kept within 0 to 28 first, so (0, 40) becomes (1, 28).
        Assert.Equal([(10, 0), (38, 0), (1, 28), (29, 28)],
            new CellIndex[] { (0, -3), (50, 0), (0, 40), (50, 28) }.Select(cell => GridCoordinates.KeepInView(cell, (1, 1))));
    }
}
