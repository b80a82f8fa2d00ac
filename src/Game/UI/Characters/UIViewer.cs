namespace Ostra.UI;

/// <summary>Renders one small figure into a texture, for interfaces that show it in a <see cref="RawImage"/>.</summary>
public sealed class UIViewer : Component
{
    public const string DefaultLayer = "UIViewer";

    /// <summary>The distance between the figures of several viewers, as each camera renders whatever is in front of it.</summary>
    const float Spacing = 20;
    static readonly SortedSet<int> TakenSlots = [];

    Place _actorAnchor = null!;
    Camera _camera = null!;

    /// <summary>In pixels of the reference screen.</summary>
    Vector2 _textureSize = new(1024);
    float _orthographicSize = 1.41f;
    Vector3 _localPos = new(0, -.94f, 0);

    /// <summary>
    /// Fits the next texture to the image that will show it. The figure's edges would become jagged if a much larger texture were shrunk.
    /// </summary>
    /// <param name="scale">The scale at which the image is shown.</param>
    public void FitTextureTo(RawImage image, float scale = 1)
    {
        const float Spare = 1.5f;  // keeps the figure sharp while it is enlarged a little
        var (min, max) = image.Box.Rect;
        _textureSize = (max - min) * scale * Spare;
    }

    public ClipPlayer? AnimatorView => SDCharacterView?.Animation;
    public RenderTarget? ViewTexture { get; private set; }
    public Place? Actor => SDCharacterView?.Place;
    public int UniqId { get; private set; }
    int _slot;
    public SDCharacterView? SDCharacterView { get; private set; }
    public Place ActorAnchor => _actorAnchor;
    public Camera ViewCamera => _camera;

    public static UIViewer? Create() => ResourceLoader.LoadUIViewProviderTemplate()?.Create().Get<UIViewer>();

    public void SetupDefaultCostume(int uniqId, string layer = "") => SetupCharacter(uniqId, layer, ResourceLoader.LoadSdTemplate(uniqId));

    /// <summary>Shows the courier in the costume that the player has chosen, or else in the default one.</summary>
    public void SetupEquipmentCostumeOrDefault(int uniqId, string layer = "") =>
        SetupCharacter(uniqId, layer, ResourceLoader.LoadSdCostumeTemplate(uniqId));
    public void SetupProfileAnotherCostume(int uniqId, int skinId, string layer = "") =>
        SetupCharacter(uniqId, layer, ResourceLoader.LoadSdCostumeTemplate(uniqId, skinId));

    protected override void OnCreate()
    {
        while (!TakenSlots.Add(_slot)) _slot++;
        Place.Position = new(Spacing * _slot, 0, 0);
    }

    protected override void OnDestroy()
    {
        TakenSlots.Remove(_slot);
        ViewTexture?.Dispose();
    }

    void SetupCharacter(int uniqId, string layer, Template? template)
    {
        UniqId = uniqId;
        if (SDCharacterView.IsAlive()) SDCharacterView!.Node.Destroy();
        ViewTexture?.Dispose();
        ViewTexture = new(_textureSize);
        _camera.Target = ViewTexture;
        _camera.Size = _orthographicSize;
        if (layer.Length == 0) layer = DefaultLayer;
        _camera.Layers = LayerMask.Of(layer);
        SDCharacterView = template?.Create(_actorAnchor.Node).Get<SDCharacterView>();
        if (SDCharacterView is null) return;
        SDCharacterView.Place.LocalPosition = _localPos;
        SDCharacterView.Node.SetLayer(layer);
    }
}
