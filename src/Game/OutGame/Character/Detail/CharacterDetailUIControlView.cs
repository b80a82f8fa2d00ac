namespace Ostra.OutGame.Character;

/// <summary>The two ways to look at a courier: beside its numbers, or nothing but the picture.</summary>
public sealed class CharacterDetailUIControlView : Component
{
    const string Show = "Show", Hide = "Hide";

    [States(Show, Hide)]
    ClipPlayer[] _characterDetailUIList = [], _characterVisualUIList = [];

    /// <summary>Comes closer when nothing else is there.</summary>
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

    /// <summary>At once, for pictures.</summary>
    public void SetUIVisibilityForCapture(bool isVisual)
    {
        IsShowVisualUI = isVisual;
        foreach (var part in _characterDetailUIList) part.Node.Active = !isVisual;
        foreach (var part in _characterVisualUIList) part.Node.Active = isVisual;
        _pictureMover.IsLocked = !isVisual;
    }

    void Change(bool isVisual)
    {
        if (IsShowVisualUI == isVisual) return;
        IsShowVisualUI = isVisual;
        _picture.Play(isVisual ? Show : Hide);
        _pictureMover.IsLocked = !isVisual;
        var (going, coming) = isVisual ? (_characterDetailUIList, _characterVisualUIList)
            : (_characterVisualUIList, _characterDetailUIList);
        foreach (var part in going) part.ShowPart(false);
        foreach (var part in coming) part.ShowPart(true);
    }
}
