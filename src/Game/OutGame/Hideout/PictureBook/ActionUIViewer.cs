using Ostra.Stores;
using Ostra.UI;

namespace Ostra.OutGame.Hideout;

/// <summary>Films couriers at one of their moves, far away from everything that other cameras see.</summary>
public sealed class ActionUIViewer : Component
{
    const int PictureSize = 512, Sofa = 1;
    const float Between = 2 * GridCoordinates.Width, Middle = 2.625f;
    static readonly Vector3 OnSofa = new(GridCoordinates.Width, 1.25f, 0);

    Node _actorAnchor = null!;
    Camera _camera = null!;

    public RenderTarget? ViewTexture { get; private set; }

    public void Setup(HideoutAction action)
    {
        var isSeated = action.CharacterActionType == HideoutActionType.OnFurniture;
        var seat = isSeated ? ResourceLoader.LoadHideoutSdTemplate(LayoutElementCategory.Furniture, Sofa)?.Create(_actorAnchor).Find("_sitters") : null;
        foreach (var (i, courier) in action.CharacterIds.Index())
        {
            if (ResourceLoader.LoadHideoutSdTemplate(LayoutElementCategory.Chara, courier)?.Create(seat ?? _actorAnchor) is not { } actor) continue;
            actor.Place.LocalPosition = new Vector3(i * Between, 0, 0) + (isSeated ? OnSofa : default);
            var move = action.CharacterActionType.ToString();
            Array.Find(actor.All<ClipPlayer>(), player => player[move] is not null)?.Play(move);
        }
        _actorAnchor.SetLayer(UIViewer.DefaultLayer);
        ViewTexture = new(PictureSize, PictureSize);
        _camera.Target = ViewTexture;
        var extra = (action.CharacterIds.Count - 1) * Between / 2;
        _camera.Size = 4.4f + extra / 2;
        _camera.Place.LocalPosition = new(Middle + extra + (isSeated ? OnSofa.X : 0), 3.6f + extra / 4, _camera.Place.LocalPosition.Z);
    }

    protected override void OnDestroy() => ViewTexture?.Dispose();
}
