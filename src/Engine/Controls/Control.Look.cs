namespace Engine;

/// <summary>A picture that ends in "-normal" changes to "-pressed" and "-disabled" with the control's state.</summary>
public abstract partial class Control
{
    const string Normal = "-normal";

    // How far the front of a pressed button moves down in its picture. The content of the button moves along.
    const float Depth = 6;

    static readonly Color Grey = new(.62f, .6f, .58f);

    Image? _face;
    Sprite? _own, _shown;
    Color _color;
    bool _isDown, _isGrey, _isPale;

    /// <summary>The ending of the picture for a control that is neither pressed nor disabled.</summary>
    private protected virtual string Resting => Normal;

    void ShowLook()
    {
        if ((_face ??= Node.Get<Image>()) is not { } face) return;
        if (face.Sprite != _shown) _own = face.Sprite;
        var interactable = IsInteractable;
        var state = !interactable ? "-disabled" : IsPressed ? "-pressed" : Resting;
        var sprite = FindPicture(state);
        if (sprite is not null) face.Sprite = sprite;
        else if (face.Sprite != _own) face.Sprite = _own;
        _shown = face.Sprite;
        // If there is no picture for the disabled state, tint the usual one grey.
        SetGrey(face, !interactable && sprite is null);
        SetPale(!interactable && sprite is not null);
        SetDown(IsPressed && sprite is not null);
    }

    /// <summary>Returns the control's picture with this ending, or null if there is none.</summary>
    Sprite? FindPicture(string ending)
    {
        if (_own is not { } own || !own.Path.EndsWith(Normal, StringComparison.Ordinal)) return null;
        var path = own.Path[..^Normal.Length] + ending;
        return Assets.Has(path) ? Assets.Load<Sprite>(path) : null;
    }

    void SetGrey(Image face, bool grey)
    {
        if (_isGrey == grey) return;
        _isGrey = grey;
        if (grey)
        {
            _color = face.Color;
            face.Color = new(face.Color.Red * Grey.Red, face.Color.Green * Grey.Green, face.Color.Blue * Grey.Blue, face.Color.Alpha);
        }
        else face.Color = _color;
    }

    /// <summary>Makes the outlines of texts grey while the control shows its "-disabled" picture, so that they match its grey front.</summary>
    void SetPale(bool pale)
    {
        if (_isPale == pale) return;
        _isPale = pale;
        foreach (var word in Node.All<Text>(inactive: true)) word.IsPale = pale;
    }

    void SetDown(bool down)
    {
        if (_isDown == down) return;
        _isDown = down;
        var up = Vector3.Zero;
        var low = new Vector3(0, -Depth, 0);
        foreach (var child in Node.Children)
        {
            if (down) child.Place.Push(up, low);
            else child.Place.Push(low, up);
        }
    }
}
