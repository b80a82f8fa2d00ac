/*
 * Keeps two lists of animated parts, of which one is shown at a time, and the flag IsShowVisualUI
 * that tells which. Setup starts with the details. After that Change animates the switch, while
 * the capture method sets the same state at once.
 */
namespace Ostra.OutGame.Character;

/// <summary>Switches a courier's page between its details and the picture alone.</summary>
public sealed class CharacterDetailUIControlView : Component
{
    const string Show = "Show", Hide = "Hide";

    [States(Show, Hide)]
    ClipPlayer[] _characterDetailUIList = [], _characterVisualUIList = [];

    /// <summary>The picture, which is enlarged when it is shown alone.</summary>
    [States(Show, Hide)]
    ClipPlayer _picture = null!;
    PictureMover _pictureMover = null!;

    public bool IsShowVisualUI { get; private set; }

    public void Setup()
    {
        foreach (var part in _characterVisualUIList) part.Node.Active = false;
        foreach (var part in _characterDetailUIList) part.Play(Show);
    }

    public void ShowCharacterVisualUI() => Change(true);
    public void ShowCharacterDetailUI() => Change(false);

    /// <summary>Switches without animation, for screenshots.</summary>
    public void SetUIVisibilityForCapture(bool isVisual)
    {
        // The flag is kept in step, so that a later Change compares with what is really on screen.
        IsShowVisualUI = isVisual;
        foreach (var part in _characterDetailUIList) part.Node.Active = !isVisual;
        foreach (var part in _characterVisualUIList) part.Node.Active = isVisual;
        _pictureMover.IsLocked = !isVisual;
    }

    void Change(bool isVisual)
    {
        // Asking for the current state does nothing, so the animations do not start again.
        if (IsShowVisualUI == isVisual) return;
        IsShowVisualUI = isVisual;
        _picture.Play(isVisual ? Show : Hide);
        // The picture can be moved while it is shown alone, and is locked under the details.
        _pictureMover.IsLocked = !isVisual;
        var (going, coming) = isVisual ? (_characterDetailUIList, _characterVisualUIList)
            : (_characterVisualUIList, _characterDetailUIList);
        foreach (var part in going) part.ShowPart(false);
        foreach (var part in coming) part.ShowPart(true);
    }
}
