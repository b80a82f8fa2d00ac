namespace Engine;

/// <summary>A picture that ends in "-normal" changes to "-pressed" and "-disabled" with the control's state.</summary>
public abstract partial class Control
{
    const string NormalEnding = "-normal";

    // How far the front of a pressed button moves down in its picture. The content of the button moves along.
    const float PressDepth = 6;

    static readonly Color DisabledTint = new(.62f, .6f, .58f);

    Image? _face;
    Sprite? _assignedSprite, _shownSprite;
    Color _colorBeforeTint;
    bool _isContentLowered, _isGrey, _areTextsPale;

    /// <summary>The ending of the picture for a control that is neither pressed nor disabled.</summary>
    private protected virtual string RestingEnding => NormalEnding;

    void ShowLook()
    {
        if ((_face ??= Node.Get<Image>()) is not { } face) return;
        if (face.Sprite != _shownSprite) _assignedSprite = face.Sprite;
        var interactable = IsInteractable;
        var state = !interactable ? "-disabled" : IsPressed ? "-pressed" : RestingEnding;
        var sprite = FindPicture(state);
        if (sprite is not null) face.Sprite = sprite;
        else if (face.Sprite != _assignedSprite) face.Sprite = _assignedSprite;
        _shownSprite = face.Sprite;
        // If there is no picture for the disabled state, tint the usual one grey.
        SetGrey(face, !interactable && sprite is null);
        SetTextsPale(!interactable && sprite is not null);
        SetContentLowered(IsPressed && sprite is not null);
    }

    /// <summary>Returns the control's picture with this ending, or null if there is none.</summary>
    Sprite? FindPicture(string ending)
    {
        if (_assignedSprite is not { } assigned || !assigned.Path.EndsWith(NormalEnding, StringComparison.Ordinal)) return null;
        var path = assigned.Path[..^NormalEnding.Length] + ending;
        return Assets.Has(path) ? Assets.Load<Sprite>(path) : null;
    }

    void SetGrey(Image face, bool grey)
    {
        if (_isGrey == grey) return;
        _isGrey = grey;
        if (grey)
        {
            _colorBeforeTint = face.Color;
            face.Color = new(face.Color.Red * DisabledTint.Red, face.Color.Green * DisabledTint.Green, face.Color.Blue * DisabledTint.Blue, face.Color.Alpha);
        }
        else face.Color = _colorBeforeTint;
    }

    /// <summary>Makes the outlines of texts grey while the control shows its "-disabled" picture, so that they match its grey front.</summary>
    void SetTextsPale(bool pale)
    {
        if (_areTextsPale == pale) return;
        _areTextsPale = pale;
        foreach (var word in Node.All<Text>(inactive: true)) word.IsPale = pale;
    }

    void SetContentLowered(bool lowered)
    {
        if (_isContentLowered == lowered) return;
        _isContentLowered = lowered;
        var restingOffset = Vector3.Zero;
        var pressedOffset = new Vector3(0, -PressDepth, 0);
        foreach (var child in Node.Children)
        {
            if (lowered) child.Place.Displace(restingOffset, pressedOffset);
            else child.Place.Displace(pressedOffset, restingOffset);
        }
    }
}
