/*
 * Creates the matching view for an element under the scene's root and sets it up before returning
 * it.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>Creates the views of a room's elements from their templates.</summary>
public sealed class HideoutElementViews : IElementViews
{
    public IEditedElement Create(LayoutElementIdentify identify, PoseRecord? pose)
    {
        // Fail here with the layout id, rather than later with a null template.
        var template = ResourceLoader.LoadHideoutSdTemplate(identify.Category, identify.OwnedLayoutElement.OwnedResource.ResourceId)
            ?? throw new InvalidDataException($"there is no template for {identify.LayoutId}");
        var view = template.Create<LayoutElementView>(IHideoutSceneContext.Current.LayoutElementRoot);
        // Only couriers use the pose; for other elements it is ignored.
        if (view is LayoutElementCharacterView courier) courier.Setup(identify, pose);
        else view.Setup(identify);
        return view;
    }
}
