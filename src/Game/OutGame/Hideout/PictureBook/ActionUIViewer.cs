namespace Ostra.OutGame.Hideout;

/// <summary>Renders couriers performing a move into a texture, far away from everything that other cameras see.</summary>
public sealed class ActionUIViewer : Component
{
    const int PictureSize = 512, SofaId = 1;
    const float CourierDistance = 4, CourierMiddle = 2.625f;
    static readonly Vector3 OnSofa = new(2, 1.25f, 0);

    Node _actorAnchor = null!;
    Camera _camera = null!;

    public RenderTarget? ViewTexture { get; private set; }

    public void Setup(HideoutAction action)
    {
        if (action.CharacterActionType == HideoutActionType.Set)
            ResourceLoader.LoadHideoutCharacterTemplate(action.SceneName)?.Create<SetAnimationView>(_actorAnchor).Play();
        else PlayAlone(action);
        _actorAnchor.SetLayer(UIViewer.DefaultLayer);
        ViewTexture = new(new Vector2(PictureSize));
        _camera.Target = ViewTexture;
        // Several couriers need more width, and more height for what appears above their heads. The sofa needs more width, too.
        var extra = (action.CharacterIds.Count - 1) * CourierDistance / 2;
        var isSeated = action.CharacterActionType == HideoutActionType.OnFurniture;
        _camera.Size = (isSeated ? 5 : 4.4f) + extra / 2;
        _camera.Place.LocalPosition = new(CourierMiddle + extra + (isSeated ? OnSofa.X : 0), 3.6f + extra * .8f, _camera.Place.LocalPosition.Z);
    }

    void PlayAlone(HideoutAction action)
    {
        var isSeated = action.CharacterActionType == HideoutActionType.OnFurniture;
        var seat = isSeated
            ? ResourceLoader.LoadHideoutSdTemplate(LayoutElementCategory.Furniture, SofaId)?.Create(_actorAnchor).Find("_sitters") : null;
        var template = ResourceLoader.LoadHideoutSdTemplate(LayoutElementCategory.Chara, action.CharacterIds[0]);
        if (template?.Create<LayoutElementCharacterView>(seat ?? _actorAnchor) is not { } actor) return;
        actor.Place.LocalPosition = isSeated ? OnSofa : default;
        actor.PlayMove(action.CharacterActionType, isSeated);
    }

    protected override void OnDestroy() => ViewTexture?.Dispose();
}
