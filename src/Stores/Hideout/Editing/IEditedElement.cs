namespace Ostra.Stores;

/// <summary>An element's view, as the editor handles it.</summary>
public interface IEditedElement : ILayoutElementView
{
    /// <summary>Whether the player is holding the element. It isn't part of the room then.</summary>
    bool TempLayOuted { get; set; }

    /// <param name="anchor">The cell of the group in which to put the element's anchor.</param>
    void MoveTo(CellGroup group, CellIndex anchor);

    /// <summary>Removes the view for good.</summary>
    void Discard();
}

/// <summary>Creates the views of elements. The seats of furniture have already been added to the room when Create returns.</summary>
public interface IElementViews
{
    /// <param name="pose">Null for furniture.</param>
    IEditedElement Create(LayoutElementIdentify identify, PoseRecord? pose);
}
