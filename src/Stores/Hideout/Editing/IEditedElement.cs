namespace Ostra.Stores;

/// <summary>An element's view, as the editor handles it.</summary>
public interface IEditedElement : ILayoutElementView
{
    /// <summary>In the player's hand, and no part of the room.</summary>
    bool TempLayOuted { get; set; }

    /// <param name="anchor">The element's cell of the group.</param>
    void MoveTo(CellGroup group, CellIndex anchor);

    /// <summary>Takes the view away for good.</summary>
    void Discard();
}

/// <summary>Makes the views of elements. Furniture brings its seats along: they are part of the room when this returns.</summary>
public interface IElementViews
{
    /// <param name="pose">For couriers.</param>
    IEditedElement Create(LayoutElementIdentify identify, PoseRecord? pose);
}
