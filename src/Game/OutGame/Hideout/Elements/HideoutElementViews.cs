using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>Makes what stands in the room from its templates.</summary>
public sealed class HideoutElementViews : IElementViews
{
    public IEditedElement Create(LayoutElementIdentify identify, PoseRecord? pose)
    {
        var template = ResourceLoader.LoadHideoutSdTemplate(identify.Category, identify.OwnedLayoutElement.OwnedResource.ResourceId)
            ?? throw new InvalidDataException($"nothing shows {identify.LayoutId}");
        var view = template.Create<LayoutElementView>(IHideoutSceneContext.Current.LayoutElementRoot);
        if (view is LayoutElementCharacterView courier) courier.Setup(identify, pose);
        else view.Setup(identify);
        return view;
    }
}
